// The display over a place that the player comes home to: the town, or his home. It has what both share: who he is, his
// money and hearts, settings and shop, the buttons of features (HudFeature.h), and the bubble that tells why one of
// them is locked. It steps aside while a story plays.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Common/Prop/Reward.h"
#include "Game/Common/RedPoint/RedPointNode.h"
#include "Game/Common/SystemUnlock/SystemButton.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonAvatarItem;
class CommonBubbleTipsComponent;
class CommonCurrencyHudComponent;
class CommonEnergyHudComponent;
class MainWindowPetHead;
struct CommonRewardWindowData;

class MainWindowBase : public Window<> {
public:
    Task<> Initialize() override;

    virtual bool ShowEnd() const { return _showEnd; }              // it stands there completely, with its badges
    virtual Handle<UIButton> BtnAlbum() const { return nullptr; }  // where pictures for the album fly to
    // The buttons that a season dresses up, from the player's picture to the way on. Each has a LoaderDecoration.
    virtual std::vector<std::string> ButtonsToDress() const = 0;
    // Celebrates every feature that may open now, all at once. Ends with the last celebration.
    virtual Task<> CheckUnlockSystemButton();

    void ShowByDialogue() { SetAllChildAlpha(1); }
    void HideByDialogue() { SetAllChildAlpha(0); }
    void CheckShowActivityGetScore();  // the side menus show what has been collected meanwhile

protected:
    virtual std::vector<int> GetCurrencyHudData() const = 0;
    virtual void SetAllChildAlpha(float alpha);
    virtual void OnDialogueEnd();      // the player may carry another pet since
    virtual void ShowSystemButtons();  // the open ones, and the locked ones whose time is near

    void OnShown() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;

    // It looks anew whether it is lit whenever the display is shown. Offsets count from the upper right corner.
    static constexpr Vec2 AtCorner{-54, -6};
    Handle<RedPointNodeBase> AddRedPoint(RedPointEventType type, const Handle<UIComponent>& parent,
                                         Vec2 offset = AtCorner, RedPointType look = RedPointType::Normal,
                                         Value parameter = {});
    static void FadeGroup(const Handle<UIObject>& group, float alpha);

private:
    void InitButtons();
    void RefreshRedPoints();
    void InitSystemButtons(const UIComponent& part);
    Task<> InitAvatar();
    void RefreshAvatar();
    void RefreshDownloadButton();
    void ClickHeadButton();
    void ShowReward(const std::vector<Reward>& rewards, const std::shared_ptr<CommonRewardWindowData>& data,
                    const std::string& windowName);
    void ShowButtonLockTips(const std::string& tip, Handle<UIObject> target);
    void ListenToMessages();

    Handle<CommonCurrencyHudComponent> _compCurrencyHud;
    Handle<CommonEnergyHudComponent> _compEnergyHud;
    Handle<UIComponent> _compTopLeft, _compTopRight, _compLeft;
    Handle<UIButton> _btnHead, _btnDownload;
    Handle<MainWindowPetHead> _mainWindowPetHead;
    Handle<CommonAvatarItem> _commonAvatarItem;
    Handle<CommonBubbleTipsComponent> _compBubbleTip;
    std::vector<Handle<SystemButton>> _systemButtons;
    std::vector<Handle<RedPointNodeBase>> _redPoints;
    bool _showEnd = false;
};

}  // namespace Game
