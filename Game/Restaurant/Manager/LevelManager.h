// The level that is being played: it prepares the kitchen, tells the story of the start, runs the clock, finds out how
// it ends and settles it. There is one while a restaurant is on the screen; the whole restaurant asks it:
//
//     if (Level()->IsRunning()) ...
//
// What its kind does in its own way are its rules (Model/LevelRules.h).
//
// Wave challenges and duels are levels of their own kind. What the kitchen and the customers want to know of them they
// ask here too, and a normal level answers that there is nothing.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "Engine/Stage/Component.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Manager/LevelStatus.h"

namespace Game {

class CustomerManager;
class ExpenseManager;
class GameTargetHud;
class InsufficientTimeTips;
class NoBurntPan;
class ProductContainer;
class ProductManager;
class UpgradableEntity;
class UpgradeAnimationEntity;
enum class BuffType : int;
enum class EffectType : int;
enum class LevelGoal : int;
enum class LevelType : int;
enum class SideGoal : int;
struct LevelInfo;
struct LevelRules;
struct Reward;

class LevelManager : public Component {
public:
    static Handle<LevelManager> Instance() { return _instance; }  // absent while no level is on the screen

    // The scene builder sets these before it calls Initialize.
    Handle<Game::CustomerManager> CustomerManager;
    Handle<Game::ExpenseManager> ExpenseManager;
    Handle<Game::ProductManager> ProductManager;
    Handle<GameTargetHud> TargetHud;
    Handle<Game::InsufficientTimeTips> InsufficientTimeTips;  // normal levels only
    Handle<SceneObject> WorkTable;                            // all of the kitchen lies below it
    Handle<SceneObject> RestaurantGO;
    int RestaurantId = 0;

    std::shared_ptr<Game::LevelStatistics> LevelStatistics;
    std::vector<Handle<UpgradableEntity>> LockedItems;         // new in this level
    std::vector<Handle<UpgradeAnimationEntity>> UpgradeItems;  // upgrades that are still to be shown

    int CoinRewardCount = 0, CoinRewardCountToShow = 0;
    int HistoryLevelScore = 0, HistoryLevelGoal = 0, HistoryLevelMaxCombo = 0;
    int LevelScore = 0;  // stars of this play

    // What a kind of level may change.
    virtual Task<> Initialize();
    virtual bool OpenPauseWindow();
    virtual bool ChangeStatus(LevelStatus status, bool force = false);  // false: refused
    virtual bool IsCompleteGoal();
    virtual bool CheckBaseDevicesSpeedUp(float& percentage);
    virtual bool IsCanTriggerCloseCall() { return false; }
    virtual float GetCloseCallMoodRate() { return 0; }
    virtual bool CheckIgnoreServerWrongDish(int /*dishId*/) { return false; }
    virtual float GetDishPriceMultiplier() { return 1; }
    virtual bool CheckShowMenuSkill() { return false; }

    const std::shared_ptr<Game::LevelInfo>& LevelInfo() const { return _levelInfo; }
    LevelStatus Status() const { return _status; }
    LevelResult Result() const { return _result; }
    bool IsRunning() const { return _status == LevelStatus::Running; }

    const LevelRules& Rules() const;
    Game::LevelType LevelType() const;
    bool IsTownLevelType() const;
    bool IsAmusementParkLevel() const;
    bool IsWaveChallenge() const;  // the two whose customers are all special
    bool IsDuel() const;
    Game::LevelGoal LevelGoal() const;
    std::vector<int> LevelGoalValue() const;  // for one, two and three stars
    int LevelGoalReached() const;
    float GetCurLevelGoal() const;
    SideGoal SideGoalType() const;

    float IntervalTime() const { return LevelStatistics->IntervalTime; }
    float TotalIntervalTime() const { return IntervalTime() + LevelStatistics->TotalCostFreezingTime; }
    int LimitTimer() const;  // seconds; below 1 the customers are counted instead
    float RemainingTime() const;
    int CustomerNum() const;
    int RemainingCustomerCount() const;
    int UnCostCustomerCount() const;
    bool CanCreateCustomer() const;

    int CurComboLv() const;
    bool NearestSeat() const;
    float WalkSpeed() const;
    float ThiefAppears() const;
    float ThiefSteals() const;
    float ThiefProbability() const;
    bool HaveLimit() const;
    int LimitCount() const;
    bool NoAwayVisitors() const;
    bool NoTrash() const;
    bool NoBurn() const;
    float DeviceSpeedRate() const { return LevelStatistics->DeviceSpeedRate; }
    bool CheckCombo() const { return true; }

    // The kitchen.
    bool CheckEntityActivity(int linkId) const;  // whether a device or ingredient is there in this level
    int GetEntityLevel(int linkId) const;
    bool CheckTimeScale(float& timeScale);  // of cooking looks; true: everything is done at once
    void ThrowProduct(Handle<ProductContainer> container);
    std::vector<Handle<ProductContainer>> GetAllFlashPotContainer() const;
    std::vector<Handle<ProductContainer>> GetAllBurntContainer() const;
    std::vector<Handle<NoBurntPan>> GetAllNoBurntPan() const;
    static BuffType GetBuffTypeByEffectType(EffectType type);

    bool CheckReservePetSkill(PetSkillType type) const { return LevelStatistics->CheckReservePetSkill(type); }
    bool CheckReservePetSkill(PetSkillType type, std::vector<float>& values) {
        return LevelStatistics->CheckReservePetSkill(type, values);
    }
    bool IsCanGetCoinReward() const;
    void DisableSeat(int index);
    void ForceChangePetLeftEnergy(int value);

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnUpdate() override;
    void OnApplicationPause(bool paused) override;

    virtual Task<> GameStart();    // the story of the start, up to the first customer
    virtual void CheckDialogue();  // a story may come before it
    virtual void CheckGuide();
    virtual bool CheckNeedEmptyContainer(int ingredientGroup, int ingredient) const;  // what a dish begins with
    virtual std::vector<Reward> GetLevelReward() const;                               // for the new stars of this play
    virtual Task<> ShowGameWin();
    virtual void RegisterMessage();
    virtual void OnUpdateRunning();  // one frame of a running level
    virtual void Settlement(LevelResult result);
    virtual LevelResult CheckResult();            // announces the end when there is a result
    std::vector<Reward> GetPassedLevelRewards();  // also pays the coins and saves the progress
    void UploadCustomerHeart();
    void SettlementAdditionalDataProcessing();
    void StartShowGameWin() { ShowGameWin().Detach(); }
    static Task<> ShowWinWindow(std::vector<Reward> rewards);
    static Task<> GoToTown();
    static void FadeOutSounds();
    static void PlayVictory();  // over softer music
    void InitWorkTable();
    Task<> ShowUpgradeAnimation();
    void StartContainers();

    std::shared_ptr<Game::LevelInfo> _levelInfo;

private:
    Task<> StartGame();
    void CheckUseEnergy();
    bool IsFreeByPet() const;
    Task<> CheckSpecificMissions();
    Task<> ShowGameGoal();
    Task<> ShowPauseWindow();

    static void RestoreMusic();
    static Task<> OfferToContinue();
    void CheckDailyTaskProgress();
    std::vector<Reward> GrantRewards(const std::vector<Reward>& rewards);  // what the player really got
    std::vector<Reward> GetNormalLevelRewards();
    void GetExtraLevelRewards();
    void AddPetCoins();
    void PayCoins(int coins);

    void SpecialOperation();
    void RecordUnlockUpgradableEntry();
    void RelieveLimit();
    void CheckCookingDevicesSpeedUp(Handle<SceneObject> source, float count, float percentage);
    static Task<> ShowNoThrowAwayEffect(Vec3 place);

    static inline Handle<LevelManager> _instance;
    LevelStatus _status = LevelStatus::PreStart;
    LevelResult _result = LevelResult::Unknown;
    float _autoServerSpawn = 0;

    CLASS(LevelManager, Component)
};

// Absent while no level is on the screen.
inline Handle<LevelManager> Level() {
    return LevelManager::Instance();
}

}  // namespace Game
