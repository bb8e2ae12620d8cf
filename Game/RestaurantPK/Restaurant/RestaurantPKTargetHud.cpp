/*
 * Builds the duel's display once and then lets messages drive it. The own score is the kitchen's
 * local count until the level ends, while the opponent's comes from the match record that the
 * session fills. Time arrives by two roads, the level's own timer and the server's tick, and both
 * meet in FollowClock, which passes it on, reveals the leader and plays the closing sound. Booster
 * uses are counted here against the match's limit, for the buttons as well as for the check before
 * a use.
 */
#include "Game/RestaurantPK/Restaurant/RestaurantPKTargetHud.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Restaurant/Customer/ComboMessages.h"
#include "Game/Restaurant/LevelBoosterMessages.h"
#include "Game/Restaurant/LevelStatisticsMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/GameTarget/HudParts.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/Restaurant/DuelOverlays.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKLevelManager.h"
#include "Game/RestaurantPK/RestaurantPKCustomizeConfig.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"

namespace Game {

REGISTER_CLASS(RestaurantPKTargetHud);

// Dereferences both pointers unchecked, so it may be called only while a duel's level manager and
// its match exist.
static const RestaurantPKRuntimeData& Match() {
    return *RestaurantPKLevelManager::Duel()->Match();
}

void RestaurantPKTargetHud::Initialize() {
    // A second call would register the handlers again, and a gain or a combo would then be handled
    // twice.
    if (Initialized) return;
    CheckScreenAdaptation();
    ComboBrand->Initialize();
    PetManager->Initialize();
    // The icon loads on its own; the rest of the display doesn't wait for it.
    PetManager->LoadIcon().Detach();
    InitSideGoal();
    ToolBar->Initialize({Boosters::Chocolate, Boosters::Cake, Boosters::Recipe, Boosters::LunchBox});
    UpdateSideGoal(Level()->LevelInfo()->SideGoalType());
    ScoreProgressBar->Initialize();
    BuffCountBar->Initialize().Detach();
    SkillNode->Initialize();
    Initialized = true;
    RegisterMessages();
}

void RestaurantPKTargetHud::RegisterMessages() {
    using namespace MessageKey;
    using Self = RestaurantPKTargetHud;
    NormalTargetHud::RegisterMessages();
    // Lambdas carry no object of their own, so they are registered under this id; the member
    // functions are registered with this itself.
    const LifeId self(*this);
    Messages().RegisterMessage(RestaurantPK_ReceivedPlayerScore, self, [this] {
        UpdateScoreDisplay();
        // The gains come from the server's numbers for both sides, even while the bar still shows
        // the local count for the player.
        ScoreProgressBar->ScoreItem_Self->ShowGain(Match().SelfPlayerScore);
        ScoreProgressBar->ScoreItem_Opponent->ShowGain(Match().OpponentPlayerScore);
    });
    Messages().RegisterMessage(RestaurantPK_ReceivedLevelEnd, this, &Self::UpdateScoreDisplay);
    Messages().RegisterMessage(RestaurantPK_ReceivedDisconnect, self,
                               [this] { ScoreProgressBar->UpdateOpponentConnectStatus(); });
    // The match has its time, too, where guests are counted.
    for (auto passed : {LevelStatistics_AddIntervalTime, LevelStatistics_AddExtraLimitTimer})
        Messages().RegisterMessage(passed, self, [this](SideGoal) {
            // A time goal reaches FollowClock through OnUpdateSideTimeGoal instead. The remaining
            // time is cut off at 0, so listeners get no negative seconds.
            if (CountsGuests()) FollowClock(std::max(0.0f, Level()->RemainingTime()));
        });
    Messages().RegisterMessage(RestaurantPK_ReceivedLevelTick, this, &Self::ShowWait);
    Messages().RegisterMessage(LevelManager_BoosterUsed, this, &Self::OnUseShortcutTool);
    Messages().RegisterMessage(ComboBrand_AddCombo, self, [this](int combo) { SkillNode->AddComboHandler(combo); });
    // The player's own skill shows its effect on the opponent's side of the bar.
    Messages().RegisterMessage(RestaurantPK_SelfReleasedSkill, self, [this](int skillId, float value) {
        ScoreProgressBar->SkillEffectContent_Opponent->ShowReleaseSkillEffect(skillId, value).Detach();
    });
}

// Scores

Vec3 RestaurantPKTargetHud::CurGoalPos() const {
    return CurGoalTrans()->Position();
}
Handle<SceneObject> RestaurantPKTargetHud::CurGoalTrans() const {
    return ScoreProgressBar->ScoreItem_Self->GoalImage->Owner();
}

void RestaurantPKTargetHud::UpdateGoalValue() {
    // The total is kept because later score messages redraw the bar from _selfScore without asking
    // the level manager again.
    _selfScore = RestaurantPKLevelManager::Duel()->SelfRestaurantTotalScore();
    UpdateScoreDisplay();
}
// In the end both see what the server has counted, whatever is still in the air.
void RestaurantPKTargetHud::UpdateScoreDisplay() {
    // With 120 counted here and 115 at the server, the bar shows 120 while the level runs and 115
    // once IsLevelEnd is set.
    ScoreProgressBar->UpdateScore(Match().IsLevelEnd ? Match().SelfRestaurantScore() : _selfScore,
                                  Match().OpponentRestaurantScore());
}

void RestaurantPKTargetHud::SetDoubleScoreStatus(bool isOn) {
    // Kept here too because FlyCoinNumMultiplier reads it.
    _isDoubleScoreStatus = isOn;
    ScoreProgressBar->SetDoubleScoreStatus(isOn);
}

// Time

bool RestaurantPKTargetHud::CountsGuests() {
    return Level()->LevelInfo()->SideGoalType() == SideGoal::Customer;
}

void RestaurantPKTargetHud::InitSideGoal() {
    if (CountsGuests())
        SideGoalItem->Initialize(HudParts::PictureIn(TargetSA, "Goal_Customer"), Level()->RemainingCustomerCount(),
                                 Level()->LevelInfo()->CustomerNum, false);
    else
        SideGoalItem->Initialize(HudParts::PictureIn(TargetSA, "Goal_Time"), static_cast<int>(Level()->RemainingTime()),
                                 Level()->LevelInfo()->LimitTimer(), false);
}

// Whose guests have all gone sees how long the other one may still cook.
void RestaurantPKTargetHud::ShowWait() {
    // Runs at each server tick, but acts only when guests are the goal, the own level has finished
    // and no guest is left.
    if (!CountsGuests() || Level()->Status() != LevelStatus::Finish || Level()->RemainingCustomerCount() > 0) return;
    SideGoalItem->ImgGoal->Sprite = HudParts::PictureIn(TargetSA, "Goal_Time");
    // The cast isn't checked: the side goal item of this display has to be a
    // RestaurantPKCountDown.
    SideGoalItem.As<RestaurantPKCountDown>()->ShowTime(Match().LevelRemainingTime);
    FollowClock(static_cast<float>(Match().LevelRemainingTime));
}

void RestaurantPKTargetHud::OnUpdateSideTimeGoal(float seconds) {
    NormalTargetHud::OnUpdateSideTimeGoal(seconds);
    FollowClock(seconds);
}

void RestaurantPKTargetHud::FollowClock(float seconds) {
    Messages().DispatchMessage(MessageKey::RestaurantPK_RefreshRestaurantCD, seconds);
    // Happens once per display, at the first call after enough level time has passed, and compares
    // the server's scores of both sides.
    if (!_isLeaderShown && Level()->TotalIntervalTime() >= RestaurantPKScoreProgressBar::LeaderShownAfter) {
        _isLeaderShown = true;
        ScoreProgressBar->RefreshHighScoreStatus(Match().SelfRestaurantScore(), Match().OpponentRestaurantScore());
    }
    // The flag is exchanged only once the time is up, since && stops before it otherwise. At 0.4
    // nothing happens, the first 0 finds false and plays, a further 0 finds true and stays silent.
    if (seconds <= 0 && !std::exchange(_isPlayedTimeOutSound, true))
        PlaySound(SoundEffect::ResPKTimeOut, {.AutoPause = false});  // while the kitchen falls silent
}

// Boosters

void RestaurantPKTargetHud::OnUseShortcutTool(int, BoosterUsedLocation where) {
    if (where != BoosterUsedLocation::LevelHud) return;
    // Equality greys the buttons just once, at the use that reaches the limit: with 2, the first
    // use returns here and the second goes on. The count starts at 1, so a limit of -1 is never
    // met.
    if (++_usedShortcutToolCount != Config<RestaurantPKCustomizeConfig>().MaxUsedShortcutToolCount) return;
    for (const Handle<ShortcutToolItem>& button : ToolBar->ToolItems())
        if (auto item = button.As<RestaurantPKShortcutToolItem>()) item->ToGrey();
}

// Refusing also shows the tip, so this belongs to a real attempt to use a booster, not to a silent
// query.
bool RestaurantPKTargetHud::CheckCanUseShortcutToolAndShowTips() {
    const int most = Config<RestaurantPKCustomizeConfig>().MaxUsedShortcutToolCount;
    // With a limit of 2, a count of 1 still passes and a count of 2 is refused.
    if (most == -1 || _usedShortcutToolCount < most) return true;
    PropUseCountLimitTips->Show();
    return false;
}

}  // namespace Game
