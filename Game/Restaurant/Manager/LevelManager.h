// The level that is being played: its clock, its pauses, and how it ends. There is one while a restaurant is on the
// screen; the whole restaurant asks it:
//
//     if (Level()->IsRunning()) ...
//
// What its kind does in its own way are its rules (Model/LevelRules.h). What it begins with stands in LevelOpening,
// what it pays in LevelRewards, its work table in LevelKitchen, and what it has counted in its statistics.
//
// Wave challenges and duels are levels of their own kind. What the kitchen and the customers want to know of them they
// ask here too, and a normal level answers that there is nothing.
#pragma once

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
class LevelKitchen;
class ProductContainer;
class ProductManager;
enum class BuffType : int;
enum class EffectType : int;
enum class LevelGoal : int;
enum class LevelType : int;
struct LevelInfo;
struct LevelRules;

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
    Game::LevelGoal LevelGoal() const;
    int LevelGoalReached() const;
    float GetCurLevelGoal() const;
    int CurComboLv() const;

    float IntervalTime() const { return LevelStatistics->IntervalTime; }
    float TotalIntervalTime() const { return IntervalTime() + LevelStatistics->TotalCostFreezingTime; }
    float RemainingTime() const;
    int CustomerNum() const;
    int RemainingCustomerCount() const;
    bool CanCreateCustomer() const;

    float WalkSpeed() const;
    float DeviceSpeedRate() const { return LevelStatistics->DeviceSpeedRate; }
    bool CheckCombo() const { return true; }
    bool CheckReservePetSkill(PetSkillType type) const { return LevelStatistics->CheckReservePetSkill(type); }
    bool CheckReservePetSkill(PetSkillType type, std::vector<float>& values) {
        return LevelStatistics->CheckReservePetSkill(type, values);
    }

    // Its kitchen answers these.
    LevelKitchen& Kitchen() const { return *_kitchen; }
    bool CheckEntityActivity(int linkId) const;
    int GetEntityLevel(int linkId) const;
    bool CheckTimeScale(float& timeScale);
    void ThrowProduct(Handle<ProductContainer> container);

    static BuffType GetBuffTypeByEffectType(EffectType type);
    void DisableSeat(int index);
    void ForceChangePetLeftEnergy(int value);
    void EndWith(LevelResult result) { _wantedResult = result; }  // in the next frame, whatever was reached

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnUpdate() override;
    void OnApplicationPause(bool paused) override;

    virtual Task<> GameStart();    // the story of the start, up to the first customer
    virtual void CheckDialogue();  // a story may come before it
    virtual void CheckGuide();
    virtual void RegisterMessage();
    virtual void OnUpdateRunning();     // one frame of a running level
    virtual LevelResult CheckResult();  // announces the end when there is a result
    virtual void Settlement(LevelResult result);
    virtual Task<> ShowGameWin();
    void StartShowGameWin() { ShowGameWin().Detach(); }

    std::shared_ptr<Game::LevelInfo> _levelInfo;

private:
    Task<> StartGame();
    void WelcomeNewPlayer();
    Task<> ShowPauseWindow();
    void Lose(LevelResult result);

    static inline Handle<LevelManager> _instance;
    std::shared_ptr<LevelKitchen> _kitchen;
    LevelStatus _status = LevelStatus::PreStart;
    LevelResult _result = LevelResult::Unknown, _wantedResult = LevelResult::Normal;
    float _autoServerSpawn = 0;

    CLASS(LevelManager, Component)
};

// Absent while no level is on the screen.
inline Handle<LevelManager> Level() {
    return LevelManager::Instance();
}

}  // namespace Game
