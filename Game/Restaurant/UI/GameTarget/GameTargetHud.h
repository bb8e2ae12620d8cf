// The display over a running level, found as "Canvas/Medium/TargetHud". What it flies carries the rules: a dish is
// served, a payment collected, time added when the light has landed. So flights run in fixed game time, seen or not,
// and always call back; those still in the air when the level ends land before the result.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Stage/Template.h"
#include "Game/Activity/LittleSpider/LittleSpiderLoadBase.h"
#include "Game/Audio/SEManager.h"
#include "Game/Restaurant/UI/GameTarget/BuffCountBar.h"
#include "Game/Restaurant/UI/GameTarget/ComboBrand.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetItem.h"
#include "Game/Restaurant/UI/GameTarget/TimeFreezer.h"
#include "Game/Restaurant/UI/Pet/PetManager.h"
#include "Game/Restaurant/UI/ShortcutTool/ShortcutToolBar.h"

namespace Game {

class Expense;
enum class SideGoal : int;

class GameTargetHud : public Component {
public:
    static constexpr int LimitedWidth = 1093;  // of the panel, in a level with limits

    // The display's children LeftNode and RightNode keep clear of notches.
    Handle<CanvasRect> RootTrans;  // has a child Line
    Handle<GameTargetItem> GoalItem, SideGoalItem;
    Handle<GameLevelScoreGoalItem> LevelScoreGoalItem;
    Handle<CanvasButton> PauseBtn;
    Handle<Game::PetManager> PetManager;
    Handle<Game::ComboBrand> ComboBrand;
    Handle<ShortcutToolBar> ToolBar;
    // Its boosters stand in columns of so many below and beside the pause; 0: its own layout knows where.
    int ToolRows = 0;
    float ToolStep = 0;
    Handle<Game::TimeFreezer> TimeFreezer;
    Handle<LittleSpiderLoadBase> SpiderLoadBase;  // absent without its event
    Handle<SceneObject> LimitRoot;
    Handle<SceneObject> ExtraGold;
    Handle<CanvasText> TextExtraGold;
    Handle<SceneObject> Countdown;
    Handle<ClipPlayer> CountdownAni;
    Handle<CanvasImage> RootBg, PetBg, ProgressGoalBg, ProgressTargetBg;  // by difficulty
    std::string TargetSA, DiffBgSA;                      // folders of pictures: goals and limits, backgrounds
    std::vector<std::shared_ptr<Template>> ExpenseCoin;  // for coin goals, for others
    std::shared_ptr<Template> FlyGo, LimitGo;            // a limit's picture is its child Icon

    bool Initialized = false;

    virtual void Initialize();
    void OnUpdateHud();  // each frame of a running level, by the level manager
    void CheckPrePetEffect();
    void ForceChangePetLeftEnergy(int value);
    void RestPetEnergy();
    void CleanBurntProduct();  // by lights that fly to it
    void FadeOut();            // when the level is over

    Handle<SceneObject> GoalItemTrans() const;
    // Where the intro's icons land: the goal, the side goal, then the limits. Invisible until they have.
    const std::vector<Handle<CanvasImage>>& GoalTargets() const { return _goalTargets; }

    // A light that flies from a place, or from the pet, to the target and then calls back.
    void ShowRayLightEffect(Vec3 source, bool setParent, Handle<SceneObject> target, Callback callback,
                            Vec3 offset = {});
    void ShowRayLightEffect(bool setParent, Handle<SceneObject> target, Callback callback);
    void FlyComboCoin(int coins, Handle<SceneObject> from, bool create);
    virtual float FlyCoinNumMultiplier() const { return 1; }

protected:
    virtual Vec3 CurGoalPos() const;
    virtual Handle<SceneObject> CurGoalTrans() const;
    virtual void InitLimit();
    virtual void InitSideGoal();
    virtual void PauseBtnOnClick();
    virtual void RegisterMessages();
    virtual void UpdateGoalValue();
    virtual void OnUpdateSideTimeGoal(float seconds);
    virtual void DoGoalFlyAnimation(Handle<SceneObject> flyer);
    virtual void CheckShowAutoServe(Handle<SceneObject> from, Callback callback);
    virtual void CheckScreenAdaptation();
    void UpdateSideGoal(SideGoal kind);

    void Add2GoalTargets(Handle<CanvasImage> icon);
    void CreateLimit(const std::string& name);

    Handle<GameTargetItem> _curGoalItem;
    std::vector<Handle<CanvasImage>> _goalTargets;
    std::vector<Tween> _flyTweeners;  // the landings of all lights
    SoundLoop _countDownSound;

private:
    void InitGoal();
    void InitDiffBg();
    void FlyGoalTargetEndHandler();
    void CheckTimeFreezerGuide();
    Task<> WaitForLesson();
    void CheckCountdown(float seconds);
    void CheckCountdownSound();
    void ClickSpider(Handle<SceneObject> spider);
    void SpiderItemToPool(Handle<SceneObject> spider);
    void UsePropResume(int boosterId);
    Task<> AddLimit(int boosterId);
    void ForceSettlement();

    void GetExpense(Handle<Expense> payment);
    void FlyCoin(Vec3 from);
    void FlyGoalTarget(Handle<SceneObject> from, bool create, int count);
    Task<> ShowFlyGoalTarget(Handle<SceneObject> from, bool create, int count);
    Handle<SceneObject> MakeFlyer(const Handle<SceneObject>& from, bool create);
    Task<> FlyToGoal(Handle<SceneObject> flyer);
    void CheckGetExtraGoal();
    static Task<> ShowRay(Vec3 source, bool setParent, Handle<SceneObject> target, Vec3 offset);
    void CheckAddLimitTime();
    void CheckExtraGoldUp();
    void ActiveTimeFreezer(int seconds, Handle<SceneObject> source);

    float _shiftedLeft = 0, _shiftedRight = 0;  // away from the screen's edges

    CLASS(GameTargetHud, Component, RootTrans, GoalItem, SideGoalItem, LevelScoreGoalItem, PauseBtn, PetManager,
          ComboBrand, ToolBar, TimeFreezer, SpiderLoadBase, LimitRoot, ExtraGold, TextExtraGold, Countdown,
          CountdownAni, RootBg, PetBg, ProgressGoalBg, ProgressTargetBg, TargetSA, DiffBgSA, ExpenseCoin, FlyGo,
          LimitGo, ToolRows, ToolStep)
};

class NormalTargetHud : public GameTargetHud {
public:
    Handle<Game::BuffCountBar> BuffCountBar;
    Handle<SceneObject> Decoration;

    void Initialize() override;

protected:
    void RegisterMessages() override;
    void CheckShowAutoServe(Handle<SceneObject> from, Callback callback) override;

private:
    bool CheckDecorationIsActive() const;
    void OnAddBuff(const std::shared_ptr<LevelBuffEntry>& data) { AddBuff(data).Detach(); }
    Task<> AddBuff(std::shared_ptr<LevelBuffEntry> data);
    Vec3 SourceOf(EffectType booster) const;
    void CheckOrganicFoodEffectiveness();
    void CheckShowAutoPickUp(Handle<SceneObject> payment, const Callback& callback);

    CLASS(NormalTargetHud, GameTargetHud, BuffCountBar, Decoration)
};

}  // namespace Game
