// The level of a duel. Both players cook it at the same time, each on his own device; the session tells each the time,
// the other one's score and the end. So it never stands still: whoever wants a break leaves the match.
//
// What counts in the end are the scores that the server has told last, never those on the display.
#pragma once

#include <memory>

#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/RestaurantPK/DuelTypes.h"

namespace Game {

class CommonTipsWindow;
class RestaurantPKCountDownTips;
class RestaurantPKDoubleScoreTips;
class RestaurantPKRuntimeData;
class RestaurantPKSkillEffectContent;
class RestaurantPKTargetHud;

class RestaurantPKLevelManager : public LevelManager {
public:
    static constexpr float DoubleScoreStartTime = 30;  // seconds before the end; from then on everything pays double

    // They lie above the display.
    Handle<RestaurantPKSkillEffectContent> SkillEffectContent;
    Handle<RestaurantPKCountDownTips> CountDownTips;
    Handle<RestaurantPKDoubleScoreTips> DoubleScoreTips;

    static Handle<RestaurantPKLevelManager> Duel() { return Instance().As<RestaurantPKLevelManager>(); }
    const std::shared_ptr<RestaurantPKRuntimeData>& Match() const { return _match; }
    Handle<RestaurantPKTargetHud> Display() const;

    int SelfRestaurantTotalScore() const;  // as the player sees it, coins and skills
    bool IsDoubleScore() const { return RemainingTime() <= DoubleScoreStartTime; }
    float GetDishPriceMultiplier() override { return IsDoubleScore() ? 2.0f : 1.0f; }
    bool CheckCanUseShortcutToolAndShowTips();

    // Whether a new guest carries a skill, when guests bring them.
    bool CheckShowMenuSkill() override;
    float GetCustomerHaveSkillProbability();  // percent

    Task<> Initialize() override;
    bool OpenPauseWindow() override;  // asks whether he wants to leave
    bool ChangeStatus(LevelStatus status, bool force = false) override;
    bool IsCompleteGoal() override { return true; }

protected:
    void OnDestroy() override;
    void OnUpdate() override;
    Task<> GameStart() override;
    void CheckDialogue() override;
    void CheckGuide() override {}
    void RegisterMessage() override;
    void OnUpdateRunning() override;
    void Settlement(LevelResult result) override;
    Task<> ShowGameWin() override;

private:
    Task<> LoadOverlays();
    Task<> Start();
    Task<> ShowCookWindow();

    bool CountsGuests() const;  // who come in the same number to both
    void CheckSendScore();
    void CheckFixRemainingTime();
    Task<> ShowDoubleScoreEffect();
    void StopDoubleScoreEffect();

    void OnLevelEnd();
    Task<> AwaitOtherWindowClose();
    Task<> OpenExitTipsWindow();
    void CheckCloseExitTipsWindow();
    void PlayerForcedReturn();
    void CloseConnection();
    Task<> ShowConnectionLost();
    void JumpToMainTownScene();
    void TellGameEnd(RestaurantPKResult result) const;

    std::shared_ptr<RestaurantPKRuntimeData> _match;
    Handle<CommonTipsWindow> _exitTipsWindow;
    bool _isNeedSendScore = false;
    bool _isTimeKnown = false;            // the server has told it
    bool _isShowedCookWindow = false;     // the two have met
    bool _isShowDoubleScoreTips = false;  // announced
    bool _isFast = false;                 // the music
    bool _isLevelEnd = false;             // the server has ended it, or it is being settled
    bool _isConnectionError = false, _isForcedReturn = false, _isJumpScene = false;
    float _customerHaveSkillProbability = 0;

    CLASS(RestaurantPKLevelManager, LevelManager)
};

}  // namespace Game
