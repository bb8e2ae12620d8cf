// The course of a run. What happens within a wave stands in AmusementParkRules.cpp.
#include "Game/Restaurant/Manager/AmusementParkManager.h"

#include <stdexcept>

#include "Engine/Canvas/CanvasImage.h"
#include "Engine/Core/Answered.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Motion/Tween.h"
#include "Game/Activity/AmusementPark/ChallengeGuestMessages.h"
#include "Game/Activity/AmusementPark/ChallengeWaveMessages.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Activity/AmusementPark/Model/ChallengeRunTimeData.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideMessages.h"
#include "Game/Restaurant/Customer/LostCustomerMessages.h"
#include "Game/Restaurant/LevelEndMessages.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/ExpenseManager.h"
#include "Game/Restaurant/Manager/LevelEnding.h"
#include "Game/Restaurant/Manager/LevelKitchen.h"
#include "Game/Restaurant/Manager/LevelStage.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/Manager/RestaurantSceneController.h"
#include "Game/Restaurant/Manager/TryOpen.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/RestaurantEntity/BurntFoodMessages.h"
#include "Game/Restaurant/RestaurantMusic.h"
#include "Game/Restaurant/ServingMessages.h"
#include "Game/Restaurant/SettlementMessages.h"
#include "Game/Restaurant/ThrownFoodMessages.h"
#include "Game/Restaurant/UI/AmusementPark/ChallengeWindows.h"
#include "Game/Restaurant/UI/GameTarget/ChallengeTargetHud.h"

namespace Game {

// Takes a run from its first generated level to the settlement, wave after wave in one scene.
// CheckResult judges the running wave and Settlement acts on it: a cleared wave passes through
// EndWave and ShowNextWave back to a running level, while lost hit points lead to a rally, one
// revive offer or ShowStatement. Hit points, buffs and the wave count live in _runTimeData for the
// whole run, whereas _curLevelEntry and the level entry are replaced for each wave. Waits and
// windows are awaited in coroutines, which keeps the steps between two waves in order.
REGISTER_CLASS(AmusementParkManager);

static constexpr const char* Display = "Assets/Game/Restaurants/Common/Prefabs/Target/ChallengeTargetHud";
// Both level types share this manager and one display; Initialize tells them apart by looking up
// the event of the level type.
REGISTER(LevelStage::Of<AmusementParkManager>(LevelType::DeliveryChallenge, Display));
REGISTER(LevelStage::Of<AmusementParkManager>(LevelType::HungerChallenge, Display));

namespace {

// Opens a window and ends once it has called back, or can't any more.
template <class Window, class Data>
Task<> ShowUntilAnswered(Data data) {
    return Answered([&](TaskSource<> answer) {
        // The callback has to be in place before the data is moved into the window, or nothing
        // could end the wait.
        data.Callback = [answer] { answer.Set(); };
        TryOpen<Window>(std::move(data)).Detach();
    });
}

}  // namespace

// Callers test the result, as the display may be missing or of another class.
Handle<ChallengeTargetHud> AmusementParkManager::Display() const {
    return TargetHud.As<ChallengeTargetHud>();
}

// The event id comes first because the number of waves, the run's data and the level entry are all
// looked up by it. The first level is built before the base class initializes, so that the base
// finds an entry in _levelInfo.
Task<> AmusementParkManager::Initialize() {
    Handle<AmusementParkProfile> progress = Profile<AmusementParkProfile>();
    const auto& events = Config<AmusementParkConfig>();
    _eventId = events.GetEventIdByLevelType(LevelType());
    _maxWave = events.GetWaveNumber(_eventId);
    RestaurantId = progress->GetChallengeRestaurantIdByLevelType(LevelType());
    _restaurantIds = {RestaurantId};
    _runTimeData = std::make_shared<ChallengeRunTimeData>(_eventId);
    _levelInfo->PetId = 0;
    CreateWaveLevelController();
    if (Display()) Display()->Initialize(_runTimeData);
    co_await LevelManager::Initialize();
    progress->CostLeftTimeByEventId(_eventId);  // only now: what can't be built costs nothing
    progress->SetAutoOpenWindow(true);
}

// CurWave counts finished waves, so the wave to play is one higher: after three finished waves the
// entry of wave 4 is fetched. Without an entry it throws. During Initialize that stops the start
// before an attempt is charged; between waves PlayNextWave catches it and settles the run.
void AmusementParkManager::CreateWaveLevelController() {
    const auto& events = Config<AmusementParkConfig>();
    _curLevelEntry = Config<AmusementParkLevelConfig>().GetLevelEntry(_eventId, RestaurantId, CurWave() + 1);
    if (!_curLevelEntry) throw std::runtime_error("The wave challenges have no waves");
    const WaveData& wave = _curLevelEntry->WaveData;
    const auto& restaurants = Config<RestaurantConfig>();

    // Each wave gets an entry of its own, so whoever still holds the last one sees no change in
    // it.
    auto level = std::make_shared<LevelEntry>();
    level->Id = _curLevelEntry->Id;
    level->CityId = restaurants.GetCityId(RestaurantId);
    level->Region = restaurants.GetRegionId(RestaurantId);
    level->TipsEnabled = events.GetGoldThief(_eventId);
    // The switch is the reverse of TipsEnabled: an event with the gold thief has tips on and 0
    // here, any other has tips off and 1.
    level->ExpenseSwitch = events.GetGoldThief(_eventId) ? 0 : 1;
    level->Limits.NoAwayVistors = level->Limits.NoBurn = level->Limits.NoTrash = true;
    level->Orders.MinWait = wave.MinWait;
    level->Orders.MaxWait = wave.MaxWait;
    level->Orders.MinSpawn = wave.MinSpawn;
    level->Orders.MaxSpawn = wave.MaxSpawn;
    level->Orders.StartWait = wave.StartWait;
    level->Orders.MinDensity = wave.MinDensity;
    level->Orders.MaxDensity = wave.MaxDensity;
    level->NearestSeat = wave.NearestSeat;
    level->WalkSpeed = wave.WalkSpeed;
    // The rate is set and not added to, so waves don't pile up: a DeviceSpeed of 20 gives 1.2
    // whatever the wave before had.
    LevelStatistics->UpdateDeviceSpeedRate(_curLevelEntry->DeviceSpeed);
    _levelInfo->SetLevelEntry(level);
}

void AmusementParkManager::RegisterMessage() {
    LevelManager::RegisterMessage();
    using namespace MessageKey;
    // Won, lost and broken runs all end with this message, so the settlement has a single way in.
    Messages().RegisterMessage(Challenge_Statements, this, &AmusementParkManager::StartShowGameWin);
    Messages().RegisterMessage(Challenge_StopChallenge, this, &AmusementParkManager::ShowStatement);
    Messages().RegisterMessage(Guide_Close, this, &AmusementParkManager::CheckRestaurantGuide);
    // Only notes the wish. ShowNextWave acts on it, so the restaurant isn't torn down while
    // windows of the finished wave are still being awaited.
    Messages().RegisterMessage(Challenge_ChangeRestaurant, LifeId(this), [this] { _needChangeRestaurant = true; });
    Messages().RegisterMessage(CustomerEntity_FailToLeave, this, &AmusementParkManager::LostCustomer);
    Messages().RegisterMessage(BaseProductEntity_Burnt, this, &AmusementParkManager::BurnFood);
    Messages().RegisterMessage(LevelManager_OnDoubleTouch, this, &AmusementParkManager::ThrowFood);
    Messages().RegisterMessage(LevelManager_ServeWrongDish, this, &AmusementParkManager::ServeWrong);
    Messages().RegisterMessage(Challenge_ServerComplete, this, &AmusementParkManager::ServerComplete);
}

// The choice reads _curLevelEntry, so Initialize must have run. The base class starts the level
// only after the choice has ended.
Task<> AmusementParkManager::GameStart() {
    co_await ChooseSkill(SkillGroup::ExclusiveProp);
    co_await LevelManager::GameStart();
}

void AmusementParkManager::CheckGuide() {
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"FirstPlayAmusementParkLevel"});
    CheckRestaurantGuide();
}
// Also runs whenever a guide closes, which gives the restaurant's guide another try after the
// first-play guide.
void AmusementParkManager::CheckRestaurantGuide() {
    Guides().CheckGuideTrigger<TriggerGuideType::EnterGameScene>(_levelInfo->Region());
}

// Hit points are looked at before customers, so a wave whose last customer takes the last hit
// point is lost and not won. Only a running level is judged; what Settlement starts leaves that
// status, which keeps one outcome from being settled again.
LevelResult AmusementParkManager::CheckResult() {
    if (!IsRunning()) return LevelResult::Normal;
    if (_runTimeData->CurHp() < 1) {
        Messages().DispatchMessage(MessageKey::LevelManager_StartSettlement);
        return LevelResult::LostAllHp;
    }
    if (RemainingCustomerCount() >= 1) return LevelResult::Normal;
    Messages().DispatchMessage(MessageKey::LevelManager_StartSettlement);
    Messages().DispatchMessage(MessageKey::LevelManager_UnCostCustomerExpire);
    return LevelResult::CustomerOverWin;
}

void AmusementParkManager::Settlement(LevelResult result) {
    if (result == LevelResult::CustomerOverWin) PlayNextWave().Detach();
    if (result == LevelResult::LostAllHp) {
        ChangeStatus(LevelStatus::Paused);
        // A held rally goes before the revive offer and saves the run without asking the player.
        // It is used up before its effect starts, so it can't answer a second loss.
        if (int hitPoints = 0; _runTimeData->CheckBuff(BuffType::Rally, hitPoints)) {
            _runTimeData->CostBuff(BuffType::Rally);
            ShowRallyEffect(hitPoints).Detach();
            return;
        }
        // The callback may come late, so it holds a handle and does nothing once the manager is
        // gone. The first loss without a rally leads to the revive offer, a later one straight to
        // the statement.
        Callback goOn = [run = Handle<AmusementParkManager>(this)] {
            if (!run) return;
            if (run->_isRevived)
                run->ShowStatement();
            else
                run->ShowReviveWindow().Detach();
        };
        Messages().DispatchMessage(MessageKey::LevelManager_GameSettlementFail, result, goOn);
    }
    Log::Info("result is " + EnumName(result));
}

// Whatever goes wrong between two waves, the player keeps what the run has earned.
Task<> AmusementParkManager::PlayNextWave() {
    try {
        co_await EndWave();
        co_return;
    } catch (...) {
        LogError("going to the next wave", std::current_exception());
    }
    // Reached only after an exception, since a wave change that succeeds has returned above.
    Messages().DispatchMessage(MessageKey::Challenge_Statements);
}

Task<> AmusementParkManager::EndWave() {
    if (Display()) Display()->ShowWillClosed();
    // The finished wave is reported before IsLastWave asks for the count, and before ShowNextWave
    // looks up the following entry.
    Messages().DispatchMessage(MessageKey::Challenge_AddWave, 1);
    if (IsLastWave() && ChangeStatus(LevelStatus::Finish)) {
        LevelEnding::FadeOutSounds();
        Messages().DispatchMessage(MessageKey::Challenge_Statements);
        co_return;
    }
    ChangeStatus(LevelStatus::Finish);
    PlaySound(SoundEffect::WaveCompleted);
    CustomerManager->WalkOffAllCustomer();
    // Gives the customers time to walk off before their counts are reset.
    co_await Seconds(2);
    LevelEnding::HoldSounds();  // what cooks now cooks on in the next wave
    LevelStatistics->RestCustomer();
    CostWaveBuff();
    if (Display()) Display()->RestWillClosed();

    // The window is only decoration: if it can't open, the pause passes all the same and the run
    // goes on.
    auto complete = co_await TryOpen<AmusementParkCompleteWindow>();
    co_await Milliseconds(1200);
    TargetHud->RestPetEnergy();
    if (complete) complete->Close();

    // _curLevelEntry is still that of the wave just finished, because it is replaced only in
    // ShowNextWave. The reward therefore belongs to the wave that was won.
    switch (_curLevelEntry->VictoryType) {
        case VictoryType::ChooseSkill: co_await ChooseSkill(SkillGroup::Growth); break;
        case VictoryType::TemporarySkill: co_await ChooseSkill(SkillGroup::Temporary); break;
        case VictoryType::RewardWheel: co_await ShowWheel(true); break;
        case VictoryType::AdWheel:
            // Without an advert ready the wheel is skipped, not given for free.
            if (AdsProvider::Instance().IsRewardedAdReady(AdPlacement::AmusementParkWheel)) co_await ShowWheel(false);
            break;
        case VictoryType::RewardWheelAndDebuff:
            co_await ShowWheel(true);
            co_await ChooseSkill(SkillGroup::Debuff);
            break;
        case VictoryType::Normal:
        case VictoryType::AngleSkill: break;
    }
    co_await ShowNextWave();
}

// True once the last wave is over, not while it is played: in a run of 10 waves CurWave is 9
// during the tenth and 10 after it.
bool AmusementParkManager::IsLastWave() const {
    return CurWave() >= _maxWave;
}

// Buffs that are used up wave by wave are kept in two places, the level's own buffs and the run's,
// and both have to be charged.
void AmusementParkManager::CostWaveBuff() {
    _levelInfo->LevelBuffs.CostBuff(EffectType::MusicalPerformance, true);
    _runTimeData->CostBuff(BuffType::Excited);
}

Task<> AmusementParkManager::ChooseSkill(SkillGroup group) {
    co_await ShowUntilAnswered<SkillChooseWindow>(SkillChooseWindowData{
        .SkillGroup = group, .SkillPoolIndex = _curLevelEntry->SkillPoolIndex, .EventId = _eventId});
    CheckPlayBgm(RestaurantId);  // the choice has music of its own
}

Task<> AmusementParkManager::ShowWheel(bool isFree) {
    return ShowUntilAnswered<AmusementParkWheelWindow>(
        AmusementParkWheelWindowData{.IsFree = isFree, .CurWave = CurWave(), .EventId = _eventId});
}

Task<> AmusementParkManager::ShowNextWave() {
    // Reading the flag also clears it, so one wish moves the run only once.
    if (std::exchange(_needChangeRestaurant, false)) {
        co_await ChangeRestaurant();
        co_return;
    }
    CreateWaveLevelController();
    co_await Seconds(1);
    ChangeStatus(LevelStatus::Running, true);
    Messages().DispatchMessage(MessageKey::Challenge_PlayNextWave);
    // Customers come last, when the wave's numbers are set, the level runs and the display has
    // been told.
    CustomerManager->StartCreateCustomer();
}

Task<> AmusementParkManager::ChangeRestaurant() {
    co_await Seconds(1);
    auto curtain = co_await TryOpen<AmusementParkLoadingWindow>();
    co_await Milliseconds(1200);
    // Lifts the curtain if an exception leaves the function halfway. The normal path closes it
    // earlier and then cancels this, so it isn't closed twice.
    AtScopeEnd open([curtain] {
        if (curtain) curtain->Close();
    });
    // The old restaurant goes before the new one is loaded, so that its assets can be unloaded
    // first and both needn't be in memory together.
    RestaurantGO->Destroy();
    co_await AssetsManager::Instance().ForceUnloadUnusedAssets();
    co_await Milliseconds(100);

    // The lookup gets the restaurants visited so far, and the new one joins the list only
    // afterwards.
    RestaurantId = Config<AmusementParkConfig>().GetRestaurantId(_eventId, _restaurantIds);
    _restaurantIds.push_back(RestaurantId);
    // Initialize reads this value, so the next run of this level type begins in the restaurant
    // reached here.
    Profile<AmusementParkProfile>()->SetChallengeRestaurantIdByLevelType(LevelType(), RestaurantId);
    co_await PlaceRestaurant(RestaurantId);
    Kitchen().InitWorkTable();
    // The entry is looked up by the new RestaurantId, and the managers below are then set up again
    // for the new restaurant.
    CreateWaveLevelController();
    ExpenseManager->Initialize();
    ProductManager->Initialize();
    co_await CustomerManager->Initialize();
    if (curtain) curtain->Close();
    open.Cancel();

    Messages().DispatchMessage(MessageKey::Challenge_PlayNextWave);
    ChangeStatus(LevelStatus::Running, true);
    Kitchen().StartContainers();
    CheckPlayBgm(RestaurantId);
    co_await Seconds(1);
    Messages().DispatchMessage(MessageKey::Challenge_ChangeRestaurantDone);
    CheckRestaurantGuide();
    CustomerManager->StartCreateCustomer();
}

Task<> AmusementParkManager::PlaceRestaurant(int restaurantId) {
    RestaurantGO = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        RestaurantSceneController::AddressOf(restaurantId), Owner());
    // The old restaurant is already destroyed, so there is no way back. The exception passes
    // through ChangeRestaurant to PlayNextWave, which settles the run.
    if (!RestaurantGO) throw std::runtime_error("The run can't go on to restaurant " + std::to_string(restaurantId));
    RestaurantSceneController::Connect(*this, *RestaurantGO);
}

// View, sign and display may each be missing. The effect then shrinks or drops out, but the hit
// points are still given, or the level would stay paused.
Task<> AmusementParkManager::ShowRallyEffect(int hitPoints) {
    Handle<SceneObject> layer = SceneObject::FindActive("Canvas/Top");
    Handle<SceneObject> view = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Restaurants/Common/Prefabs/AmusementPark/RallyView.txt", layer);
    Handle<SceneObject> sign = view ? view->Find("Root") : nullptr;
    auto fade = [&](float alpha, float seconds) {
        Handle<CanvasImage> shade = view ? view->Get<CanvasImage>() : nullptr;
        if (shade)
            Tween::FromTo<float>(shade.Life(), shade->Tint.A, alpha, seconds, [shade](float a) { shade->Tint.A = a; });
    };
    auto scale = [&](float from, float to, float seconds) {
        if (sign) Tween::FromTo<float>(sign.Life(), from, to, seconds, [sign](float s) { sign->SetLocalScale(s); });
    };
    fade(0.6f, 0.2f);
    scale(0, 1, 0.2f);
    if (sign && TargetHud && TargetHud->PauseBtn) {
        // The sign starts at the pause button and flies to the middle of its parent, local
        // position zero, while it grows.
        sign->SetPosition(TargetHud->PauseBtn->GetObject().Position());
        Tween::FromTo<Vec3>(sign.Life(), sign->LocalPosition(), Vec3{}, 0.2f,
                            [sign](Vec3 place) { sign->SetLocalPosition(place); });
    }
    co_await Milliseconds(1500);
    fade(0, 0.1f);
    scale(1, 0, 0.1f);
    if (view) view->DestroyAfter(0.1f);

    Callback goOn = [run = Handle<AmusementParkManager>(this), hitPoints] {
        if (!run) return;
        // Hit points must be back before the level runs, or CheckResult would find fewer than one
        // and settle the loss again.
        run->_runTimeData->Rally(hitPoints);
        run->ChangeStatus(LevelStatus::Running);
    };
    if (Display())
        Display()->ShowRally(goOn);
    else
        goOn();
}

Task<> AmusementParkManager::ShowReviveWindow() {
    co_await Milliseconds(200);
    // Set when the offer is made, not when it is accepted, so a run gets one offer at most.
    _isRevived = true;
    Callback decline = [run = Handle<AmusementParkManager>(this)] {
        if (run) run->ShowStatement();
    };
    auto offer = co_await TryOpen<AmusementParkReviveWindow>(AmusementParkReviveWindowData{.CallBack = decline});
    // If the window can't open, nobody could answer, so it counts as declined and the paused run
    // is brought to its end.
    if (!offer) decline();
}

void AmusementParkManager::ShowStatement() {
    // Serves as a gate: if the status can't change to Finish, nothing is sent.
    if (!ChangeStatus(LevelStatus::Finish)) return;
    LevelEnding::FadeOutSounds();
    Messages().DispatchMessage(MessageKey::Challenge_Statements);
    Messages().DispatchMessage(MessageKey::LevelManager_GameFailed, LevelStatistics, _levelInfo);
}

// Nothing is paid before the first finished wave. In a run of 10 waves, stopping after 7 pays only
// the amount the run has reckoned; finishing all 10 adds one pass reward, if the event has one.
std::vector<Reward> AmusementParkManager::SettlementReward() const {
    const AmusementParkEntry* event = Config<AmusementParkConfig>().QueryById(_eventId);
    if (!event || CurWave() == 0) return {};
    std::vector<Reward> rewards{{event->Rewards.ItemId, _runTimeData->SettlementReward()}};
    if (IsPassLevel() && event->Rewards.PassRewardId != 0) rewards.emplace_back(event->Rewards.PassRewardId, 1);
    return rewards;
}

// Also closes runs that were not passed; these differ in sound and result and count neither as a
// deed nor towards the hearts. Rewards are granted and history is written before the first wait,
// so they don't depend on the payments, the advert or the window.
Task<> AmusementParkManager::ShowGameWin() {
    Granted rewards = RewardHelper::Grant(SettlementReward(), "AmusementParkGameWin");
    Profile<AmusementParkProfile>()->UpgradeHistoryByLevelType(LevelType(), CurWave());

    // Holds the result back while payments are still being cleared, and gives up waiting if their
    // manager is gone.
    co_await While([payments = ExpenseManager] { return payments && payments->IsClearingExpense; });
    if (IsPassLevel()) {
        PlaySound(SoundEffect::Victory, {.AutoPause = false});
        Did(Rules().DeedWhenPassed);
        Profile<PlayerBehaviorProfile>()->CollectCustomerHeart(LevelStatistics->HeartCount);
    } else {
        PlaySound(SoundEffect::AmusementParkFail, {.AutoPause = false});
    }
    _levelInfo->GameResult = IsPassLevel() ? GameResult::Win : GameResult::Normal;
    Messages().DispatchMessage(MessageKey::LevelManager_LevelComplete, LevelStatistics, _levelInfo);
    co_await LevelEnding::ShowAdvert(AdPlacement::InterstitialAdsForSettlement);
    co_await LevelEnding::ShowWin(std::move(rewards));
}

bool AmusementParkManager::OpenPauseWindow() {
    if (!IsRunning() || Guides().IsInGuide()) return false;
    // Pausing comes before the window is opened, as opening takes time in which the level would
    // run on.
    ChangeStatus(LevelStatus::Paused);
    ShowPauseWindow().Detach();
    return true;
}
Task<> AmusementParkManager::ShowPauseWindow() {
    auto window = co_await TryOpen<AmusementParkPauseWindow>();
    // Without a window there is nothing to resume from, so the level goes on at once.
    if (!window) ChangeStatus(LevelStatus::Running);
}

}  // namespace Game
