// The display of a duel: both scores and who leads, the time, the skill that the player may use, four boosters.
#pragma once

#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"
#include "Game/RestaurantPK/Restaurant/DuelBoosters.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKScoreProgressBar.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKSkillNode.h"

namespace Game {

enum class BoosterUsedLocation : int;

class RestaurantPKTargetHud : public NormalTargetHud {
public:
    Handle<RestaurantPKScoreProgressBar> ScoreProgressBar;
    Handle<RestaurantPKPropUseCountLimitTips> PropUseCountLimitTips;
    Handle<RestaurantPKSkillNode> SkillNode;

    void Initialize() override;
    void UpdateGoalValue() override;
    void SetDoubleScoreStatus(bool isOn);
    float FlyCoinNumMultiplier() const override { return _isDoubleScoreStatus ? 2 : 1; }
    bool CheckCanUseShortcutToolAndShowTips();  // a match allows only a few

protected:
    Vec3 CurGoalPos() const override;
    Handle<SceneObject> CurGoalTrans() const override;
    void InitSideGoal() override;
    void RegisterMessages() override;
    void OnUpdateSideTimeGoal(float seconds) override;

private:
    static bool CountsGuests();
    void FollowClock(float seconds);  // that remain
    void ShowWait();
    void UpdateScoreDisplay();
    void OnUseShortcutTool(int boosterId, BoosterUsedLocation where);

    int _selfScore = 0;  // as counted here; the other one's comes from the server
    int _usedShortcutToolCount = 0;
    bool _isLeaderShown = false, _isPlayedTimeOutSound = false, _isDoubleScoreStatus = false;

    CLASS(RestaurantPKTargetHud, NormalTargetHud, ScoreProgressBar, PropUseCountLimitTips, SkillNode)
};

}  // namespace Game
