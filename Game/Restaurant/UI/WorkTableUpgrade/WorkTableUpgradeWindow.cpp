/*
 * Ties the parts of the upgrade window together: it loads what they need, passes messages between
 * them, turns the pages, shows deliveries one after another and leads on to the next level.
 * Initialize builds the parts, then registers the messages, and only then fills the list, because
 * filling it already sends some. Deliveries go round: ShowArrivals leads to
 * CheckOpenReceivingWindow, and closing that window leads back while more has arrived.
 * _isReceiving and _isPlayingUpgradeEffect keep a second delivery or combination from starting
 * during the first.
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"

#include "Engine/Stage/Template.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIController.h"
#include "Game/BattlePass/BattlePassMainWindow.h"
#include "Game/BattlePass/SeasonPassMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/Shop/ShopMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumableMessages.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/PropsInfoComponent.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/MainTown/TownWindowMessages.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/BasicInfoComponent.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/BoosterCombination.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/DeliveryMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/PropsPurchase.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/PropsSynthesis.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/ReceivingWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/SynthesisMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/SynthesisResult.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradeMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradePictures.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableList.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(WorkTableUpgradeWindow);

namespace {

constexpr double SecondsOfArrival = 0.7;
constexpr const char* Lightning = "Assets/Game/Effects/Effect_UI_shandianpeisong.prefab";

// The values become strings after the window's name, so {7, 2} gives the name, "7" and "2" in that
// order.
void ReportToGuide(std::initializer_list<int> values) {
    std::vector<std::string> words{WorkTableUpgradeWindow::ClassViewName};
    for (int value : values) words.push_back(std::to_string(value));
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>(std::move(words));
}

}  // namespace

Task<> WorkTableUpgradeWindow::Initialize(WorkTableUpgradeWindowParameter param) {
    _param = param;
    ReportToGuide({param.RegionId});
    co_await AssetsManager::Instance().LoadAssetAsync<Template>(Lightning);
    co_await UpgradePictures::Load(param.RegionId);
    // The handlers use the parts found by ConstructUI, so it has to come before RegisterMessages.
    ConstructUI();
    RegisterMessages();
    _basicInfoComponent->Initialize(param.RegionId);
    // Set before the list's Initialize, which shows the first page at once; set later, the window
    // would not hear of that page.
    _workTableList->SetSelectedPageAction = [this](const std::string& page) { SetSelectedPage(page); };
    _workTableList->Initialize(param.RegionId,
                               param.PageIndex == -1 ? InitPage() : static_cast<SlotType>(param.PageIndex),
                               param.IsJustUpgradeProps);
}

SlotType WorkTableUpgradeWindow::InitPage() const {
    if (Guides().CheckGuideIsPlayingById(Lessons::FirstUpgrade)) return SlotType::Device;
    const SlotType behind = Profile<RestaurantProfile>()->GetLowestLevelTypeInRestaurant(_param.RegionId);
    if (!_param.IsFromLevelSelectWindow) return behind;
    // It has opened by itself, because there are coins for something.
    auto restaurant = Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(_param.RegionId);
    const auto coins = static_cast<int>(
        Profile<CurrencyProfile>()->GetCurrencyNumById(Config<CurrencyConfig>().CurrentCityCoin()));
    const bool canUpgradeDevice = restaurant->AnyDeviceCouldUpgrade(coins);
    // Equal answers, both kinds affordable or neither, give no preference, so the page furthest
    // behind is taken. With devices true and ingredients false, the next line opens the devices.
    if (canUpgradeDevice == restaurant->AnyIngredientCouldUpgrade(coins)) return behind;
    return canUpgradeDevice ? SlotType::Device : SlotType::Ingredient;
}

void WorkTableUpgradeWindow::ConstructUI() {
    _compWorkTableUpgrade = Content()->Need<UIComponent>("CompWorkTableUpgrade");
    _workTableList = _compWorkTableUpgrade->Need<WorkTableList>("CompLeftPanel");
    _basicInfoComponent = _compWorkTableUpgrade->Need<BasicInfoComponent>("CompBasicInfo");
    _upgradeInfo = _workTableList->Need<PropsSynthesisComp>("PropUpgradeInfo");
    _propsList = _workTableList->Need<PropsSynthesisPropListComp>("PropList");
    _propsPurchasePanel = _workTableList->Need<PropsPurchaseComponent>("PropsPurchase");
    _getResultPanel = Content()->Need<UpgradeResultComp>("CompPropUpgradeResult");
    _propsTips = Content()->Need<PropsInfoComponent>("PropsInfo");
    _commonCurrencyHud = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");

    const auto& currencies = Config<CurrencyConfig>();
    int city = Config<RestaurantConfig>().GetCityIdByRegionId(_param.RegionId);
    _commonCurrencyHud->SetData(std::vector{currencies.GetCurrencyIdByType(CurrencyType::CityCoin, city),
                                            currencies.GetCurrencyIdByType(CurrencyType::Gem)},
                                true);
    _propsPurchasePanel->Initialize(_commonCurrencyHud,
                                    [this](Handle<UIObject> at, int booster) { _propsTips->Show(at, booster); });
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    Content()->OnTouchBegin.Add(*this, [this] { _propsPurchasePanel->OnTouchBegin(); });
    InitCombining();
}

// The way to combining boosters stands beside what is bought, and opens with its level.
void WorkTableUpgradeWindow::InitCombining() {
    Handle<SystemProfile> features = Profile<SystemProfile>();
    const auto& levels = Config<SystemUnlockConfig>();
    int feature = Systems::BoosterUpgrades;
    // Written to the profile before the next line reads it, so a feature whose level has just been
    // reached is open at once. The profile decides, so a feature already open there doesn't depend
    // on this check again.
    if (levels.CheckUnlock(feature)) features->Unlock(feature);
    bool isOpen = features->FindOrCreateEntryById(feature)->IsUnLock;
    Handle<UIComponent> button = _propsPurchasePanel->Need<UIComponent>("BtnCombine");
    button->SelectPage("State", isOpen ? "Open" : "Locked");
    button->OnClick.Set(this, [this, isOpen] {
        if (isOpen) return _workTableList->ShowPage(SlotType::Prop);
        Config<SystemUnlockConfig>().TellWhenItOpens(Systems::BoosterUpgrades);
    });
}

void WorkTableUpgradeWindow::RegisterMessages() {
    using namespace MessageKey;
    MessageManager& messages = Messages();
    messages.RegisterMessage(WorkTableUpgrade_BtnUpgradeOnClick, *this, [this](int id, Handle<UIObject> source) {
        _workTableList->UpgradeListItem(id, source).Detach();
    });
    // Comes for each newly selected item, also for the first one that the list picks itself, so
    // the details follow without a click.
    messages.RegisterMessage(WorkTableUpgrade_WorkTableItemOnClick, *this,
                             [this](int id, bool isLock) { _basicInfoComponent->Refresh(id, isLock); });
    messages.RegisterMessage(WorkTableUpgrade_BtnDeliverOnClick, *this,
                             [this](int id) { _workTableList->RefreshListItem(id); });
    messages.RegisterMessage(WorkTableUpgrade_BasicInfoShowUpgrade, *this,
                             [this] { _basicInfoComponent->ShowUpgrade(); });
    messages.RegisterMessage(WorkTableUpgrade_BasicInfoOnUpgrade, *this, [this] { _basicInfoComponent->OnUpgrade(); });
    messages.RegisterMessage(WorkTableUpgrade_OpenRecevingWindow, *this,
                             [this] { CheckOpenReceivingWindow().Detach(); });
    messages.RegisterMessage(WorkTableUpgrade_RecevingWindowClose, this,
                             &WorkTableUpgradeWindow::OnClosedReceivingWindow);
    messages.RegisterMessage(BattlePass_MainWindowClose, this, &WorkTableUpgradeWindow::OnSeasonPassClosed);
    messages.RegisterMessage(PropsSynthesis_SelectItem, *this, [this](Handle<PropsItemComp> item, Callback added) {
        // The callback may be empty, and is called only when a slot really took the booster.
        if (_upgradeInfo->AddConsumablesToSlot(item) && added) added();
    });
    messages.RegisterMessage(PropsSynthesis_ClearSelection, this, &WorkTableUpgradeWindow::OnClearSelection);
    messages.RegisterMessage(PropsSynthesis_UpgradeItem, *this, [this] { CombineBoosters().Detach(); });
    messages.RegisterMessage(PropsSynthesis_GetReward, this, &WorkTableUpgradeWindow::ShowGetUpgradeResult);
    messages.RegisterMessage(ConsumablesProfile_ConsumableChangeCount, this,
                             &WorkTableUpgradeWindow::OnBoosterCountChanged);
    messages.RegisterMessage(Shop_GetRewardComplete, *this, [this] {
        // On other pages nothing is needed, as SetSelectedPage refreshes the purchase panel on
        // entering.
        if (IsOnPage("Purchase")) _propsPurchasePanel->RefreshUI();
    });
}

void WorkTableUpgradeWindow::OnShown() {
    UIWindowView::OnShown();
    // In this lesson, unless the level window is already there, CloseWindow is told to open it
    // directly instead of queueing it.
    if (Guides().CheckGuideIsPlayingById(Lessons::FirstUpgrade) && !System().FindUIView<LevelSelectWindow>())
        _forceOpenLevelSelectWindow = true;
    if (!Guides().IsInGuide()) ReportToGuide({Profile<RestaurantProfile>()->LevelId, _param.RegionId});
    _propsList->RefreshPropsList();
    _upgradeInfo->ClearSelection(false);
    // The guide is asked first, because CheckReceive doesn't just look: it starts showing the
    // arrivals.
    if (!Guides().IsInGuide() && _workTableList->CheckReceive()) ShowArrivals().Detach();
}

void WorkTableUpgradeWindow::CustomizeShow() {
    UIWindowView::CustomizeShow();
    _basicInfoComponent->RefreshCost();
}

bool WorkTableUpgradeWindow::IsOnPage(std::string_view page) const {
    return _compWorkTableUpgrade->Page("UpgradeType") == page;
}

void WorkTableUpgradeWindow::SetSelectedPage(const std::string& page) {
    // Devices and ingredients both come as Normal, so changing between them ends here and leaves
    // the title alone.
    if (IsOnPage(page)) return;
    _compWorkTableUpgrade->SelectPage("UpgradeType", page);
    if (page == "Prop") _propsList->RefreshPropsList();
    OnClearSelection(false);
    if (page == "Purchase") _propsPurchasePanel->RefreshUI();
    _compWorkTableUpgrade->Need("TextTitle")
        ->SetText(StringUtils::GetLocalizedString(page == "Purchase" ? "STORE_TAB_BOOSTERS"
                                                  : page == "Prop"   ? "BOOSTER_COMBINE"
                                                                     : "BUTTON_UPGRADE"));
}

// Deliveries

// The stars of what has arrived take a moment; then the next delivery may be received.
Task<> WorkTableUpgradeWindow::ShowArrivals() {
    TouchHold hold;
    co_await Seconds(SecondsOfArrival);
    // Released by hand because the function goes on to await the next window; otherwise the hold
    // would last through that opening.
    hold.Release();
    _workTableList->CheckRec();
    co_await CheckOpenReceivingWindow();
}

Task<> WorkTableUpgradeWindow::CheckOpenReceivingWindow() {
    // Each of these only puts the delivery off: it stays waiting until a change of page, the end
    // of the season pass window or another arrival asks again.
    if (Guides().IsInGuide() || _isReceiving || IsClosing() || System().FindUIView<BattlePassMainWindow>() ||
        !_workTableList->CheckOpenNeedReceiving())
        co_return;
    // Set before the window is awaited, so a second request during the opening returns above.
    _isReceiving = true;
    int city = Config<RestaurantConfig>().GetCityIdByRegionId(_param.RegionId);
    // A region is passed on only when the restaurant lies outside the player's current city;
    // inside it, 0 is passed.
    bool isElsewhere = city != Profile<RestaurantProfile>()->CurCityId();
    auto window = co_await System().Open<ReceivingWindow>(
        {.RegionId = isElsewhere ? _param.RegionId : 0, .OpenUpgradeWindow = false});
    // With no window there will be no closing message to reset the flag, and later deliveries
    // would be blocked.
    if (!window) _isReceiving = false;
}

void WorkTableUpgradeWindow::OnClosedReceivingWindow() {
    _isReceiving = false;
    // What was received is shown in the list, and ShowArrivals then asks for the next delivery;
    // the round ends when nothing has arrived or nothing more waits.
    if (_workTableList->CheckReceive()) ShowArrivals().Detach();
}

void WorkTableUpgradeWindow::OnSeasonPassClosed() {
    if (Profile<RestaurantProfile>()->CheckIsInstantDelivery() && !_basicInfoComponent->CheckPlaySpeedUpEffect())
        CheckOpenReceivingWindow().Detach();
}

// Combining boosters

void WorkTableUpgradeWindow::OnClearSelection(bool isUpgrade) {
    _propsList->ClearSelection(isUpgrade);
    _upgradeInfo->ClearSelection(isUpgrade);
}

Task<> WorkTableUpgradeWindow::CombineBoosters() {
    if (_isPlayingUpgradeEffect) co_return;
    // Made from the selection at the press and kept to the end, so To still names the result after
    // OnClearSelection has run.
    const BoosterCombination combination(_propsList->SelectEntityId);
    if (!combination.IsOffered()) co_return;
    // When it can't be paid, the shop is opened and Buy is not reached; the flag below is still
    // false, so the player may try again.
    if (!combination.CanBePaid()) {
        co_await UIWindowHelper::OpenShopWindow();
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("FAILED_TIPS_GOLDS"), 1.5f);
        co_return;
    }
    // Raised before Buy, because buying can change booster counts and OnBoosterCountChanged has to
    // ignore them until the effect is over.
    _isPlayingUpgradeEffect = true;
    if (combination.Buy()) {
        TouchHold hold;
        co_await _upgradeInfo->PlaySynthesisEffect();
        hold.Release();
        OnClearSelection(true);
        _upgradeInfo->ShowUpgradeResult(combination.To->Id);
    }
    // Reset also when Buy fails; otherwise no further combination could start and count changes
    // would stay ignored.
    _isPlayingUpgradeEffect = false;
}

void WorkTableUpgradeWindow::ShowGetUpgradeResult(const Reward& reward) {
    Handle<PropsItemComp> item = _propsList->GetPropsItemCompById(reward.Id);
    _getResultPanel->Show(reward.Id, reward.Amount, item);
    _propsList->ScrollToTarget(item);
}

// While boosters are being combined, the list waits for the result.
void WorkTableUpgradeWindow::OnBoosterCountChanged(int boosterId) {
    // Changes made while another page is open need no work here, since SetSelectedPage refreshes
    // the whole list on entering Prop. Boosters below level 1 are passed over.
    if (_isPlayingUpgradeEffect || !IsOnPage("Prop") || Config<ConsumablesConfig>().GetLv(boosterId) < 1) return;
    Handle<PropsItemComp> item = _propsList->GetPropsItemCompById(boosterId);
    item->RefreshProps();
    item->SetVisible(true);
}

// Leaving

void WorkTableUpgradeWindow::CloseWindow() {
    if (IsClosing()) return;
    Messages().DispatchMessage(MessageKey::WorkTableUpgrade_RefreshUpgradeUI);
    // Comes after the last message is sent and before Close, so that a late delivery or count
    // change doesn't act on a closing window.
    Messages().RemoveMessage(*this);
    Close();
    int next = Profile<RestaurantProfile>()->GetNextLevelId(false);
    // There are three ways out: the lesson opens the level window at once, a visit from level
    // selection adds nothing because that window is still below, and otherwise the level is
    // queued.
    if (_forceOpenLevelSelectWindow)
        UIWindowHelper::OpenLevelSelectWindow(next);
    else if (!_param.IsFromLevelSelectWindow)
        OfferLevel(next);
}

// The town opens its start when nothing else is to be shown before.
void WorkTableUpgradeWindow::OfferLevel(int next) const {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    // This stands unless the whole region is passed; then its extra level is offered instead, and
    // the type changes together with the id.
    LevelParam level{next, LevelType::Normal};
    if (progress->IsPassedAllLevelOnRegion(_param.RegionId))
        level = {progress->GetExtraLevelOnRegion(_param.RegionId), LevelType::Extra};
    Messages().DispatchMessage(MessageKey::ModalWindow_EnqueueLevelSelectWindow, level);
}

}  // namespace Game
