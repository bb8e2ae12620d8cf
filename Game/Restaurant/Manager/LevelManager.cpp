// The course of a level: its start, its clock, its pauses. How it ends stands in LevelManagerSettlement.cpp, what it
// does for the kitchen in LevelManagerWorkTable.cpp.
#include "Game/Restaurant/Manager/LevelManager.h"

#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Stage/Scene.h"
#include "Game/Activity/AmusementPark/ChallengeMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumableMessages.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/Guide/GuideManager.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/ExpenseManager.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/Manager/TryOpen.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/GamePause/RestaurantPauseWindow.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/Restaurant/UI/LevelEntry/GameGoalWindow.h"
#include "Game/Restaurant/UI/Pet/PetSkillMessages.h"

namespace Game {

REGISTER_CLASS(LevelManager);

namespace {

constexpr float AutoServeInterval = 0.2f;
constexpr int PetGuide = 21;  // the tutorial's number for levels with a pet

std::shared_ptr<LevelInfo> FindChosenLevel() {
    auto level = std::dynamic_pointer_cast<LevelInfo>(PersistentObjectLocator::Find("LevelInfo"));
    return level ? level : std::make_shared<LevelInfo>();
}

}  // namespace

void LevelManager::OnCreate() {
    _instance = this;
    _levelInfo = FindChosenLevel();
    LevelStatistics = std::make_shared<Game::LevelStatistics>();
}

void LevelManager::OnDestroy() {
    if (_instance == this) _instance = nullptr;
    LevelStatistics->UnregisterMessages();
    RestoreMusic();  // a scene change may cut the fanfare of a win short
}

Task<> LevelManager::Initialize() {
    TouchHold hold;
    _levelInfo = FindChosenLevel();
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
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
    InitWorkTable();
    co_await customers;
    CheckUseEnergy();  // only now: what can't be built costs nothing
    hold.Release();

    CheckDialogue();
    Messages().DispatchMessage(MessageKey::LevelManager_LevelStart);
    if (Rules().CountsForLevelTasks)
        Messages().DispatchMessage(MessageKey::DailyTaskWindow_CheckTask, DailyTaskType::ETT_PlayLevel, 1,
                                   SetValueMethod::Add);
}

void LevelManager::RegisterMessage() {
    Messages().RegisterMessage(MessageKey::Application_Pause, this, &LevelManager::OnApplicationPause);
    Messages().RegisterMessage(MessageKey::ConsumablesData_OneMoreTime, this, &LevelManager::RelieveLimit);
    Messages().RegisterMessage(MessageKey::LevelManager_CustomerOverWin, this, &LevelManager::StartShowGameWin);
    Messages().RegisterMessage(MessageKey::LevelManager_TimeOverWin, this, &LevelManager::StartShowGameWin);
    Messages().RegisterMessage(MessageKey::PetSkill_CookingDevicesSpeedUp, this,
                               &LevelManager::CheckCookingDevicesSpeedUp);
}

void LevelManager::CheckUseEnergy() {
    auto& energy = EnergyManager::Instance();
    if (energy.CheckCostEnergy() && !IsFreeByPet()) energy.EnterRestaurant();
}

bool LevelManager::IsFreeByPet() const {
    if (_levelInfo->Diff() <= 0 || _levelInfo->PetId <= 0) return false;
    for (const PetSkillEntry* skill : Config<PetConfig>().QueryActivePassiveSkillByPetId(_levelInfo->PetId, false))
        if (skill->Effect == PetSkillType::RestoreEnergyWhenPlayAtDifficult && !skill->EffectParams.empty())
            return skill->EffectParams[0] >= static_cast<float>(Random::Shared().Range(0, 100));
    return false;
}

void LevelManager::CheckDialogue() {
    Handle<DialogueManager> stories = DialogueManager::Instance();
    Callback start = [level = Handle<LevelManager>(this)] {
        if (level) level->StartGame().Detach();
    };
    if (stories && stories->CheckDialogueTrigger(TriggerDialogueType::EnterGameScene, {}, start))
        TrySetActive(TargetHud, false);
    else
        start();
}

Task<> LevelManager::StartGame() {
    try {
        co_await GameStart();
        co_return;
    } catch (...) {
        LogError("starting the level", std::current_exception());
    }
    EnergyManager::Instance().ExitRestaurant(false);
    GoToTown().Detach();
}

// The way there is closed while the loading screen still stands.
Task<> LevelManager::GoToTown() {
    co_await While([] { return Scene::FindLoaded(SharedConsts::SceneNameLoading) != nullptr; });
    Messages().DispatchMessage(MessageKey::SceneController_JumpScene, std::string(SharedConsts::SceneNameMainTown));
}

Task<> LevelManager::GameStart() {
    Log::Info(Format("The level {0} starts", _levelInfo->LevelId()));
    Messages().DispatchMessage(MessageKey::LevelManager_GameStart, LevelStatistics, _levelInfo);
    TrySetActive(TargetHud, true);
    SpecialOperation();
    co_await CheckSpecificMissions();
    {
        TouchHold hold;
        co_await ShowGameGoal();
        co_await ShowUpgradeAnimation();
        TargetHud->CheckPrePetEffect();
        co_await Seconds(0.2);
        ChangeStatus(LevelStatus::Running);
    }
    CheckGuide();
    co_await Seconds(0.2);
    StartContainers();
    co_await While([] { return GuideManager::Instance().IsInGuide(); });
    CustomerManager->StartCreateCustomer();
}

Task<> LevelManager::CheckSpecificMissions() {
    if (!_levelInfo->LevelEntry() || _levelInfo->LevelEntry()->SpecialCusWeight.empty()) co_return;
    auto card = co_await TryOpen<SpecificMissionsLoadingWindow>();
    if (card) co_await While([card] { return card && card->IsShowing(); });
}

// The window may have failed to open, or go before its icons fly: the level begins all the same.
Task<> LevelManager::ShowGameGoal() {
    if (!Rules().ShowsGoal) co_return;
    auto goal = co_await TryOpen<GameGoalWindow>();
    if (!goal) co_return;
    bool hasPet = goal->HasPet();
    co_await Until([goal] { return !goal || goal->StartFlyPet || !goal->IsShowing(); });
    if (hasPet) co_await Milliseconds(600);
}

void LevelManager::CheckGuide() {
    Log::Debug("The tutorial is asked for this level");
    auto& guides = GuideManager::Instance();
    guides.CheckGuideTrigger(TriggerGuideType::EnterGameScene);
    guides.CheckGuideTrigger(TriggerGuideType::EnterGameScene, static_cast<int>(LevelGoal()));
    if (int limit = _levelInfo->FirstLimitType(); limit > 0)
        guides.CheckGuideTrigger(TriggerGuideType::EnterGameScene, limit);
    if (_levelInfo->PetId > 0 && _levelInfo->PetId != PetEntry::FirstPetId)
        guides.CheckGuideTrigger(TriggerGuideType::EnterGameScene, PetGuide);
    for (EffectType booster : _levelInfo->LevelBuffs.GetEnableEffects()) {
        if (guides.IsInGuide()) return;
        guides.CheckGuideTrigger(TriggerGuideType::CustomCondition,
                                 std::vector<std::string>{"FirstUseTool", EnumName(booster)});
    }
}

void LevelManager::OnUpdate() {
    if (IsRunning()) OnUpdateRunning();
}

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
    _autoServerSpawn = 0;
    Messages().DispatchMessage(MessageKey::LevelManager_CheckAutoServe);
}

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
            if (_status == LevelStatus::Finish && !force) return false;
            _status = status;
            Messages().DispatchMessage(MessageKey::LevelManager_GameRunning);
            return true;
        case LevelStatus::WaitFinish:
            if (!IsRunning()) return false;
            _status = status;
            return true;
        case LevelStatus::Finish:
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

bool LevelManager::OpenPauseWindow() {
    if (!IsRunning() || GuideManager::Instance().IsInGuide()) return false;
    ChangeStatus(LevelStatus::Paused);
    ShowPauseWindow().Detach();
    return true;
}

Task<> LevelManager::ShowPauseWindow() {
    auto window = co_await TryOpen<RestaurantPauseWindow>();
    if (!window) ChangeStatus(LevelStatus::Running);  // nothing else would let the level go on
}

const LevelRules& LevelManager::Rules() const {
    return _levelInfo->Rules();
}
Game::LevelType LevelManager::LevelType() const {
    return _levelInfo->LevelType;
}
bool LevelManager::IsTownLevelType() const {
    return _levelInfo->IsTownLevelType();
}
bool LevelManager::IsAmusementParkLevel() const {
    return _levelInfo->IsAmusementParkLevel();
}
bool LevelManager::IsWaveChallenge() const {
    return LevelType() == Game::LevelType::DeliveryChallenge || LevelType() == Game::LevelType::HungerChallenge;
}
bool LevelManager::IsDuel() const {
    return LevelType() == Game::LevelType::RestaurantPK;
}
Game::LevelGoal LevelManager::LevelGoal() const {
    return _levelInfo->LevelGoal();
}
std::vector<int> LevelManager::LevelGoalValue() const {
    return _levelInfo->LevelGoalValue();
}
int LevelManager::LevelGoalReached() const {
    return LevelStatistics->GetGameCurGoalValue(LevelGoal());
}
SideGoal LevelManager::SideGoalType() const {
    return _levelInfo->SideGoalType();
}

int LevelManager::LimitTimer() const {
    return _levelInfo->LimitTimer();
}
float LevelManager::RemainingTime() const {
    return static_cast<float>(LimitTimer()) - IntervalTime() + LevelStatistics->ExtraLimitTimer;
}
int LevelManager::CustomerNum() const {
    return _levelInfo->CustomerNum;
}
int LevelManager::RemainingCustomerCount() const {
    return CustomerNum() + LevelStatistics->ExtraCustomer - LevelStatistics->LeftCustomerCount;
}
int LevelManager::UnCostCustomerCount() const {
    return CustomerNum() + LevelStatistics->ExtraCustomer - LevelStatistics->KillCustomerCount;
}
bool LevelManager::CanCreateCustomer() const {
    return CustomerNum() + LevelStatistics->ExtraCustomer - LevelStatistics->CurCreateCustomerCount > 0;
}

int LevelManager::CurComboLv() const {
    return TargetHud && TargetHud->ComboBrand ? TargetHud->ComboBrand->CurComboLv : 0;
}
bool LevelManager::NearestSeat() const {
    return _levelInfo->NearestSeat();
}
float LevelManager::WalkSpeed() const {
    return std::max(1.0f, _levelInfo->WalkSpeed());
}
float LevelManager::ThiefAppears() const {
    return _levelInfo->ThiefAppears();
}
float LevelManager::ThiefSteals() const {
    return _levelInfo->ThiefSteals();
}
float LevelManager::ThiefProbability() const {
    return _levelInfo->ThiefProbability();
}
bool LevelManager::HaveLimit() const {
    return _levelInfo->HaveLimit();
}
int LevelManager::LimitCount() const {
    return _levelInfo->GetLimitCount();
}
bool LevelManager::NoAwayVisitors() const {
    return _levelInfo->NoAwayVisitors();
}
bool LevelManager::NoTrash() const {
    return _levelInfo->NoTrash();
}
bool LevelManager::NoBurn() const {
    return _levelInfo->NoBurn();
}

}  // namespace Game
