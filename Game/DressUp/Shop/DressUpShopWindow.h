// The clothing shop. The heroine who tries things on here is the window's own: nothing of what she wears is saved, and
// whoever leaves in clothes that aren't hers is asked about them first.
//
//     Windows().Open<DressUpShopWindow>({.DefaultDisplayGroup = "Dress"});
#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIList;
}

namespace Game {

class CharacterDressUpController;
class CommonBubbleTipsComponent;
class CommonCurrencyHudComponent;
class DressUpShopController;
class DressUpShopSort;
enum class DressUpShopSkinGroup : int;
struct ShopSkinItemData;
struct SkinEntry;

ENUM(OpenDressUpShopWindowType, None, DressUpTask)

struct DressUpShopWindowData {
    bool IsInitShowCharacter = true;      // else the heroine stays hidden until a story has ended
    std::string DefaultDisplayGroup;      // name of a DressUpShopSkinGroup; empty: the first with something new
    bool ImmediateUseChooseSkin = false;  // she puts on what the player has chosen in a story
    bool IsGuideOpen_3220238 = false;
    Game::OpenDressUpShopWindowType OpenDressUpShopWindowType = Game::OpenDressUpShopWindowType::None;
};

class DressUpShopWindow : public Window<DressUpShopWindowData>, public IClosableWindow {
public:
    Task<> Initialize(DressUpShopWindowData data) override;
    void CloseWindow() override;

    // For stories and lessons.
    Task<> WaitShowEnd();
    Task<> CheckDialogueImmediateUseSkin(bool refreshUI);
    bool IsLoadingSkinGList() const { return _isListing; }

protected:
    void OnShown() override;
    void OnDispose() override;

private:
    Task<> BuildCharacter();
    void InitUI();
    void ShowClientsWishes();  // whoever comes from a styling task sees what for
    void RefreshGroupLabelListUI();
    DressUpShopSkinGroup QueryInitializeDisplayGroup();
    void SelectGroup(DressUpShopSkinGroup group);
    Task<> RefreshSkinListUI(DressUpShopSkinGroup group);
    Handle<UIList> CurrentSkinGList() const;
    void RenderListItem(int index, const Handle<UIObject>& cell);
    Task<> OnSkinItemClicked(const SkinEntry& skin, bool isPutOn);
    void ShowTips(const SkinEntry& skin, const Handle<UIObject>& target);
    void RefreshFashionSaleCountDown(bool isTick);
    Task<> ShowDressUpEffect(const SkinEntry& skin);
    Task<Handle<SceneObject>> Effect(const char* name, const char* node);

    bool CheckCanTriggerForceBuyGuide() const;
    void CheckForceBuyGuide();

    void OnDressUpButtonClick();
    void CheckOpenExitTipsWindow(Callback leave);
    void ReleaseSkinIconPackage() const;

    DressUpShopWindowData _windowData;
    std::shared_ptr<DressUpShopController> _shop;
    std::shared_ptr<CharacterDressUpController> _heroine;
    std::vector<std::shared_ptr<ShopSkinItemData>> _skinItemDatas;
    DressUpShopSkinGroup _currentSkinGroup{};
    Handle<CommonCurrencyHudComponent> _purse;
    Handle<CommonBubbleTipsComponent> _lockBubble;
    Handle<DressUpShopSort> _sort;
    Handle<SceneObject> _clothingEffect, _ornamentsEffect;
    TimerRef _fashionSaleTimer;
    std::set<int> _askedAbout;  // what she wore when she last wanted to leave
    int _listings = 0;
    bool _isListing = false, _isShowEnd = false, _isJumpDressUpScene = false;

    WINDOW(DressUpShopWindow)
};

}  // namespace Game
