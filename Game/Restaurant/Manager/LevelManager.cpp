/*
 * Runs a level from its setup to its end. Initialize prepares the managers and the work table,
 * then a story or the level itself calls StartGame, and GameStart leads through the opening until
 * the status is Running. From then on each frame adds to the time and asks CheckResult; a result
 * goes to Settlement, which finishes a win or pauses a loss. ChangeStatus guards the transitions,
 * and a win reaches its windows through a message. LevelStatistics holds the counts that the goals
 * and limits are judged by, while the kitchen takes the questions about devices.
 */
#include "Game/Restaurant/Manager/LevelManager.h"

#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Platform/Desktop.h"
#include "Game/Activity/AmusementPark/ChallengeWaveMessages.h"
#include "Game/Activity/AmusementPark/Model/BuffType.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/LevelPauseMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/AutoServedOrderMessages.h"
#include "Game/Restaurant/LevelEndMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/ExpenseManager.h"
#include "Game/Restaurant/Manager/LevelEnding.h"
#include "Game/Restaurant/Manager/LevelKitchen.h"
#include "Game/Restaurant/Manager/LevelOpening.h"
#include "Game/Restaurant/Manager/LevelRewards.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/Manager/TryOpen.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"
#include "Game/Restaurant/SettlementMessages.h"
#include "Game/Restaurant/UI/GamePause/RestaurantPauseWindow.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/Restaurant/UI/Pet/PetSkillMessages.h"

namespace Game {

REGISTER_CLASS(LevelManager);

namespace {

// In seconds. Looking for orders to serve automatically in every frame isn't needed.
constexpr float AutoServeInterval = 0.2f;

// The chosen level is kept outside this scene. When there is none, or it is of another type, an
// empty one takes its place, so _levelInfo is never null after OnCreate.
std::shared_ptr<LevelInfo> FindChosenLevel() {
    auto level = std::dynamic_pointer_cast<LevelInfo>(PersistentObjectLocator::Find("LevelInfo"));
    return level ? level : std::make_shared<LevelInfo>();
}

}  // namespace

void LevelManager::OnCreate() {
    _instance = this;
    _levelInfo = FindChosenLevel();
    LevelStatistics = std::make_shared<Game::LevelStatistics>();
    _kitchen = std::make_shared<LevelKitchen>(*this);
}

void LevelManager::OnDestroy() {
    // Another manager may have registered itself already; its entry must stay.
    if (_instance == this) _instance = nullptr;
    LevelStatistics->UnregisterMessages();
    // The kitchen keeps a plain reference to this level, and messages must not reach it once the
    // level is gone.
    _kitchen->UnregisterMessages();
    LevelEnding::RestoreMusic();  // a scene change may cut the fanfare of a win short
}

Task<> LevelManager::Initialize() {
    // Keeps touches out while the level is half built. It is let go before the story or the
    // opening starts, since those may need them.
    TouchHold hold;
    _levelInfo = FindChosenLevel();
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    // The bests from before this try, read before a win can book new ones.
    HistoryLevelScore = progress->GetLevelScore(_levelInfo->LevelId());
    HistoryLevelGoal = progress->GetLevelGoal(_levelInfo->LevelId());
    HistoryLevelMaxCombo = progress->GetLevelCombo(_levelInfo->LevelId());

    Task<> customers = CustomerManager->Initialize();
    LevelStatistics->Initialize();
    ProductManager->Initialize();
    TargetHud->Initialize();
    ExpenseManager->Initialize();
    if (InsufficientTimeTips) InsufficientTimeTips->Initialize();
    RegisterMessage();
    _kitchen->InitWorkTable();
    // The table is set up before this wait, but nothing is paid or announced until the customers
    // are ready too.
    co_await customers;
    LevelOpening::PayHeart(*_levelInfo);  // only now: what can't be built costs nothing
    hold.Release();

    CheckDialogue();
    Messages().DispatchMessage(MessageKey::LevelManager_LevelStart);
    if (Rules().CountsForLevelTasks) Did(Deed::StartedLevel);
}

void LevelManager::RegisterMessage() {
    Messages().RegisterMessage(MessageKey::Application_Pause, this, &LevelManager::OnApplicationPause);
    // Another window has the keyboard. On a phone it is only something small for a moment, and a duel's other cook goes
    // on.
    Messages().RegisterMessage(MessageKey::Application_Focus, LifeId(*this), [this](bool focused) {
        // A tutorial or a level that isn't running is turned away in OpenPauseWindow itself, so it
        // needs no check here.
        if (!focused && IsOnDesktop() && LevelType() != Game::LevelType::RestaurantPK) OpenPauseWindow();
    });
    // Both kinds of win end in the same handler. Settlement sends these messages only after the
    // status has changed to Finish.
    Messages().RegisterMessage(MessageKey::LevelManager_CustomerOverWin, this, &LevelManager::StartShowGameWin);
    Messages().RegisterMessage(MessageKey::LevelManager_TimeOverWin, this, &LevelManager::StartShowGameWin);
    _kitchen->RegisterMessages();
}

void LevelManager::CheckDialogue() {
    Handle<DialogueManager> stories = DialogueManager::Instance();
    // Holds a handle instead of this, because the story may end after the level has been
    // destroyed.
    Callback start = [level = Handle<LevelManager>(this)] {
        if (level) level->StartGame().Detach();
    };
    // If a story plays, it is given the start to call when it is done, and the goal display stays
    // hidden until GameStart shows it. Otherwise the level starts at once. So start has one caller
    // in either case.
    if (stories && stories->CheckDialogueTrigger<TriggerDialogueType::EnterGameScene>({}, start))
        TrySetActive(TargetHud, false);
    else
        start();
}

// A failure anywhere in the opening would leave the player in a level that never runs. It is
// logged, the restaurant is left without a win and the way leads back to the town.
Task<> LevelManager::StartGame() {
    try {
        co_await GameStart();
        co_return;
    } catch (...) {
        LogError("starting the level", std::current_exception());
    }
    EnergyManager::Instance().ExitRestaurant(false);
    LevelEnding::GoToTown().Detach();
}

// The order matters: the mission card, the goal and the upgrades are shown while the status still
// keeps OnUpdate idle. Containers start before the tutorial ends, so that it has a working
// kitchen; customers come only after it.
Task<> LevelManager::GameStart() {
    Log::Info(Format("The level {0} starts", _levelInfo->LevelId()));
    Messages().DispatchMessage(MessageKey::LevelManager_GameStart, LevelStatistics, _levelInfo);
    TrySetActive(TargetHud, true);
    WelcomeNewPlayer();
    co_await LevelOpening::ShowMissionCard(*_levelInfo);
    {
        TouchHold hold;
        co_await LevelOpening::ShowGoal(*_levelInfo);
    }
    co_await _kitchen->ShowUpgradeAnimation();
    TargetHud->CheckPrePetEffect();
    co_await Seconds(0.2);
    // From the next update on, time is added and results are checked. The pause window can be
    // opened from here on too, but not during a tutorial.
    ChangeStatus(LevelStatus::Running);
    CheckGuide();
    co_await Seconds(0.2);
    _kitchen->StartContainers();
    co_await While([] { return Guides().IsInGuide(); });
    CustomerManager->StartCreateCustomer();
}

void LevelManager::WelcomeNewPlayer() {
    // Only the very first level of the town passes: an event's level may also be the first of its
    // kind, but doesn't follow the town.
    if (!Rules().FollowsTown || Config<LevelConfig>().GetTotalLvById(_levelInfo->LevelId()) != 1) return;
    _kitchen->RecordUnlockUpgradableEntry();
    Did(Deed::OpenedFirstRestaurant);
}

void LevelManager::CheckGuide() {
    Log::Debug("The tutorial is asked for this level");
    LevelOpening::OfferLessons(*_levelInfo);
}

void LevelManager::OnUpdate() {
    if (IsRunning()) OnUpdateRunning();
}

// A result changes the status, which stops these updates from the next frame on. The displays are
// still brought up to date in this one, so they show the final state.
void LevelManager::OnUpdateRunning() {
    float seconds = static_cast<float>(Clock::DeltaTime());
    LevelStatistics->AddIntervalTime(seconds);
    if (LevelResult result = CheckResult(); result != LevelResult::Normal) {
        _result = result;
        Settlement(result);
    }
    if (TargetHud) TargetHud->OnUpdateHud();
    if (ExpenseManager) ExpenseManager->OnUpdateExpenses();

    if (!LevelStatistics->IsAutoServer()) return;
    _autoServerSpawn += seconds;
    if (_autoServerSpawn < AutoServeInterval) return;
    // Starts again from 0 and drops what was over: with frames of 0.03 seconds the message goes
    // out after seven, at 0.21, and the extra 0.01 isn't carried on.
    _autoServerSpawn = 0;
    Messages().DispatchMessage(MessageKey::LevelManager_CheckAutoServe);
}

// Returns false and sends nothing when a transition is refused, so callers can hang their own
// steps on the answer. Paused and WaitFinish are reached only from Running. The status is set
// before its message goes out, so listeners already see the new one.
bool LevelManager::ChangeStatus(LevelStatus status, bool force) {
    Log::Debug("Change Level Status " + EnumName(status) + ", oldStatus " + EnumName(_status));
    switch (status) {
        case LevelStatus::PreStart: return true;  // nothing leads back there
        case LevelStatus::Paused:
            if (!IsRunning()) return false;
            _status = status;
            Messages().DispatchMessage(MessageKey::LevelManager_GamePause);
            return true;
        case LevelStatus::Running:
            // A finished level stays finished unless the caller insists with force.
            if (_status == LevelStatus::Finish && !force) return false;
            _status = status;
            Messages().DispatchMessage(MessageKey::LevelManager_GameRunning);
            return true;
        case LevelStatus::WaitFinish:
            if (!IsRunning()) return false;
            _status = status;
            return true;
        case LevelStatus::Finish:
            // Reached from Running, Paused or WaitFinish. A second call is refused, which keeps
            // the message, and the win that depends on the answer, from coming twice.
            if (_status == LevelStatus::PreStart || _status == LevelStatus::Finish) return false;
            _status = status;
            Messages().DispatchMessage(MessageKey::Challenge_WaveFinish);
            return true;
    }
    return false;
}

void LevelManager::OnApplicationPause(bool paused) {
    if (paused) OpenPauseWindow();
}

// Pauses first and opens the window afterwards, so the level stands still while the window loads.
// A second call meanwhile finds the level no longer running and returns false, so only one window
// is opened.
bool LevelManager::OpenPauseWindow() {
    if (!IsRunning() || Guides().IsInGuide()) return false;
    ChangeStatus(LevelStatus::Paused);
    ShowPauseWindow().Detach();
    return true;
}

Task<> LevelManager::ShowPauseWindow() {
    auto window = co_await TryOpen<RestaurantPauseWindow>();
    if (!window) ChangeStatus(LevelStatus::Running);  // nothing else would let the level go on
}

// The limits come first. Whatever hears of the end may still pay, so the goal is judged last.
LevelResult LevelManager::CheckResult() {
    // Without a row there are no goals or limits to judge by.
    if (!IsRunning() || !_levelInfo->LevelEntry()) return LevelResult::Normal;
    // Announces the end and passes the result through. Further down it is called with Normal just
    // for the announcement, because the real result is known only after the goal has been judged.
    auto end = [](LevelResult result) {
        Messages().DispatchMessage(MessageKey::LevelManager_StartSettlement);
        return result;
    };
    // Taken and cleared in one step, so a result asked for from outside counts once. It goes
    // before the limits and the goal.
    if (LevelResult wanted = std::exchange(_wantedResult, LevelResult::Normal); wanted != LevelResult::Normal)
        return end(wanted);
    // One case is enough for these three limits, and they end the level even if its goal has been
    // reached.
    if (_levelInfo->NoAwayVisitors() && LevelStatistics->CurLostCustomerCount > 0)
        return end(LevelResult::LostCustomer);
    if (_levelInfo->NoTrash() && LevelStatistics->ThrowCount > 0) return end(LevelResult::ThrowAway);
    if (_levelInfo->NoBurn() && LevelStatistics->BurntCount > 0) return end(LevelResult::Burned);
    // Here lasting until the time is up is the goal itself, so its end is a win and no count is
    // looked at.
    if (LevelGoal() == Game::LevelGoal::GoalTime)
        return RemainingTime() > 0 ? LevelResult::Normal : end(LevelResult::TimeOverWin);
    // No time limit: the level lasts until the customers are through. With 20 planned, 2 extra and
    // 21 gone, one remains and the level goes on; when that one leaves, it ends.
    if (_levelInfo->LimitTimer() < 1) {
        if (RemainingCustomerCount() > 0) return LevelResult::Normal;
        end(LevelResult::Normal);
        Messages().DispatchMessage(MessageKey::LevelManager_UnCostCustomerExpire);
        return IsCompleteGoal() ? LevelResult::CustomerOverWin : LevelResult::CustomerOverFail;
    }
    if (RemainingTime() > 0) return LevelResult::Normal;
    end(LevelResult::Normal);
    Messages().DispatchMessage(MessageKey::LevelManager_LimitTimerExpire);
    return IsCompleteGoal() ? LevelResult::TimeOverWin : LevelResult::TimeOverFail;
}

void LevelManager::Settlement(LevelResult result) {
    // Who has lost may still go on: then the kitchen is to be heard again.
    if (result == LevelResult::TimeOverWin || result == LevelResult::CustomerOverWin) LevelEnding::FadeOutSounds();
    switch (result) {
        case LevelResult::TimeOverWin:
            // The message starts the display of the win, so it is sent only if this call has
            // really finished the level.
            if (ChangeStatus(LevelStatus::Finish))
                Messages().DispatchMessage(MessageKey::LevelManager_TimeOverWin);
            else
                Log::Error("The level is won, but can't end while it is " + EnumName(_status));
            break;
        case LevelResult::CustomerOverWin:
            if (ChangeStatus(LevelStatus::Finish)) Messages().DispatchMessage(MessageKey::LevelManager_CustomerOverWin);
            break;
        case LevelResult::TimeOverFail:
        case LevelResult::CustomerOverFail:
        case LevelResult::ThrowAway:
        case LevelResult::Burned:
        case LevelResult::LostCustomer: Lose(result); break;
        default: break;
    }
    Log::Info("result is " + EnumName(result));
}

// Pauses and doesn't finish, because ChangeStatus lets a paused level run again without force.
void LevelManager::Lose(LevelResult result) {
    ChangeStatus(LevelStatus::Paused);
    // The pet gives more time, and its display lets the level go on.
    if (result == LevelResult::TimeOverFail && CheckReservePetSkill(PetSkillType::AddLimitTime))
        return Messages().DispatchMessage(MessageKey::PetSkill_AddLimitTime);
    // The offer travels along as a callback, so the receiver decides when it opens, for instance
    // after its own display.
    Messages().DispatchMessage(MessageKey::LevelManager_GameSettlementFail, result,
                               [] { LevelEnding::OfferToContinue().Detach(); });
    Messages().DispatchMessage(MessageKey::LevelManager_GameFailTriggered, LevelStatistics, _levelInfo);
    Did(Deed::LostLevel);
}

// Everything is booked in the frame of the win; what comes after the wait is only to be looked at.
Task<> LevelManager::ShowGameWin() {
    EnergyManager::Instance().ExitRestaurant(false);
    Profile<RestaurantProfile>()->SetGameResult(true);
    // What was earned is worked out first and granted below; the windows at the end get the
    // granted rewards. The score is copied into the statistics before LevelComplete, whose
    // listeners receive them.
    const std::vector<Reward> earned = SettleWin(*this);
    Profile<PlayerBehaviorProfile>()->CollectCustomerHeart(LevelStatistics->HeartCount);
    Did(Deed::WonLevel);
    Granted rewards = GrantRewards(earned);
    _levelInfo->GameResult = GameResult::Win;
    LevelStatistics->LevelScore = LevelScore;
    Messages().DispatchMessage(MessageKey::LevelManager_LevelComplete, LevelStatistics, _levelInfo);
    if (Rules().CountsForLevelTasks) Did(Deed::ClearedLevel);
    StoreAtFrameEnd();

    // Waits for payments still on their way. The handle is copied into the check, and the wait
    // also ends if the manager disappears.
    co_await While([payments = ExpenseManager] { return payments && payments->IsClearingExpense; });
    LevelEnding::PlayVictory();
    co_await LevelEnding::ShowAdvert(AdPlacement::InterstitialAdsForSettlement);
    co_await LevelEnding::ShowWin(std::move(rewards));
}

const LevelRules& LevelManager::Rules() const {
    return _levelInfo->Rules();
}
Game::LevelType LevelManager::LevelType() const {
    return _levelInfo->LevelType;
}
Game::LevelGoal LevelManager::LevelGoal() const {
    return _levelInfo->LevelGoal();
}
int LevelManager::LevelGoalReached() const {
    return LevelStatistics->GetGameCurGoalValue(LevelGoal());
}
float LevelManager::GetCurLevelGoal() const {
    const Game::LevelStatistics& reached = *LevelStatistics;
    switch (LevelGoal()) {
        case Game::LevelGoal::Gold: return reached.CurGolds;
        case Game::LevelGoal::Like: return static_cast<float>(reached.CurLikeCount);
        case Game::LevelGoal::Dish: return static_cast<float>(reached.CurDishCount);
        case Game::LevelGoal::Heart: return static_cast<float>(reached.HeartCount);
        case Game::LevelGoal::Tips: return static_cast<float>(reached.TipGolds());
        case Game::LevelGoal::Combo: return static_cast<float>(reached.CurComboGolds);
        // Goals without a count, such as GoalTime, give 0.
        default: return 0;
    }
}

// Sets LevelScore to the number of the last goal that is reached; goals of 0 or less are skipped.
// With {100, 200, 300} and 250 reached, the score is 2. The clamp keeps it within the row's goals,
// so a level without any gets 0 and isn't complete.
bool LevelManager::IsCompleteGoal() {
    float reached = GetCurLevelGoal();
    std::vector<int> goals = _levelInfo->LevelGoalValue();
    int all = static_cast<int>(goals.size());
    for (int i = 0; i < all; ++i)
        if (goals[i] > 0 && reached >= static_cast<float>(goals[i])) LevelScore = i + 1;
    LevelScore = std::clamp(LevelScore, 0, all);
    if (LevelScore < 1) return false;
    Log::Info(Format("HistoryLevelScore is {0},LevelScore is {1}", HistoryLevelScore, LevelScore));
    return true;
}

int LevelManager::CurComboLv() const {
    return TargetHud && TargetHud->ComboBrand ? TargetHud->ComboBrand->CurComboLv : 0;
}

float LevelManager::RemainingTime() const {
    return static_cast<float>(_levelInfo->LimitTimer()) - IntervalTime() + LevelStatistics->ExtraLimitTimer;
}
int LevelManager::CustomerNum() const {
    return _levelInfo->CustomerNum;
}
// Counts by who has left, while CanCreateCustomer counts by who has come. With 12 in all, 12
// created and 9 gone, nobody new may come, yet 3 remain and the level goes on.
int LevelManager::RemainingCustomerCount() const {
    return _levelInfo->CustomerNum + LevelStatistics->ExtraCustomer - LevelStatistics->LeftCustomerCount;
}
bool LevelManager::CanCreateCustomer() const {
    return _levelInfo->CustomerNum + LevelStatistics->ExtraCustomer > LevelStatistics->CurCreateCustomerCount;
}

float LevelManager::WalkSpeed() const {
    // Never below 1, so a row with 0 or a negative speed can't leave customers standing.
    return std::max(1.0f, _levelInfo->WalkSpeed());
}

bool LevelManager::CheckEntityActivity(int linkId) const {
    return _kitchen->CheckEntityActivity(linkId);
}
int LevelManager::GetEntityLevel(int linkId) const {
    return _kitchen->GetEntityLevel(linkId);
}
bool LevelManager::CheckTimeScale(float& timeScale) {
    return _kitchen->CheckTimeScale(timeScale);
}
void LevelManager::ThrowProduct(Handle<ProductContainer> container) {
    _kitchen->ThrowProduct(std::move(container));
}
bool LevelManager::CheckBaseDevicesSpeedUp(float& percentage) {
    return LevelStatistics->CheckBaseDevicesSpeedUp(percentage);
}

// Matches the two enums by the names of their values, so a value renamed in only one of them turns
// into None here without an error.
BuffType LevelManager::GetBuffTypeByEffectType(EffectType type) {
    return EnumValue<BuffType>(EnumName(type)).value_or(BuffType::None);
}
void LevelManager::DisableSeat(int index) {
    CustomerManager->DisableSeat(index);
}
void LevelManager::ForceChangePetLeftEnergy(int value) {
    TargetHud->ForceChangePetLeftEnergy(value);
}

}  // namespace Game
