// The display over a place that the player comes home to: the town, or his home. It has what both share: who he is, his
// money and hearts, settings and shop, the bubble that tells why a button is locked, and the buttons of features. It
// steps aside while a story plays. A display adds its features in InitSystemButton:
//
//     AddSystemButton({"CompLeft/BtnAlbum", 401017, IsBuilt<AlbumWindow>, &MainWindowBase::ClickAlbumButton,
//                      RedPointEventType::Main_AlbumBtn, {-100, -35}});
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Game/Common/Prop/Reward.h"
#include "Game/Common/RedPoint/RedPointNode.h"
#include "Game/Common/SystemUnlock/SystemButton.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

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
    // Celebrates every feature that may open now, all at once. Ends with the last celebration.
    virtual Task<> CheckUnlockSystemButton();

    void ShowByDialogue() { SetAllChildAlpha(1); }
    void HideByDialogue() { SetAllChildAlpha(0); }
    void CheckShowActivityGetScore();  // the side menus show what has been collected meanwhile

protected:
    virtual Task<> InitSystemButton() { return {}; }
    virtual std::vector<int> GetCurrencyHudData() const = 0;
    virtual void SetAllChildAlpha(float alpha);
    virtual void OnDialogueEnd();  // the player may carry another pet since

    void OnShown() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;

    struct Feature {
        std::string_view Path;
        int SystemId;
        bool IsBuilt;
        void (MainWindowBase::*Click)();
        RedPointEventType Badge = RedPointEventType::None;
        Vec2 BadgeOffset;  // from the button's upper right corner
    };
    Handle<SystemButton> AddSystemButton(const Feature& feature);
    virtual void ShowSystemButtons();  // the open ones, and the locked ones whose time is near
    // It looks anew whether it is lit whenever the display is shown.
    Handle<RedPointNodeBase> AddRedPoint(RedPointEventType type, const Handle<UIComponent>& parent, Vec2 offset,
                                         RedPointType look = RedPointType::Normal, Value parameter = {});
    static void FadeGroup(const Handle<UIObject>& group, float alpha);

    // What a tap on a feature's button does.
    void ClickHeadButton();
    void ClickPetHomeButton();
    void ClickAlbumButton();
    void ClickDailyTaskButton();
    void ClickGuildButton();
    void ClickMailboxButton();
    void ClickMapButton();
    void ClickRankButton();
    void ClickAmusementParkButton();
    void ClickDressUpShopButton();
    void ClickDressUpTaskButton();
    void ClickHomeButton();
    void ClickMainTownButton();
    void ClickTaskButton();

private:
    void InitButtons();
    Task<> InitAvatar();
    void RefreshAvatar();
    void RefreshDownloadButton();
    void ShowReward(const std::vector<Reward>& rewards, const std::shared_ptr<CommonRewardWindowData>& data,
                    const std::string& windowName);
    void ShowButtonLockTips(const std::string& tip, Handle<UIObject> target);
    void ListenToMessages();

    Handle<CommonCurrencyHudComponent> _compCurrencyHud;
    Handle<CommonEnergyHudComponent> _compEnergyHud;
    Handle<UIComponent> _compTopLeft, _compTopRight, _compLeft;
    Handle<UIButton> _btnHead, _btnSet, _btnStore, _btnDownload;
    Handle<MainWindowPetHead> _mainWindowPetHead;
    Handle<class CommonAvatarItem> _commonAvatarItem;
    Handle<CommonBubbleTipsComponent> _compBubbleTip;
    std::vector<Handle<SystemButton>> _systemButtons;
    std::vector<Handle<RedPointNodeBase>> _redPoints;
    bool _showEnd = false;
};

}  // namespace Game
