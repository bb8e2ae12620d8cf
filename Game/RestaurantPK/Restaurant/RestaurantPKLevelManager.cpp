/*
 * Runs the player's side of a duel on top of LevelManager: it loads the overlays, plays the intro,
 * starts the level, keeps the clock to the server's, sends the score and settles the result.
 * Messages from the session mostly set flags, which OnUpdate and the waiting coroutines look at. A
 * duel can end by the server's word, by a lost connection or by the player leaving; _isLevelEnd,
 * _isConnectionError and _isForcedReturn keep these apart, so that one doesn't start on top of
 * another. JumpToMainTownScene may be called from several of them and acts once.
 */
#include "Game/RestaurantPK/Restaurant/RestaurantPKLevelManager.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/LevelGoalMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/ExpenseManager.h"
#include "Game/Restaurant/Manager/LevelKitchen.h"
#include "Game/Restaurant/Manager/LevelStage.h"
#include "Game/Restaurant/Manager/TryOpen.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/Restaurant/DuelOverlays.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKSkillEffectContent.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKTargetHud.h"
#include "Game/RestaurantPK/Match/RestaurantPKCookWindow.h"
#include "Game/RestaurantPK/RestaurantPKCustomizeConfig.h"
#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/RestaurantPK/Match/RestaurantPKResultWindow.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"

namespace Game {

REGISTER_CLASS(RestaurantPKLevelManager);
REGISTER(LevelStage::Of<RestaurantPKLevelManager>(LevelType::RestaurantPK,
                                                  "RestaurantPK/Restaurant/Prefabs/UI/RestaurantPKTargetHud"));

namespace {

constexpr const char* Channel = "Duel";
constexpr float AnnouncedBefore = 1;  // seconds, of the double scores
constexpr float FastPitch = 1.5f;

using StringUtils::GetLocalizedString;

RestaurantPKEvent& Line() {
    return RestaurantPKManager::Instance().ResPKEvent();
}

// Goes on when the player has left the restaurant.
Task<> Settle(std::shared_ptr<RestaurantPKRuntimeData> match, RestaurantPKResult result) {
    // The match is held by a shared pointer, as this outlives the level manager. The season is a
    // handle that can become empty during the waits and has to be asked again.
    Handle<RestaurantPKProfile> season = Profile<RestaurantPKProfile>();
    // The result is handed in before the ranks are asked for, so that they can already count this
    // duel.
    co_await season->SettleGameScore(result);
    co_await Seconds(0.5);
    if (!season) co_return;  // the player has signed out
    GetCookingPvpUserRanksRequest request;
    request.EventId = season->EventId;
    request.UserId = LoginUtils::GetBackendId();
    request.UserIds = {request.UserId};
    // An unknown opponent is left out, and the player's own rank is still fetched.
    if (const MatchmakingPlayer* opponent = match->QueryOpponentData()) request.UserIds.push_back(opponent->UserId);
    auto answer = co_await ServerHttpApi::GetCookingPvpUserRanks(request);
    if (answer) co_return match->SetUserRankData(answer->UserRanks);
    const ResultError error = answer.Error.value_or(ResultError());
    Log::Error(Format("The ranks of both players can't be had: {0}, {1}", error.ErrorCode, error.ErrorMessage),
               Channel);
}

}  // namespace

Handle<RestaurantPKTargetHud> RestaurantPKLevelManager::Display() const {
    return TargetHud.As<RestaurantPKTargetHud>();
}

// The start

Task<> RestaurantPKLevelManager::Initialize() {
    _match = RestaurantPKManager::Instance().RuntimeData();
    // An empty match stands in when there is none, so the code below can use _match without asking
    // for null.
    if (!_match) _match = std::make_shared<RestaurantPKRuntimeData>();
    if (CountsGuests()) LevelInfo()->CustomerNum = LevelInfo()->Row().Limits.Visitors;  // as many for both
    co_await LoadOverlays();
    co_await LevelManager::Initialize();
    CountDownTips->Initialize();
    SkillEffectContent->Initialize();
    DoubleScoreTips->Initialize();
}

// TargetHud must exist by now, since the overlays are placed under its parent. They are also
// needed before Initialize calls each of them.
Task<> RestaurantPKLevelManager::LoadOverlays() {
    auto load = [this](std::string name) {
        return AssetsManager::Instance().LoadAndInstanceAsync("RestaurantPK/Restaurant/Prefabs/UI/" + name,
                                                              TargetHud->GetObject().Parent());
    };
    SkillEffectContent = (co_await load("SkillEffectContent"))->Get<RestaurantPKSkillEffectContent>();
    CountDownTips = (co_await load("CountdownTips"))->Get<RestaurantPKCountDownTips>();
    DoubleScoreTips = (co_await load("DoubleScoreTips"))->Get<RestaurantPKDoubleScoreTips>();
}

void RestaurantPKLevelManager::RegisterMessage() {
    using namespace MessageKey;
    using Self = RestaurantPKLevelManager;
    LevelManager::RegisterMessage();
    const LifeId self(*this);
    // Only marks the change. OnUpdate sends it, so several payments in one frame go out as one
    // message.
    Messages().RegisterMessage(LevelManager_LevelGoalChanged, self, [this] { _isNeedSendScore = true; });
    Messages().RegisterMessage(RestaurantPK_SelfSkillScoreChanged, self, [this] {
        _isNeedSendScore = true;
        Display()->UpdateGoalValue();
    });
    Messages().RegisterMessage(RestaurantPK_ReceivedLevelTick, this, &Self::CheckFixRemainingTime);
    Messages().RegisterMessage(RestaurantPK_ReceivedLevelEnd, this, &Self::OnLevelEnd);
    // One loss can be reported in more than one of these ways; CloseConnection acts on the first
    // and ignores the rest.
    Messages().RegisterMessage(RestaurantPK_OnConnectionErrorEvent, this, &Self::CloseConnection);
    Messages().RegisterMessage(RestaurantPK_ReceivedSessionEnd, this, &Self::CloseConnection);
    Messages().RegisterMessage(RestaurantPK_OnCloseEvent, this, &Self::CloseConnection);
}

// No story comes before a duel: the other one is waiting.
void RestaurantPKLevelManager::CheckDialogue() {
    Start().Detach();
}
Task<> RestaurantPKLevelManager::Start() {
    try {
        // Start is detached, so an exception has to be caught here. The player then goes back to
        // town instead of staying in a level that never began.
        co_await GameStart();
        co_return;
    } catch (...) {
        LogError("starting the duel", std::current_exception());
    }
    JumpToMainTownScene();
}

Task<> RestaurantPKLevelManager::GameStart() {
    Messages().DispatchMessage(MessageKey::LevelManager_GameStart, LevelStatistics, LevelInfo());
    TrySetActive(TargetHud, true);
    co_await ShowCookWindow();
    // Until now CloseConnection has ignored a lost line, so the connection has to be asked for
    // below.
    _isShowedCookWindow = true;
    // This comes before the question about the connection: after a finished match the line may be
    // closed as well, and the player should see the result, not an error.
    if (_match->IsLevelEnd) co_return co_await ShowGameWin();  // he was away for all of it
    if (!Line().IsConnectedToServer()) co_return co_await ShowConnectionLost();
    {
        // The hold lives for this block only, so it covers the animation and ends once the level
        // is running.
        TouchHold hold;
        co_await Kitchen().ShowUpgradeAnimation();
        TargetHud->CheckPrePetEffect();
        co_await Seconds(0.2);
        ChangeStatus(LevelStatus::Running);
    }
    co_await Seconds(0.2);
    Kitchen().StartContainers();
    co_await While([] { return Guides().IsInGuide(); });
    CustomerManager->StartCreateCustomer();
    Display()->ScoreProgressBar->PlayProgressBarConfrontationEffect().Detach();
}

// The two meet, and the session hears that this one is ready. If the window can't be had, they meet without it.
Task<> RestaurantPKLevelManager::ShowCookWindow() {
    if (auto intro = co_await TryOpen<RestaurantPKCookWindow>())
        co_return co_await While([intro] { return intro && !intro->IsClose; });
    // The handler may still be registered when this coroutine has ended, so the flag is shared and
    // not a local. It also makes sure that a repeated start message pays only once.
    auto hasBegun = std::make_shared<bool>(false);
    Messages().RegisterMessage(MessageKey::RestaurantPK_ReceivedLevelStart, LifeId(*this),
                               [hasBegun, match = _match] {
                                   if (!std::exchange(*hasBegun, true)) PayForDuel(*match);
                               });
    // The handler is registered before this goes out, so the start that answers it can't be
    // missed.
    Line().SendSceneReady();
    // A lost connection ends the wait too; GameStart looks at it right afterwards.
    co_await Until([hasBegun] { return *hasBegun || !Line().IsConnectedToServer(); });
    Display()->ScoreProgressBar->PlayerAvatar_Self->ShowAvatar();
    Display()->ScoreProgressBar->PlayerAvatar_Opponent->ShowAvatar();
}

// While it runs

bool RestaurantPKLevelManager::CountsGuests() const {
    return LevelInfo()->SideGoalType() == SideGoal::Customer;
}

void RestaurantPKLevelManager::OnUpdate() {
    LevelManager::OnUpdate();
    // The last payments come when the level is already over, and the server still waits a moment for them.
    if (!_isLevelEnd && Status() != LevelStatus::PreStart) CheckSendScore();
}
void RestaurantPKLevelManager::OnUpdateRunning() {
    // A level that counts guests ends by the clock as well, but only after a tick or the end has
    // come from the server. Before that, a remaining time of 0 would finish the duel at its start.
    if (CountsGuests() && (_isTimeKnown || _isLevelEnd) && RemainingTime() <= 0) EndWith(LevelResult::TimeOverWin);
    LevelManager::OnUpdateRunning();
    // With DoubleScoreStartTime at 30 the banner would start at 31 seconds, or at once if a
    // correction jumps past that. IsRunning is asked here because the calls above may have ended
    // the level.
    if (IsRunning() && !_isShowDoubleScoreTips && RemainingTime() <= DoubleScoreStartTime + AnnouncedBefore)
        ShowDoubleScoreEffect().Detach();
}

int RestaurantPKLevelManager::SelfRestaurantTotalScore() const {
    // Skill points can pull the sum down but not below zero: 50 earned and -80 from skills make 0.
    return std::max(0, LevelGoalReached() + _match->SelfSkillScore);
}

void RestaurantPKLevelManager::CheckSendScore() {
    if (!std::exchange(_isNeedSendScore, false)) return;
    // The pet's share is taken out of tips and combo, so that no coin counts twice. Say 100 are
    // earned, with tips of 20 (5 by the pet), combo of 10 (2 by the pet) and 7 by the pet in all:
    // Tips is 15, Combo 8, PetAssist 7, and Earnings keeps the remaining 70.
    const Game::LevelStatistics& earned = *LevelStatistics;
    MessageNewScore score{.Score = SelfRestaurantTotalScore(),
                          .Combo = earned.CurComboGolds - earned.PetIncreasingComboGolds,
                          .Tips = earned.TipGolds() - earned.PetIncreasingTipGolds(),
                          .PetAssist = earned.PetIncreasingGolds()};
    score.Earnings = LevelGoalReached() - score.Tips - score.PetAssist - score.Combo;
    // Taken from the final score, so the five parts always add up to Score. If 50 earned and -80
    // from skills were cut to 0, this is -50 and not -80.
    score.Skill = score.Score - LevelGoalReached();
    Line().CheckAndSendPlayerScore(score);
}

// Between two of the server's seconds the clock runs by itself.
void RestaurantPKLevelManager::CheckFixRemainingTime() {
    if (Status() == LevelStatus::Finish) return;
    _isTimeKnown = true;
    const auto told = static_cast<float>(_match->LevelRemainingTime);
    // Small differences are left alone so that the clock doesn't twitch: 42.05 against 42 stays,
    // while 42.6 loses 0.6. At 0 there is no tolerance, because the level must really reach its
    // end.
    const float difference = told - RemainingTime(), tolerance = told == 0 ? 0 : 0.1f;
    if (std::abs(difference) <= tolerance) return;
    Log::Info(Format("the level's clock shows {0}, the server's {1}", RemainingTime(), told), Channel);
    LevelStatistics->AddExtraLimitTimer(difference);
}

Task<> RestaurantPKLevelManager::ShowDoubleScoreEffect() {
    // Set before the first wait, since OnUpdateRunning asks for it in every frame and would start
    // the effect again.
    _isShowDoubleScoreTips = true;
    DoubleScoreTips->Show().Detach();
    co_await Until([this] { return IsDoubleScore() || !IsRunning(); });
    if (!IsRunning() || _isJumpScene) co_return;  // it was cut short: nobody would turn this off again
    _isFast = true;
    if (BGMManager::IsPlaced()) BGMManager::Instance()->SetPitch(FastPitch);
    Display()->SetDoubleScoreStatus(true);
}

// Both the result and the way back to town call this, perhaps one after the other. _isFast lets
// the pitch be reset only if it was raised, and only once.
void RestaurantPKLevelManager::StopDoubleScoreEffect() {
    if (std::exchange(_isFast, false) && BGMManager::IsPlaced()) BGMManager::Instance()->ResetPitch();
    if (Display()) Display()->SetDoubleScoreStatus(false);
    TrySetActive(DoubleScoreTips, false);
}

void RestaurantPKLevelManager::OnDestroy() {
    // For a level destroyed before StopDoubleScoreEffect was called: the raised pitch would
    // otherwise stay set.
    if (_isFast && BGMManager::IsPlaced()) BGMManager::Instance()->ResetPitch();
    LevelManager::OnDestroy();
}

bool RestaurantPKLevelManager::CheckCanUseShortcutToolAndShowTips() {
    return !Display() || Display()->CheckCanUseShortcutToolAndShowTips();
}

bool RestaurantPKLevelManager::CheckShowMenuSkill() {
    if (RestaurantPKManager::Instance().RestaurantSkillTriggerType != RestaurantSkillTriggerType::Customer)
        return false;
    // The probability is in percent: at 25 about one roll in four succeeds.
    return Random::Shared().Range(0.0f, 100.0f) <= GetCustomerHaveSkillProbability();
}

float RestaurantPKLevelManager::GetCustomerHaveSkillProbability() {
    // Worked out once and then kept for the level. A result of 0 or less doesn't count as kept and
    // is worked out anew at each call.
    if (_customerHaveSkillProbability > 0) return _customerHaveSkillProbability;
    const auto& rules = Config<RestaurantPKCustomizeConfig>();
    const MatchmakingPlayer* opponent = _match->QueryOpponentData();
    const int difference = rules.CustomerActivateSkillScoreDifference;
    float lead = 0;
    if (opponent && difference != 0)
        lead = static_cast<float>(Profile<RestaurantPKProfile>()->Score - opponent->Score) /
               static_cast<float>(difference);
    // Whoever leads in the season's score gets fewer skills, whoever is behind gets more. With a
    // probability of 30, an offset of 10 and a difference of 200, a lead of 100 gives 30 - 10 *
    // 0.5 = 25, and being 400 behind is cut to -1 and gives 40. Without an opponent or a
    // difference it stays at 30.
    return _customerHaveSkillProbability = rules.CustomerActivateSkillProbability -
                                           rules.CustomerActivateSkillProbabilityOffset * std::clamp(lead, -1.0f, 1.0f);
}

// The end

void RestaurantPKLevelManager::OnLevelEnd() {
    // The server's end counts even if the local clock is late: with 3.2 seconds left, 3.2 are
    // taken off. The flag then also frees ShowGameWin from its wait.
    if (float left = RemainingTime(); left > 0) LevelStatistics->AddExtraLimitTimer(-left);
    _isLevelEnd = true;
}

// Coins decide, however the level has ended.
void RestaurantPKLevelManager::Settlement(LevelResult) {
    // The outcome passed in is dropped; who has won is found out in ShowGameWin from both scores.
    LevelManager::Settlement(LevelResult::TimeOverWin);
}

Task<> RestaurantPKLevelManager::ShowGameWin() {
    constexpr double Patience = 10;  // for the server's last word
    StopDoubleScoreEffect();
    CheckCloseExitTipsWindow();
    // Whose guests have all gone before the time is up waits for the other one.
    const double latest = Clock::UnscaledTime() + std::max(0.0f, RemainingTime()) + Patience;
    // With 12 seconds left this waits 22 at most. Real time is used, so the game's speed can't
    // stretch it.
    co_await Until([this, latest] {
        return _isLevelEnd || _isConnectionError || _isForcedReturn || Clock::UnscaledTime() > latest;
    });
    // These two ways show their own message or settle the duel themselves, so it must not be
    // settled again here.
    if (_isConnectionError || _isForcedReturn) co_return;
    // If patience has run out, the duel is over from here on all the same: a connection lost now,
    // or a late wish to leave, no longer changes anything. HasMissedEnd notes that the match never
    // got the server's end.
    _isLevelEnd = true;
    _match->HasMissedEnd = !_match->IsLevelEnd;

    // Both numbers come from the match and not from the level's own counter. Equal scores are a
    // tie.
    const int lead = _match->SelfRestaurantScore() - _match->OpponentRestaurantScore();
    using enum RestaurantPKResult;
    const RestaurantPKResult result = lead > 0 ? Win : lead < 0 ? Fail : Tie;
    Settle(_match, result).Detach();
    TellGameEnd(result);
    Display()->ScoreProgressBar->StopProgressBarConfrontationEffect(true);
    // The handle is captured by value, so the wait also ends if the manager of the payments is
    // gone.
    co_await While([payments = ExpenseManager] { return payments && payments->IsClearingExpense; });
    co_await AwaitOtherWindowClose();
    // Something else may have led back to town during the waits; no result window should open
    // then.
    if (_isJumpScene) co_return;
    if (!co_await TryOpen<RestaurantPKResultWindow>()) co_return JumpToMainTownScene();
    TargetHud->GetObject().SetLocalScale(0);
}

Task<> RestaurantPKLevelManager::AwaitOtherWindowClose() {
    co_await While([] { return static_cast<bool>(Windows().GetTopWindow()); });
}

void RestaurantPKLevelManager::TellGameEnd(RestaurantPKResult result) const {
    Log::Info(Format("the duel ends: {0}, {1} to {2}", EnumName(result), _match->SelfRestaurantScore(),
                     _match->OpponentRestaurantScore()),
              Channel);
    Messages().DispatchMessage(MessageKey::RestaurantPK_GameEnd, EnumName(result), LevelInfo()->Region(),
                               _match->SelfRestaurantScore());
}

// Who leaves early

bool RestaurantPKLevelManager::ChangeStatus(LevelStatus status, bool force) {
    // A duel can't be paused, as the other player goes on. The request is refused with false and
    // never reaches the base class.
    return status != LevelStatus::Paused && LevelManager::ChangeStatus(status, force);
}

// True means only that the level is running; no second question opens while a window is up or on
// its way.
bool RestaurantPKLevelManager::OpenPauseWindow() {
    if (!IsRunning()) return false;
    if (!Windows().GetTopWindow() && !Windows().IsOpening()) OpenExitTipsWindow().Detach();
    return true;
}

Task<> RestaurantPKLevelManager::OpenExitTipsWindow() {
    CommonTipsWindowData question{.Title = GetLocalizedString("RESTAURANT_PVP_ACTIVITY_ITEM_QUIT_2"),
                                  .Tips = GetLocalizedString("RESTAURANT_PVP_ACTIVITY_ITEM_QUIT"),
                                  .ShowConfirmButton = true,
                                  .ConfirmButtonTitle = GetLocalizedString("BUTTON_CONTINUE"),
                                  .ShowQuitButton = true,
                                  .QuitButtonTitle = GetLocalizedString("RESTAURANT_QUIT")};
    // The window may outlive the level, so the callback holds a handle and asks it first.
    question.QuitCallback = [self = Handle(this)] {
        if (self) self->PlayerForcedReturn();
    };
    _exitTipsWindow = co_await TryOpen<CommonTipsWindow>(std::move(question));
    if (!IsRunning()) CheckCloseExitTipsWindow();  // the level has ended while it was opening
}

void RestaurantPKLevelManager::CheckCloseExitTipsWindow() {
    if (auto question = std::exchange(_exitTipsWindow, nullptr)) question->CloseWindow();
}

void RestaurantPKLevelManager::PlayerForcedReturn() {
    if (_isLevelEnd || _isConnectionError || !IsRunning()) return;  // the window was closing while that came
    // Set before disconnecting, so that CloseConnection ignores the close this may cause and shows
    // no error. The defeat is settled here directly, because ShowGameWin returns early once the
    // flag is set.
    _isForcedReturn = true;
    Line().DisconnectFromServer();
    LevelInfo()->LevelBuffs.Reset();
    Profile<RestaurantPKProfile>()->SettleGameScore(RestaurantPKResult::Fail).Detach();
    JumpToMainTownScene();
    TellGameEnd(RestaurantPKResult::Fail);
}

// During the intro it is only noted: the start asks for the connection itself.
void RestaurantPKLevelManager::CloseConnection() {
    if (_isLevelEnd || _isForcedReturn || !_isShowedCookWindow || _isConnectionError) return;
    ShowConnectionLost().Detach();
}

Task<> RestaurantPKLevelManager::ShowConnectionLost() {
    // Both the start and CloseConnection can come here; the second call leaves without another
    // window or jump.
    if (std::exchange(_isConnectionError, true)) co_return;
    CheckCloseExitTipsWindow();
    // The level may not have started here while the server's clock is already running. The duel
    // counts as begun then too, and the text says that it is spent.
    const bool hasBegun = Status() != LevelStatus::PreStart || _match->LevelRemainingTime > 0;
    auto news = co_await TryOpen<CommonTipsWindow>(
        CommonTipsWindowData{.Title = GetLocalizedString("RESTAURANT_PVP_ACTIVITY_NETWORK_ERROR"),
                             .Tips = GetLocalizedString("RESTAURANT_PVP_ACTIVITY_CONNECTION_LOST") +
                                     (hasBegun ? "\n" + GetLocalizedString("DUEL_SPENT") : ""),
                             .ShowConfirmButton = true});
    // If the window couldn't be opened, the handle is empty and the way to town is free at once.
    co_await While([news] { return news && news->IsShowing(); });
    JumpToMainTownScene();
}

void RestaurantPKLevelManager::JumpToMainTownScene() {
    // The flag is set before anything else, so a further call can't load the scene twice, and
    // ShowGameWin and ShowDoubleScoreEffect see it after their waits.
    if (std::exchange(_isJumpScene, true)) return;
    StopDoubleScoreEffect();
    if (Display()) Display()->ScoreProgressBar->StopProgressBarConfrontationEffect(false);
    GoToScene(SharedConsts::SceneNameMainTown);
}

}  // namespace Game
