/*
 * Runs the clothing shop: a heroine to dress, tabs of skins to try on and buy, and the ways out.
 * Initialize builds her first and the interface after her, ending with the choice of a first tab.
 * Tabs and sorting lead to RefreshSkinListUI, which fills _skinItemDatas, from which
 * RenderListItem feeds the cells. Their taps come back to OnSkinItemClicked, which changes her
 * clothes and has the cells drawn again. Both buttons for leaving pass through
 * CheckOpenExitTipsWindow, which looks for unpaid clothes on her.
 */
#include "Game/DressUp/Shop/DressUpShopWindow.h"

#include <algorithm>

#include "Engine/Animation/ParticleSystem.h"
#include "Engine/Data/Format.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueMessages.h"
#include "Game/Common/GameComponent/CommonTips/CommonBubbleTipsComponent.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpMessages.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/Garments.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Shop/ClothingPurchase.h"
#include "Game/DressUp/Shop/ClothingShopProfile.h"
#include "Game/DressUp/Shop/DressUpShopExitTipsWindow.h"
#include "Game/DressUp/Shop/DressUpShopSkinItem.h"
#include "Game/DressUp/Shop/DressUpShopSort.h"
#include "Game/DressUp/Wardrobe/DressUpWindow.h"
#include "Game/DressUpTask/DressUpTaskData.h"
#include "Game/DressUpTask/UI/DUTaskRequirements.h"
#include "Game/DressUpTask/UI/DressUpTaskWardrobeWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideProfile.h"
#include "Game/Guide/Lessons.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyMessages.h"

namespace Game {

UI_CLASS(DressUpShopWindow);

// The name of the active scene need only contain the constant, not equal it.
static bool IsInWardrobe() {
    return Scene::Active().Name().find(SharedConsts::SceneNameDressUp) != std::string::npos;
}

// Opening

Task<> DressUpShopWindow::Initialize(DressUpShopWindowData data) {
    _windowData = std::move(data);
    _shop = std::make_shared<DressUpShopController>();
    Did(Deed::VisitedClothingShop);
    // IsInitShowCharacter may have kept her hidden at the opening; the end of the dialogue brings
    // her out.
    Messages().RegisterMessage(MessageKey::Dialogue_End, *this,
                               [this] { Content()->Need("CharacterNode")->SetVisible(true); });
    // The price texts are styled by what the player can afford, so a change of money draws the
    // cells again. The one that is being bought leaves itself out in RefreshUI.
    Messages().RegisterMessage(MessageKey::UserResources_ChangeNum, *this,
                               [this](CurrencyType) { CurrentSkinGList()->Refresh(); });
    Messages().RegisterMessage(
        MessageKey::DressUpShop_ShowSkinLockTips, *this,
        [this](const SkinEntry* skin, const Handle<UIObject>& target) { ShowTips(*skin, target); });
    if (AssetUpdateHelper::Instance().IsExistsExtendAsset())
        co_await ToolkitUtils::AddPackage("UI/", "DressUpShopWindowExtendPackage");
    // InitUI lists the first tab at once, with items from _shop, and _shop is given the heroine
    // only near the end of BuildCharacter. The order can't be turned round.
    co_await BuildCharacter();
    InitUI();
}

Task<> DressUpShopWindow::BuildCharacter() {
    constexpr float UnitsInWindow = 100;
    auto place = Content()->Need<UIGraph>("CharacterNode");
    // Keeps her out of sight while the waits below load and dress her. The last line decides
    // whether she appears.
    place->SetVisible(false);
    // She belongs to the window from the first moment, so she goes with it while she is still being dressed.
    Handle<SceneObject> figure =
        co_await ToolkitUtils::CreateObjectToGGraph(DressUpShared::RudPrefabPath, place, UnitsInWindow);
    // Without a figure _heroine stays null and the shop opens all the same. Trying on and the
    // question at leaving both test for that.
    if (!figure) co_return;
    _heroine = std::make_shared<CharacterDressUpController>(figure);
    _heroine->IsUseBlankDefaultClothing = true;
    co_await _heroine->BuildBlankDefaultClothingCharacter();
    // Passes false because _sort, which RefreshSkinListUI reads, isn't set until InitUI. The first
    // listing comes later anyway and shows what she wears by then.
    co_await CheckDialogueImmediateUseSkin(false);
    if (auto skeleton = _heroine->SkeletalAnimation()) skeleton->SetFlipX(true);
    _shop->SetCharacterDressUpController(_heroine);
    place->SetVisible(_windowData.IsInitShowCharacter);
}

void DressUpShopWindow::InitUI() {
    _purse = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    _purse->SetData(
        std::vector<int>{CurrencyConfig::Gem, Config<CurrencyConfig>().GetCurrencyIdByType(CurrencyType::DressCoin)},
        true);
    CloseWith(Content()->Need<UIButton>("BtnBack"));
    auto wardrobe = Content()->Need("BtnDressUp");
    wardrobe->OnClick.Add(*this, [this] { OnDressUpButtonClick(); });
    wardrobe->SetVisible(_windowData.OpenDressUpShopWindowType != OpenDressUpShopWindowType::DressUpTask);

    auto shop = Content()->Need<UIComponent>("CompDressUpShop");
    for (const char* name : {"NormatSkinList", "CompOutfitSkinList/OutfitSkinList"}) {
        auto list = shop->Need<UIList>(name);
        list->SetRenderer([this](int index, const Handle<UIObject>& cell) { RenderListItem(index, cell); });
        // A virtual list has cells only for what is in view and uses them again while scrolling,
        // so one cell gets many items in turn through RenderListItem.
        list->MakeVirtual();
    }
    _sort = shop->Need<DressUpShopSort>("CompSort");
    // Lists the same tab again; the new order is read from _sort there.
    _sort->SetHandler([this] { RefreshSkinListUI(_currentSkinGroup).Detach(); });
    _lockBubble = Content()->Need<CommonBubbleTipsComponent>("CompLockBubble");
    _lockBubble->SetVisible(false);
    // A touch anywhere in the window puts the bubble away. A tap on a lock can still show it,
    // since the click comes after the touch has begun.
    OnTouchBegin.Add(*this, [this] { _lockBubble->HideTips(); });
    Content()
        ->Need<UILoader>("LoaderBg")
        ->SetUrl(DressUpShopController::QueryShopBgUrl(Profile<RestaurantProfile>()->CurCityId()));
    ShowClientsWishes();
    RefreshGroupLabelListUI();
}

void DressUpShopWindow::ShowClientsWishes() {
    // The wishes are read from the styling window that the shop was opened from. If it was opened
    // from elsewhere, or that window isn't found, the card is left alone.
    auto styling = _windowData.OpenDressUpShopWindowType == OpenDressUpShopWindowType::DressUpTask
                       ? Windows().FindUIView<DressUpTaskWardrobeWindow>()
                       : nullptr;
    if (!styling) return;
    auto card = Content()->Need<UIComponent>("CompClient");
    card->SetVisible(true);
    const DressUpTaskData& task = styling->TaskData();
    card->Need<DUTaskAvatar>("CompAvatar")->SetNpcAvatar(AvatarPosition::MainWindowTaskItem, task);
    card->Need<DUTaskPreferenceStyleContent>("CompPreferenceStyle")->SetData(task.Styles(), task.Labels());
    card->Need("PartsTitle")->SetVisible(!task.Parts().empty());
    card->Need<DUTaskMandatoryPartsContent>("CompMandatoryParts")
        ->SetData(task.Parts(), DUTaskWindowType::Main, [this](const std::string& category) {
            // A tap on a wanted part turns to its tab. The number from TabOf is cast as it is, so
            // it has to agree with the shop's groups; SelectGroup ignores one without a tab.
            SelectGroup(static_cast<DressUpShopSkinGroup>(DUTaskSkinListController::TabOf(category)));
        });
}

void DressUpShopWindow::SelectGroup(DressUpShopSkinGroup group) {
    const auto& groups = DressUpShopController::QueryShopSkinsGroup();
    const auto place = std::ranges::find(groups, group);
    if (place == groups.end() || group == _currentSkinGroup) return;
    // The place in groups is also the place of the tab, because RefreshGroupLabelListUI adds the
    // tabs in that order.
    Content()->Need<UIList>("CompDressUpShop/GroupLabelList")->Select(static_cast<int>(place - groups.begin()), true);
    RefreshSkinListUI(group).Detach();
}

void DressUpShopWindow::RefreshGroupLabelListUI() {
    auto tabs = Content()->Need<UIList>("CompDressUpShop/GroupLabelList");
    tabs->ReturnAll();
    const std::vector<DressUpShopSkinGroup>& groups = DressUpShopController::QueryShopSkinsGroup();
    const DressUpShopSkinGroup first = QueryInitializeDisplayGroup();
    int selected = 0;
    for (DressUpShopSkinGroup group : groups) {
        const int number = static_cast<int>(group);
        auto tab = tabs->AddItem().As<DressUpGroupItem>();
        tab->Data = std::string("TurnOver");
        // Numbers from 100 up are customizations, whose icons count from 0 again: group 3 takes
        // icon_clothingGroup_3, group 102 takes icon_customizationGroup_2.
        tab->Init(number, number < 100
                              ? Format("ui://DressUpCommonResPackage/icon_clothingGroup_{0}", number)
                              : Format("ui://DressUpCommonResPackage/icon_customizationGroup_{0}", number - 100));
        tab->SetHandler([this](int tapped) {
            const auto wanted = static_cast<DressUpShopSkinGroup>(tapped);
            if (wanted != _currentSkinGroup) RefreshSkinListUI(wanted).Detach();
        });
        // The tab just added is the last child. If no group matches, selected stays 0 and the
        // first tab is opened, so groups must not be empty.
        if (group == first) selected = tabs->ChildCount() - 1;
    }
    tabs->Select(selected, true);
    RefreshSkinListUI(groups[static_cast<size_t>(selected)]).Detach();
}

DressUpShopSkinGroup DressUpShopWindow::QueryInitializeDisplayGroup() {
    DressUpShopSkinGroup group = DressUpShopSkinGroup::Outfit;
    // The lesson goes before the wish of whoever opened the shop, so Outfit comes up even if
    // another group was asked for.
    if (CheckCanTriggerForceBuyGuide()) return group;
    if (std::optional<DressUpShopSkinGroup> wanted = EnumValue<DressUpShopSkinGroup>(_windowData.DefaultDisplayGroup))
        return *wanted;
    // New goods go before affordable ones: the second query is made only if the first finds
    // nothing.
    if (!_shop->QueryHasNewSkinGroup(group)) _shop->QueryHasCanBuySkinGroup(group);
    return group;
}

// The list

Handle<UIList> DressUpShopWindow::CurrentSkinGList() const {
    const bool isOutfits = _currentSkinGroup == DressUpShopSkinGroup::Outfit;
    return Content()->Need<UIList>(isOutfits ? "CompDressUpShop/CompOutfitSkinList/OutfitSkinList"
                                             : "CompDressUpShop/NormatSkinList");
}

Task<> DressUpShopWindow::RefreshSkinListUI(DressUpShopSkinGroup group) {
    TouchHold hold;
    // Each call takes a number. If one tab is listing as 4 and the player taps another, that
    // becomes 5; when the icons of the first have loaded, 4 no longer matches and it gives up
    // before it touches the list.
    const int listing = ++_listings;
    _isListing = true;
    // Empties the list that is being left, so it must come before _currentSkinGroup changes, which
    // CurrentSkinGList goes by. Outfits have a list of their own, and afterwards the answer may be
    // the other one.
    CurrentSkinGList()->SetCount(0);
    _currentSkinGroup = group;
    auto items = _shop->QueryShopSkinsByGroup(group, _sort->CurrentSortType());
    std::vector<int> ids;
    for (const auto& item : items) ids.push_back(item->SkinEntry->Id);
    // The icons have to be loaded before the cells are drawn and ask for them.
    co_await IconLoadHelper::LoadPackage(ids);
    if (listing != _listings) co_return;  // a later tab has taken over
    // In these lessons the dress moves to the front and the rest keep their order: 7, 9, dress, 12
    // becomes dress, 7, 9, 12. The ids taken above keep the old order, which doesn't matter, as
    // they serve only for loading, counting and marking.
    if (Guides().CheckGuideIsPlayingById(Lessons::ClothingShop) || Guides().CheckGuideIsPlayingById(Lessons::TryingOn))
        std::ranges::stable_partition(items,
                                      [](const auto& item) { return item->SkinEntry->Id == Garments::LessonDress; });
    _skinItemDatas = std::move(items);

    const bool isOutfits = group == DressUpShopSkinGroup::Outfit;
    auto shop = Content()->Need<UIComponent>("CompDressUpShop");
    shop->Need("CompOutfitSkinList")->SetVisible(isOutfits);
    shop->Need("NormatSkinList")->SetVisible(!isOutfits);
    shop->Need("TextSoldOut")->SetVisible(_skinItemDatas.empty());
    // Comes before SetCount, so that outfits on sale have their countdown when they are drawn. It
    // passes false because there are no cells to refresh yet.
    RefreshFashionSaleCountDown(false);
    // At this point ids still has one entry for each item; only below is it cut down to the new
    // ones.
    CurrentSkinGList()->SetCount(static_cast<int>(ids.size()));
    CurrentSkinGList()->ScrollToItem(0);
    // Their mark stays until the shelf is seen again.
    std::erase_if(ids, [this](int id) { return !_shop->IsNewSkin(id); });
    Profile<ClothingShopProfile>()->AddCheckedClothes(ids, false);
    // Comes after _skinItemDatas has been replaced, so the icons of this tab count as needed and
    // those of the tab left behind can go.
    ReleaseSkinIconPackage();
    _isListing = false;
}

void DressUpShopWindow::RenderListItem(int index, const Handle<UIObject>& cell) {
    // An index beyond the present data leaves the cell as it is.
    if (index >= static_cast<int>(_skinItemDatas.size())) return;
    cell.As<DressUpShopSkinItemBase>()->SetData(_skinItemDatas[static_cast<size_t>(index)], _purse,
                                                [this](DressUpShopSkinItemBase& tapped, bool isPutOn) {
                                                    OnSkinItemClicked(tapped.SkinEntry(), isPutOn).Detach();
                                                });
}

// Outfits on sale count down; the last second takes their price away.
void DressUpShopWindow::RefreshFashionSaleCountDown(bool isTick) {
    const int seconds = _shop->QueryFashionSaleRemainTime();
    bool isOnSale = false;
    for (const auto& item : _skinItemDatas) {
        if (!item->IsFashionSale) continue;
        item->CountDown = seconds;
        isOnSale = true;
    }
    // Redraws before the timer may be stopped below, so the tick that reaches 0 still gets to the
    // cells and disables their buy button.
    if (isTick) CurrentSkinGList()->Refresh();
    // The exchange empties the field as well. Otherwise the test below would take the cancelled
    // timer for a running one, and the next listing with a sale would not count down.
    if (!isOnSale || seconds < 1)
        Timer::Cancel(std::exchange(_fashionSaleTimer, nullptr));
    else if (!_fashionSaleTimer)
        _fashionSaleTimer = Timer::Register(1, [this] { RefreshFashionSaleCountDown(true); },
                                            {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
}

void DressUpShopWindow::ShowTips(const SkinEntry& skin, const Handle<UIObject>& target) {
    const ClothingEntry* clothing = skin.AsClothingEntry();
    // Over an outfit the bubble sits 15 units further right than over other goods.
    _lockBubble->Offset = {clothing && clothing->IsOutfit() ? -15.0f : -30.0f, -110};
    _lockBubble->ShowTips(StringUtils::GetLocalizedString("TIPS_LEVEL_LOCKED_SIMPLE_WHITE",
                                                          Config<LevelConfig>().GetCityLvlById(skin.UnlockLvAtShop)),
                          target);
}

// Trying on

Task<> DressUpShopWindow::OnSkinItemClicked(const SkinEntry& skin, bool isPutOn) {
    if (!_heroine) co_return;
    TouchHold hold;
    if (isPutOn) {
        Did(Deed::TriedOnClothes);
        // Not awaited, because the effect has to run alongside the change. Ornaments and
        // customizations change without waiting; other clothes wait until the cloud covers her.
        ShowDressUpEffect(skin).Detach();
        // The effect covers the change of clothes.
        if (skin.IsClothing() && skin.Group != static_cast<int>(ClothingSkinGroup::Ornaments))
            co_await Seconds(DressUpShared::CloudCovers);
    }
    co_await _heroine->ChangeSkinByDressUp(skin, isPutOn);
    // Putting one thing on can take another off, so the shown cells all ask again, and only after
    // the change is done.
    CurrentSkinGList()->Refresh();
}

Task<Handle<SceneObject>> DressUpShopWindow::Effect(const char* name, const char* node) {
    return ToolkitUtils::CreateObjectToGGraph(DressUpShared::EffectPath(name), Content()->Need<UIGraph>(node), 100);
}

Task<> DressUpShopWindow::ShowDressUpEffect(const SkinEntry& skin) {
    if (!skin.IsClothing()) co_return;
    if (skin.Group == static_cast<int>(ClothingSkinGroup::Ornaments)) {
        // Created at the first use and kept, so only the first ornament waits for loading.
        if (!_ornamentsEffect) _ornamentsEffect = co_await Effect("Effect_OrnamentsEffect", "OrnamentsEffectNode");
        DressUpShared::PlayOrnamentsEffect(_ornamentsEffect, skin.Category, _heroine->CheckIsHaveHandBag(),
                                           _heroine->CheckIsHaveLongSleeved());
        co_return;
    }
    if (!_clothingEffect) _clothingEffect = co_await Effect("Effect_ClothingEffect", "ClothingEffectNode");
    if (!_clothingEffect) co_return;
    _clothingEffect->SetActive(false);  // and on again: from its beginning
    _clothingEffect->SetActive(true);
}

// Stories and lessons

Task<> DressUpShopWindow::WaitShowEnd() {
    // Whoever comes after OnShown passes straight through, for the flag is up by then.
    co_await Until([this] { return _isShowEnd; });
}

Task<> DressUpShopWindow::CheckDialogueImmediateUseSkin(bool refreshUI) {
    if (!_windowData.ImmediateUseChooseSkin || !_heroine) co_return;
    const int chosen = DialogueManager::Instance()->SelectedRewardId();
    const SkinEntry* skin = PersistentObjectLocator::Get<GameConfig>().QueryById<SkinEntry>(chosen);
    // An id that belongs to no skin, or to clothing for a pet, leaves her as she is.
    if (!skin || skin->IsPetClothing()) co_return;
    TouchHold hold;
    co_await _heroine->ChangeSkinByDressUp(*skin, true);
    if (refreshUI) co_await RefreshSkinListUI(_currentSkinGroup);
}

// More than a question: if the player already owns the dress, the lesson is marked complete here,
// and from then on the answer is no. It's asked for the first tab and again in OnShown, so it must
// bear being called twice.
bool DressUpShopWindow::CheckCanTriggerForceBuyGuide() const {
    if (DialogueManager::Instance()->InDialogue() || Guides().CheckGuideComplete(Lessons::ClothingShop)) return false;
    if (!Config<GuideConfig>().QueryById(Lessons::ClothingShop)) return false;
    if (!Profile<ClosetProfile>()->HasItem(Garments::LessonDress)) return true;
    Guides().Complete(Lessons::ClothingShop, false);
    return false;
}

// The lesson's dress is a present: what is missing for it comes with the lesson, once.
void DressUpShopWindow::CheckForceBuyGuide() {
    if (!CheckCanTriggerForceBuyGuide()) return;
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
    const ClothingEntry* dress = Config<ClothingConfig>().QueryById(Garments::LessonDress);
    // The trigger above may not have started the lesson, so this asks whether it's really playing
    // before money is given.
    if (!dress || !Guides().CheckGuideIsPlayingById(Lessons::ClothingShop)) return;
    // The last of the checks, because it uses up the single grant. Before the others, it would be
    // spent even when the dress isn't configured or the lesson isn't playing.
    if (!Profile<GuideProfile>()->TryGrant(Lessons::ClothingShop)) return;
    ClothingPurchase::GiveMissingMoney(*dress, dress->QueryPrice());
}

void DressUpShopWindow::OnShown() {
    UIWindowView::OnShown();
    Messages().DispatchMessage(MessageKey::DressUpShop_OnShow);
    _isShowEnd = true;
    CheckForceBuyGuide();
}

// Leaving

void DressUpShopWindow::CloseWindow() {
    // The way out is handed over as a callback, since the question may be answered much later, or
    // closed so that she stays. The window may be gone by then, so the handle is tested first.
    CheckOpenExitTipsWindow([self = Handle<DressUpShopWindow>(this)] {
        if (!self) return;
        Messages().DispatchMessage(MessageKey::DressUpShop_OnClose);
        self->Close();
    });
}

void DressUpShopWindow::OnDressUpButtonClick() {
    // The wardrobe's scene is already there, so closing the shop is enough.
    if (IsInWardrobe()) return CloseWindow();
    CheckOpenExitTipsWindow([self = Handle<DressUpShopWindow>(this)] {
        // Raised before the scene changes, so that ReleaseSkinIconPackage leaves the icons loaded
        // for the wardrobe.
        if (self) self->_isJumpDressUpScene = true;
        GoToScene(SharedConsts::SceneNameDressUp);
    });
}

// She is asked once about the same clothes: whoever has closed the question and leaves again means it.
void DressUpShopWindow::CheckOpenExitTipsWindow(Callback leave) {
    // Takes a copy of leave, which is still needed below when no question is put.
    DressUpShopExitTipsWindowData unpaid{.ExitHandler = leave, .SkinItemDatas = {}};
    std::set<int> ids;
    auto add = [&](const SkinEntry* skin) {
        // Only what would have to be paid for counts: places without an entry, the blank default
        // clothes and things already owned are passed over.
        if (!skin || skin->IsBlankDefaultClothing() || skin->CheckIsOwned()) return;
        unpaid.SkinItemDatas.push_back(std::make_shared<ShopSkinItemData>(*skin, Handle(_shop.get()), false));
        ids.insert(skin->Id);
    };
    if (_heroine) {
        for (const ClothingItem& item : _heroine->InUseClothingItems()) add(item.QueryEntry());
        for (const CustomizationItem& item : _heroine->InUseCustomizationItems()) add(item.QueryEntry());
    }
    // True if the last check already covered all of ids; both sets are sorted, as includes
    // requires. After {3, 7}, leaving in {7} goes straight through, while {7, 9} asks again. An
    // empty set is included in any other, so without unpaid clothes she leaves at once.
    const bool isAnswered = std::ranges::includes(_askedAbout, ids);
    // Replaced, not added to: after {3, 7} and then {7}, coming back to {3, 7} asks anew.
    _askedAbout = std::move(ids);
    if (isAnswered) return leave();
    Windows().Open<DressUpShopExitTipsWindow>(std::move(unpaid)).Detach();
}

void DressUpShopWindow::ReleaseSkinIconPackage() const {
    if (_isJumpDressUpScene) return;
    // Collects what must stay: the goods of this list and whatever the two wardrobe windows, if
    // open, are displaying. They share the icon path with the shop and would lose their pictures
    // otherwise.
    std::vector<int> needed;
    for (const auto& item : _skinItemDatas) needed.push_back(item->SkinEntry->Id);
    auto keep = [&](const DressUpSkinList& below) {
        for (const SkinEntry* skin : below.CurrentDisplayedSkinEntries()) needed.push_back(skin->Id);
    };
    if (auto wardrobe = Windows().FindUIView<DressUpWindow>()) keep(*wardrobe->DUTaskSkinList());
    if (auto styling = Windows().FindUIView<DressUpTaskWardrobeWindow>()) keep(*styling->DUTaskSkinList());
    IconLoadHelper::ReleasePackage(IconLoadHelper::DressUpIconPath, needed).Detach();
}

void DressUpShopWindow::OnDispose() {
    // Cleared first, so the shop's own goods no longer count as needed and only icons that the
    // other windows display are kept.
    _skinItemDatas.clear();
    ReleaseSkinIconPackage();
    UIWindowView::OnDispose();
}

}  // namespace Game
