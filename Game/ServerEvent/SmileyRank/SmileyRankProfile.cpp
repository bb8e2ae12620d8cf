/*
 * Keeps the rules of the smiley event: when its window may open by itself, which guests carry a
 * badge, and what a finished level or a claim does. Levels and windows reach it through the
 * messages bound in RegisterMessages(). Stage claims, whether from a touched gift or from
 * TakeUncollected(), pass through TakeStageReward(), so that the red badge is told each time.
 */
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Game/Activity/ActivityConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankMessages.h"

namespace Game {

REGISTER_CLASS(SmileyRankProfile);

// The list is taken to be in order of place, so index 4 means place 5.
int SmileyRankProfile::OwnRank() const {
    const std::vector<LeaderboardUserProfile> players = GetLeaderboard();
    const auto self = std::ranges::find(players, LoginUtils::GetBackendId(), &LeaderboardUserProfile::UserId);
    return self == players.end() ? 0 : static_cast<int>(self - players.begin()) + 1;
}

void SmileyRankProfile::RememberStanding() {
    _checkAutoOpenScore = Score;
    _checkAutoOpenRank = OwnRank();
}

bool SmileyRankProfile::CanAutoOpenMainWindow() {
    if (GetStatus() != ActivityStatus::IsActive || GetLeaderboard().empty()) return false;
    // Both must differ. From score 10 at place 5, score 12 at place 5 is no move and becomes the
    // new measure; score 15 at place 4 then is one. The -1 makes the first question of a run just
    // store the standing.
    const bool hasMoved = _checkAutoOpenScore != -1 && _checkAutoOpenScore != Score && _checkAutoOpenRank != OwnRank();
    if (!hasMoved) RememberStanding();
    return hasMoved;
}

// In levels

bool SmileyRankProfile::ShowScoreInGame() const {
    return IsJoined && GetStatus() == ActivityStatus::IsActive &&
           Config<ActivityConfig>().GetDisplayInGameByActivityName(GetActivityName());
}

// A mood of exactly 0.8 isn't enough. After that the configured weight decides: the higher it is,
// the more draws fall below it, and at 0 none does.
bool SmileyRankProfile::CheckCreateScore(float initialMoodRate) {
    constexpr float GoodMood = 0.8f;
    return initialMoodRate > GoodMood &&
           Random::Shared().Range(0, 100) < Config<ActivityConfig>().GetGenerateScoreWeightByActivityName(GetActivityName());
}

void SmileyRankProfile::GetScore(int score) {
    AddLevelScore(score);
    Did(Deed::ServedSmilingGuest);
}

void SmileyRankProfile::SettleGameScore(const std::shared_ptr<LevelStatistics>&,
                                        const std::shared_ptr<LevelInfo>& level) {
    // Levels with waves don't count for the event, and a level without badges has nothing to add.
    if (level->Rules().HasWaves || ScoreInGame() == 0) return;
    EndLevel();
    Did(Deed::CollectedSmiles, {.Count = ScoreInGame()});
}

// Claims each stage that is reached but not yet claimed, and returns the gifts of all of them
// together. With 25 points, requirements of 10, 20 and 30 and stage 1 claimed, that is stage 2
// alone. Nothing is shown to the player here.
std::vector<Reward> SmileyRankProfile::TakeUncollected() {
    std::vector<Reward> left;
    for (const StageReward& stage : StageRewards) {
        if (stage.Stage <= StageRewardsClaimed || stage.Requirement > Score) continue;
        left.insert(left.end(), stage.RewardsList.begin(), stage.RewardsList.end());
        TakeStageReward(stage.Stage);
    }
    return left;
}

void SmileyRankProfile::TakeStageReward(int stage) {
    GetStageReward(stage);
    // Comes after the claim, so that the badge is worked out from the new state.
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_SmileyRankCanGetStateReward);
}

void SmileyRankProfile::RegisterMessages() {
    using namespace MessageKey;
    Messages().RegisterMessage(LevelManager_LevelStart, this, &SmileyRankProfile::BeginLevel);
    Messages().RegisterMessage(LevelManager_LevelComplete, this, &SmileyRankProfile::SettleGameScore);
    // The handle in this message is of no use to the profile; the lambda drops it and passes on
    // the number.
    Messages().RegisterMessage(SmileyRank_GetScoreInGame, this,
                               [this](int score, const Handle<MenuActivityScore>&) { GetScore(score); });
    Messages().RegisterMessage(SmileyRank_GetJoinReward, this, &SmileyRankProfile::GetJoinReward);
    Messages().RegisterMessage(SmileyRank_GetStageReward, this, &SmileyRankProfile::TakeStageReward);
    Messages().RegisterMessage(SmileyRank_GetRankReward, this, &SmileyRankProfile::ClaimRankReward);
    Messages().RegisterMessage(SmileyRank_ShowTopWindow, this, &SmileyRankProfile::ShowTopWindow);
}
void SmileyRankProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

}  // namespace Game
