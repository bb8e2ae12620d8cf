/*
 * Runs the offer made after a failed level, up to the point where the level either goes on or is
 * lost. Initialize looks up what cures the failure, chooses the booster on offer, fills the list
 * and prepares a warning panel; from then on the buttons drive it. Using an owned booster, buying
 * one and using it at once, or watching an advert all lead back into the level, while closing
 * passes the warnings and ends in GiveUp. The flags _isLeaving and _isPaying keep these ways from
 * crossing each other, and _selectItem is the booster that use and purchase act on.
 */
#include "Game/Restaurant/UI/GameFail/GameFailReasonWindow.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunExitWarningPanel.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Ads/AdProfile.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Ads/AdsTimesRewardCtr.h"
#include "Game/BattlePass/BattlePassExitWarningPanel.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/Animation/SkeletonIconHelper.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/GemPayment.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumableMessages.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/OneMoreTimeMessages.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelHelpMessages.h"
#include "Game/Restaurant/Manager/LevelEnding.h"
#include "Game/Restaurant/Manager/LevelExit.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Manager/TryOpen.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/Common/LateButtons.h"
#include "Game/Restaurant/UI/GameFail/GameLevelFailWindow.h"
#include "Game/Restaurant/UI/GameFail/LevelFailure.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyMessages.h"

namespace Game {

UI_CLASS(GameFailReasonWindow);

namespace {

constexpr float IconScale = 0.7f;

// While the tutorial still has to show a cure, the player always owns one.
struct TutorialBooster {
    EffectType Cure;
    int GuideId, BoosterId;
};
// One row for each cure that has a lesson. CheckGuide searches by Cure, so a cure without a row
// simply has no tutorial here.
constexpr TutorialBooster TutorialBoosters[] = {
    {EffectType::AddTime, Lessons::MoreTime, Boosters::Hourglass},
    {EffectType::AddCustomer, Lessons::MoreGuests, Boosters::Doorbell},
    {EffectType::OneMoreTime, Lessons::SecondChance, Boosters::SecondChance},
};

// Unlimited use counts as owned even at a count of zero; a booster without an entry in the profile
// is not owned.
bool Owns(int booster) {
    std::shared_ptr<ConsumablesItem> item = Profile<ConsumablesProfile>()->GetEntry(booster);
    return item && (item->Count > 0 || item->IsUnlimitedUse());
}

}  // namespace

// The order matters: the failure gives the cure, the cure tells whether a lesson is due, and the
// lesson may hand out a booster, which changes what is owned and so what gets suggested. The list
// must be filled before InitUI, whose first refresh walks its items.
Task<> GameFailReasonWindow::Initialize() {
    _level = Level();
    _base = Content()->Need<UIComponent>("BaseInfo");
    _btnUse = _base->Need<UIButton>("BtnUse");
    _btnBuy = _base->Need<UIButton>("BtnBuy");
    _currencyHud = Content()->Need<CommonCurrencyHudComponent>("CurrencyHud");
    _base->SelectPage("DifferentBG", _level->LevelInfo()->Diff());
    ReadFailure(_level->Result());
    CheckGuide();
    // The first level is for sale; better ones are made at the work table.
    if (std::ranges::any_of(_propItemList, Owns)) _selectItem = GetDefaultSelectProp();
    // Has to follow the choice above, because without a second level of the cure the advert stands
    // for _selectItem.
    InitAdvert();
    co_await InitPropList();
    InitUI();
    co_await CheckCreateActivityPanel();
}

// A result without a known failure leaves the list empty and _selectItem at 0, and then neither
// the use nor the buy button shows. Otherwise the first booster of the cure is on offer until
// something better is found.
void GameFailReasonWindow::ReadFailure(LevelResult result) {
    const LevelFailure* failure = FindFailure(result);
    if (!failure) return;
    _effectType = failure->Cure;
    _base->Need("TextTitle")->SetText(StringUtils::GetLocalizedText(failure->Text));
    for (const ConsumablesEntry* booster : Config<ConsumablesConfig>().GetItemsByTypes(_effectType))
        _propItemList.push_back(booster->Id);
    if (!_propItemList.empty()) _selectItem = _propItemList.front();
}

// Tops the count up from nothing to one and no further, so opening the window again before the
// lesson is done does not pile up gifts. _isInGuide later makes GetRecProp suggest the first
// booster, whatever the level would need.
void GameFailReasonWindow::CheckGuide() {
    auto lesson = std::ranges::find(TutorialBoosters, _effectType, &TutorialBooster::Cure);
    if (lesson == std::end(TutorialBoosters) || Guides().CheckGuideComplete(lesson->GuideId)) return;
    _isInGuide = true;
    Handle<ConsumablesProfile> boosters = Profile<ConsumablesProfile>();
    if (boosters->GetCount(lesson->BoosterId) < 1) boosters->AddConsumable(lesson->BoosterId);
}

// The advert is offered only if there is a cure to give, its location still allows one and a video
// is ready. TellOffered comes after these checks, so an offer that the player cannot see is not
// reported.
void GameFailReasonWindow::InitAdvert() {
    bool isOffered = CureOfAdvert() && Profile<AdProfile>()->CanShowAdsByLocation(AdLocation::ReplayGameAd) &&
                     AdsProvider::Instance().IsRewardedAdReady(AdPlacement::RewardedVideoFailUseProp);
    _base->SelectPage("CanWatchAd", isOffered ? "AdAndProps" : "Props");
    if (!isOffered) return;
    AdsProvider::TellOffered(AdPlacement::RewardedVideoFailUseProp);
    // It brings more than what is on offer for money.
    if (_propItemList.size() > 1) {
        // The effect is appended to the text the button already has: "Watch" and an effect of 20
        // become "Watch +20". A second run would append it twice.
        Handle<UIObject> button = _base->Need("BtnAD");
        button->SetText(Format("{0} +{1}", button->Text(), CureOfAdvert()->GetEffectParamShow()));
    }
}

// Items are added in the order of _propItemList, and RefreshPropsCount relies on both lists
// matching index for index. The pictures are awaited only after the loop, so every item exists
// before the first wait.
Task<> GameFailReasonWindow::InitPropList() {
    Handle<UIList> list = _base->Need<UIList>("PropList");
    std::vector<Task<Handle<SceneObject>>> icons;
    for (int booster : _propItemList) {
        Handle<UIComponent> item = list->AddItem().As<UIComponent>();
        // The id is captured by value, since the loop variable is gone when the click comes.
        item->OnClick.Set(this, [this, booster] { Choose(booster); });
        // Its levels look alike but for this.
        if (_propItemList.size() > 1)
            item->Need("Effect")->SetText("+" + Config<ConsumablesConfig>().QueryById(booster)->GetEffectParamShow());
        icons.push_back(SkeletonIconHelper::SetSkeletonIcon(item->Need("IconLoader"), booster, true, IconScale));
        _propCompList.push_back(item);
    }
    for (auto& icon : icons) co_await icon;
}

// Only owned boosters can be picked by hand. One that must be bought gets on offer only as the
// first of the list, when the player owns none of them.
void GameFailReasonWindow::Choose(int booster) {
    if (_isLeaving || _isPaying || !Owns(booster)) return;
    _selectItem = booster;
    RefreshPropsCount();
}

// Both the close and the give-up button end in CloseWindow. The messages registered here keep
// counts and price current while the window is open; Leave takes them off again.
void GameFailReasonWindow::InitUI() {
    _currencyHud->SetData({CurrencyConfig::Gem});
    CloseWith(_base->Need<UIButton>("BtnClose"));
    CloseWith(_base->Need<UIButton>("BtnGiveUp"));
    _base->Need<UIButton>("BtnAD")->OnClick.Add(this, &GameFailReasonWindow::OnWatchAd);
    _btnUse->OnClick.Add(this, &GameFailReasonWindow::UseConsumables);
    _btnBuy->OnClick.Add(this, &GameFailReasonWindow::OnPurchaseButtonClick);
    RefreshPropsCount();
    Messages().RegisterMessage(MessageKey::Consumable_NumberChanged, this, &GameFailReasonWindow::RefreshPropsCount);
    Messages().RegisterMessage(MessageKey::ConsumablesProfile_ConsumableChangeCount, this,
                               &GameFailReasonWindow::OnCountChanged);
    Messages().RegisterMessage(MessageKey::UserResources_ChangeNum, this, &GameFailReasonWindow::RefreshBuyPrice);
}

// The lesson is triggered by the name of the cure, and only now that the window is there to be
// pointed at.
void GameFailReasonWindow::OnShown() {
    UIWindowView::OnShown();
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({EnumName(_effectType)});
}
void GameFailReasonWindow::DoShowAnimation() {
    UIWindowView::DoShowAnimation();
    WakeLater(*_base, {"BtnAD", "BtnUse", "BtnBuy", "BtnGiveUp"}, 1);
    // The currency display is not part of _base, so it is brought in here and taken out in
    // DoHideAnimation on its own.
    _currencyHud->Show(ShowAnimType::TopEntry);
}
void GameFailReasonWindow::DoHideAnimation() {
    UIWindowView::DoHideAnimation();
    _currencyHud->Hide(HideAnimType::TopExit);
}

// At most one of the two buttons shows: use for an owned booster, buy for one that is not, and
// none while nothing is on offer.
void GameFailReasonWindow::RefreshUI() {
    bool isOwned = Owns(_selectItem);
    _btnUse->SetVisible(_selectItem && isOwned);
    _btnBuy->SetVisible(_selectItem && !isOwned);
    if (_btnBuy->IsVisible()) RefreshBuyPrice(CurrencyType::Gem);
}

// Called by hand and for each change of a currency, of which only gems matter here. _price is also
// what Purchase charges, so the button and the payment go by the same number.
void GameFailReasonWindow::RefreshBuyPrice(CurrencyType type) {
    if (type != CurrencyType::Gem || !_selectItem) return;
    _price = Config<ConsumablesConfig>().GetPropPrice(_selectItem);
    TextFieldUitls::SetEnoughStyleText(_btnBuy->Need<UIText>("Text"), _price);
}

// What is being bought is used at once, so the buttons stay as they are until the gems have landed.
void GameFailReasonWindow::RefreshPropsCount() {
    for (size_t i = 0; i < _propCompList.size(); ++i) {
        int count = Profile<ConsumablesProfile>()->GetCount(_propItemList[i]);
        _propCompList[i]->Need("PropCount")->SetText(std::to_string(count));
        _propCompList[i]->SelectPage("Owned", count > 0 ? "Yes" : "No");
        const bool isOffered = _propItemList[i] == _selectItem;
        // With A on offer, B owned and C not owned, the pages are "Yes", "Other" and "No". Being
        // on offer goes first, so an owned booster on offer still shows "Yes".
        _propCompList[i]->SelectPage("Offer", isOffered ? "Yes" : Owns(_propItemList[i]) ? "Other" : "No");
    }
    _base->Need("TextDes")->SetText(Config<ConsumablesConfig>().GetPropDescribe(_selectItem));
    if (!_isPaying) RefreshUI();
}

// Going on

void GameFailReasonWindow::UseConsumables() {
    if (_isLeaving || _isPaying) return;
    // Ownership is asked again at the press. If the booster is gone, the refresh puts the buy
    // button in place of this one.
    if (!Owns(_selectItem)) return RefreshUI();
    // Leaving first takes off the messages, so the change of count that using the booster may
    // bring no longer refreshes a window that is closing.
    Leave();
    Messages().DispatchMessage(MessageKey::LevelManager_UsePropResume, _selectItem);
}

// Without enough gems no purchase begins, and the window stays open for another try.
void GameFailReasonWindow::OnPurchaseButtonClick() {
    if (_isLeaving || _isPaying) return;
    if (HasGemsOrOpensShop(_price)) Purchase().Detach();
}

// The hold on touches lasts until this coroutine ends. _isPaying covers the same time for the
// handlers: choosing, using, watching and closing all return at once while it is set.
Task<> GameFailReasonWindow::Purchase() {
    TouchHold hold;
    _isPaying = true;
    bool isBought =
        co_await BuyWithFlyingGems(_currencyHud->GetAssignCurrencyIconById(CurrencyConfig::Gem), _btnBuy->Need("Icon"),
                                   {.PropId = _selectItem, .Price = _price, .Channel = ClassViewName});
    if (isBought) co_await Seconds(0.3);
    // Must be cleared before UseConsumables, which would otherwise return without using what was
    // just paid for. After a failed payment RefreshUI makes up for the refreshes that were held
    // back meanwhile.
    _isPaying = false;
    if (isBought)
        UseConsumables();
    else
        RefreshUI();
}

// Readiness was checked when the advert was offered, but the press may come much later, so it is
// checked again.
void GameFailReasonWindow::OnWatchAd() {
    if (_isLeaving || _isPaying || !AdsProvider::Instance().IsRewardedAdReady(AdPlacement::RewardedVideoFailUseProp))
        return;
    AdsProvider::Instance().ShowRewardedAd(AdPlacement::RewardedVideoFailUseProp,
                                           [window = Handle<GameFailReasonWindow>(this)] {
                                               // The window may be gone by the time the video is
                                               // over, hence the handle and the test instead of a
                                               // bare pointer.
                                               if (window) window->WatchAd();
                                           });
}

// Does what the booster would do, for nothing.
void GameFailReasonWindow::WatchAd() {
    const ConsumablesEntry* booster = CureOfAdvert();
    // Time has passed since the press, so the state is checked once more: a window that is already
    // leaving must not resume the level a second time.
    if (_isLeaving || !booster || !_level) return;
    Leave();
    Profile<AdProfile>()->WatchAdByLocation(AdLocation::ReplayGameAd);
    Config<ConsumablesConfig>().TakeEffect(booster->Id);
    // The effect is in place before the level runs again. Only the second chance needs the steps
    // below, which bring back the customers and clear the burnt products from the display.
    _level->ChangeStatus(LevelStatus::Running);
    if (_effectType != EffectType::OneMoreTime) return;
    Messages().DispatchMessage(MessageKey::OneMoreTime_RecoverAllCustomer, Vec3{}, true);
    if (_level->TargetHud) _level->TargetHud->CleanBurntProduct();
}

// The second level of the cure, or what is on offer. Null when there is no cure.
const ConsumablesEntry* GameFailReasonWindow::CureOfAdvert() const {
    // With levels 1, 2 and 3 in the list the advert gives level 2, whichever is on offer. If the
    // cure has no level 2, it gives the one on offer.
    for (int booster : _propItemList)
        if (const ConsumablesEntry* row = Config<ConsumablesConfig>().QueryById(booster); row->Lv == 2) return row;
    return Config<ConsumablesConfig>().QueryById(_selectItem);
}

// Giving up

void GameFailReasonWindow::CloseWindow() {
    // Each warning that still has something to show swallows the press and keeps the window open.
    // The level is given up only once both let it pass.
    if (_isLeaving || _isPaying) return;
    if (CheckShowDizivezuveFunExitWarningPanel() || CheckShowBattlePassExitWarningPanel()) return;
    Leave();
    GiveUp();
}

// Answers true if it has put up a warning and the close must wait. The first stage only shows the
// panel; a later one hands it a callback that closes the window again. A panel that is already
// showing answers false, so that this second call gets through.
bool GameFailReasonWindow::CheckShowDizivezuveFunExitWarningPanel() {
    if (!_dizivezuveFunExitWarningPanel || _dizivezuveFunExitWarningPanel->IsShow()) return false;
    if (_dizivezuveFunExitWarningPanel->ShowStage == 0)
        _dizivezuveFunExitWarningPanel->ShowFirst();
    else
        _dizivezuveFunExitWarningPanel->ShowLast([window = Handle<GameFailReasonWindow>(this)] {
            if (window) window->CloseWindow();
        });
    return true;
}

bool GameFailReasonWindow::CheckShowBattlePassExitWarningPanel() {
    // Whether the pass is active is asked at the press, since that may have changed after the
    // panel was made.
    if (!_battlePassExitWarningPanel || _battlePassExitWarningPanel->IsShow() ||
        !Profile<BattlePassProfile>()->CheckIsActiveStatus(true))
        return false;
    _battlePassExitWarningPanel->Show();
    return true;
}

// At most one warning panel is made. The battle pass gets its turn only if the first gave none, be
// it that there is no score to lose or that its panel could not be created.
Task<> GameFailReasonWindow::CheckCreateActivityPanel() {
    if (!co_await CheckCreateDizivezuveFunPanel()) co_await CheckCreateBattlePassPanel();
}

Task<bool> GameFailReasonWindow::CheckCreateDizivezuveFunPanel() {
    if (!Profile<DizivezuveFunProfile>()->IsLoseScoreWhenExit()) co_return false;
    co_await ToolkitUtils::AddPackage("UI/Extend/VoridododEzu/", "DizivezuveFunExitWarningPackage");
    auto panel = UIPackage::Create<UIComponent>("ui://DizivezuveFunExitWarningPackage/ExitWarningPanel");
    if (!panel) co_return false;
    _dizivezuveFunExitWarningPanel = std::make_shared<DizivezuveFunExitWarningPanel>(PlacePanel(panel));
    co_return true;
}

Task<bool> GameFailReasonWindow::CheckCreateBattlePassPanel() {
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    if (!pass->CheckIsCanGetScore(*_level->LevelInfo(), true)) co_return false;
    co_await ToolkitUtils::AddPackage("UI/Extend/BattlePass/", "BattlePassExitWarningPackage");
    // A panel made for the season goes first: with the suffix "S3" that is "ExitWarningPanel_S3".
    // If the package has none of that name, the plain one is used.
    std::string url = "ui://BattlePassExitWarningPackage/ExitWarningPanel",
                ofSeason = url + "_" + pass->QueryAssetSuffix();
    auto panel = UIPackage::Create<UIComponent>(UIPackage::Exists(ofSeason) ? ofSeason : url);
    if (!panel) co_return false;
    _battlePassExitWarningPanel = std::make_shared<BattlePassExitWarningPanel>(PlacePanel(panel));
    co_return true;
}

// The panel goes directly above its marker in drawing order, so a marker at index 4 puts it at 5.
// It stays hidden until a press on close calls for it.
Handle<UIComponent> GameFailReasonWindow::PlacePanel(Handle<UIComponent> panel) {
    Handle<UIObject> place = _base->Need("GraphActivityNode");
    _base->Insert(panel, _base->IndexOf(*place) + 1);
    panel->SetPosition(place->Position());
    panel->SetVisible(false);
    return panel;
}

// Every way out of the window passes here. The flag is set first, so that presses during the
// closing do nothing.
void GameFailReasonWindow::Leave() {
    _isLeaving = true;
    Messages().RemoveMessage(this);
    Close();
}

namespace {

// A pet may save the heart of a hard level.
bool CheckCostEnergy(LevelManager& level) {
    // True means that the heart is paid. That is the answer for levels of difficulty below 1,
    // without the pet's skill, and when the skill brings no chance.
    std::vector<float> chance;
    if (level.LevelInfo()->Diff() < 1 ||
        !level.CheckReservePetSkill(PetSkillType::RestoreEnergyWhenPlayAtDifficult, chance) || chance.empty())
        return true;
    // The chance is in percent. At 30 a draw of 45 costs the heart, while a draw of 30 or less
    // saves it.
    return static_cast<float>(Random::Shared().Range(0, 100)) > chance[0];
}

void RecordExtraLevel(const LevelInfo& level) {
    if (!level.Rules().IsDrawnForPlayer) return;
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    // A loss counts only at the difficulty that is the player's current limit for the region;
    // losing an easier level changes nothing.
    if (Config<ExtraLevelConfig>().GetDiffControl(level.LevelId()) ==
        progress->GetRestaurantEntryByRegionId(level.Region())->CurDiffLimit)
        progress->OnExtraLevelFail(level.Region());
}

void CheckAdsTimesReward() {
    AdsTimesRewardCtr event;
    if (event.IsActivated() || !event.CheckUserGold()) return;
    // The count goes up even if no video is ready, so it tells how often the conditions were met,
    // not how often the event began.
    event.AddAdsRewardTimePopCount();
    if (event.GetAdsRewardTimePopCount() > 0 && AdsProvider::Instance().IsRewardedAdReady(AdPlacement::AdsRewardTime))
        event.Restart();
}

// The level is taken by value to keep it alive through the waits. If the window cannot be opened,
// the player is led out of the level here, since no button would be there to do it.
Task<> ShowLostLevel(std::shared_ptr<LevelInfo> level, GameLevelFailWindowData heart) {
    co_await LevelEnding::ShowAdvert(AdPlacement::InterstitialAdsForSettlementByFail);
    auto window = co_await TryOpen<GameLevelFailWindow>(heart);
    if (!window) ReturnFromLevel(*level);
}

}  // namespace

// Static and free of the window's members, so it works without an offer having been made.
void GameFailReasonWindow::GiveUp() {
    Handle<LevelManager> manager = Level();
    const std::shared_ptr<LevelInfo>& level = manager->LevelInfo();
    LevelEnding::FadeOutSounds();
    level->LevelBuffs.Reset();
    // Read before ExitRestaurant settles the heart, as the window shown later needs to know
    // whether one was at stake.
    const bool hadHeart = EnergyManager::Instance().IsHeartAtStake();
    // Drawn once and kept: the exit and the window must agree, and asking again would draw anew.
    bool costsHeart = CheckCostEnergy(*manager);
    EnergyManager::Instance().ExitRestaurant(costsHeart);
    Profile<PlayerBehaviorProfile>()->ClearRateUsWinTimes();
    // Set before the message goes out, so that whoever receives the level with it finds the result
    // in place.
    level->GameResult = GameResult::Failed;
    Did(Deed::GaveUpLevel);
    RecordExtraLevel(*level);
    Messages().DispatchMessage(MessageKey::LevelManager_GameFailed, manager->LevelStatistics, level);
    // With a heart at stake and saved by the pet both values are true: the window shows it lost,
    // then mended. Without one at stake both are false, whatever was drawn.
    ShowLostLevel(level, {.IsRecoverEnergy = hadHeart && !costsHeart, .HasPaidHeart = hadHeart}).Detach();
    CheckAdsTimesReward();
}

// Recommending a booster

int GameFailReasonWindow::GetDefaultSelectProp() const {
    // A single cure needs no choice, and a single owned one wins even if it is too weak, as it
    // costs nothing. With several owned the choice is among those, with none among all.
    if (_propItemList.size() == 1) return _propItemList.front();
    std::vector<int> owned;
    std::ranges::copy_if(_propItemList, std::back_inserter(owned), Owns);
    if (owned.size() == 1) return owned.front();
    return GetRecProp(owned.empty() ? _propItemList : owned);
}

int GameFailReasonWindow::GetRecProp(const std::vector<int>& from) const {
    if (from.empty()) return 0;
    if (_isInGuide) return from.front();
    auto suffices = [needed = NeededParam()](int booster) {
        return Config<ConsumablesConfig>().GetEffectParam(booster) >= needed;
    };
    // Relies on the list rising in effect. With effects of 10, 20 and 30, a need of 15 gives 20,
    // while a need of 40 gives 30, the strongest, though it falls short.
    return suffices(from.back()) ? *std::ranges::find_if(from, suffices) : from.back();
}

// Seconds or customers until the first star.
int GameFailReasonWindow::NeededParam() const {
    std::vector<int> goals = _level->LevelInfo()->LevelGoalValue();
    int goal = goals.empty() ? 0 : goals.front(), missing = goal - _level->LevelGoalReached();
    // Rounds up, as part of a second or customer would not reach the goal. A pace of zero gives 0
    // instead of a division by zero.
    auto at = [missing](double pace) { return pace > 0 ? static_cast<int>(std::ceil(missing / pace)) : 0; };
    // Assumes the pace the level asks for: a goal of 30 in 60 seconds is 0.5 a second, so 10
    // missing need 20 seconds. The lower bound of 1 covers levels without a timer.
    if (_effectType == EffectType::AddTime)
        return at(static_cast<double>(goal) / std::max(_level->LevelInfo()->LimitTimer(), 1));
    // Other cures have no amount to compare, and with a need of 0 the first booster suffices.
    if (_effectType != EffectType::AddCustomer) return 0;
    switch (_level->LevelGoal()) {
        case LevelGoal::Like:
        case LevelGoal::Dish: return missing;
        // Counts three hearts a customer, so 7 missing need 3 customers.
        case LevelGoal::Heart: return at(3);
        // Reckons with the cheapest dish, so as not to promise too much: 50 missing at a price of
        // 20 need 3 customers.
        case LevelGoal::Gold: return at(_level->LevelInfo()->GetCheapestDishPrice());
        default: Logger::Error("未知的关卡目标!!!"); return 0;
    }
}

}  // namespace Game
