/*
 * Keeps the guild's tournament standings and takes the player's score and prizes to and from the
 * server. InitEventData fetches the standings into EventState, and the questions about rank, score
 * and prizes are answered from that copy. The player's own score and the stages he has claimed
 * live in the tournament profile, which is told of a change before the server is. Prizes need
 * standings with final results for the current event, while a single stage can be claimed as soon
 * as the guild's score reaches it.
 */
#include "Game/Guild/Event/GuildEventController.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildServer.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

using GuildServer::Ask;

static Handle<GuildTournamentProfile> Event() {
    return Profile<GuildTournamentProfile>();
}

// Standings

Task<int> GuildEventController::InitEventData() {
    constexpr int NoEvent = static_cast<int>(ServerErrorCodes::EventNotExistOrInactive);
    // Kept from before the wait, because the profile may have moved on to another event when the
    // answer arrives; such an answer is dropped and everything is asked again.
    const int asked = Event()->EventId;
    if (TeamId() < 1) co_return static_cast<int>(ServerErrorCodes::UserNotInTeam);
    if (asked == -1 || Event()->GetStatus() == ActivityStatus::WaitingActive) co_return NoEvent;
    auto answer = co_await Ask(ServerHttpApi::GetTeamTournamentLeaderboard, {.TeamId = TeamId(), .EventId = asked});
    if (Event()->EventId != asked) co_return co_await InitEventData();  // the next one has begun meanwhile
    // An error whose code is 0 would look like success to the caller, so it is returned as
    // NoNetwork.
    if (!answer) co_return answer.Error->ErrorCode ? answer.Error->ErrorCode : GuildServer::NoNetwork;
    EventState = std::make_shared<GetTeamTournamentLeaderboardResult>(*answer);
    _answeredEvent = asked;
    Event()->SetBasicData(TeamId(), EventState->GroupLeague);
    Reconcile();
    // Here -1 means that no score has been displayed yet. The displayed rank counts from 1: index
    // 0 becomes 1, and a guild missing from the board (-1) becomes 0.
    if (Event()->CurrentDisplayScore == -1) {
        Event()->CurrentDisplayScore = TeamScore();
        Event()->CurrentDisplayRank = TeamRankNum() + 1;
    }
    co_return 0;
}

// What was won offline reaches the server, what another device has won reaches this one. Later on nothing counts, and
// the server has forgotten the score of whoever has taken his prize.
void GuildEventController::Reconcile() {
    const int known = EventState->UserData.Score;
    // The higher total wins on both sides: with 12 on the server and 9 here, 12 goes to the
    // profile and back to the server; with 5 and 8, it is 8. Equal scores cause no request.
    if (EventState->Status != EventStatus::RESULT_READY && known != Event()->Score)
        UploadScore(std::max(known, Event()->Score), true);
}

int GuildEventController::TeamId() const {
    return GuildManager::Instance().TeamId();
}
std::vector<LeaderboardTeamProfile> GuildEventController::GetTeamsInfo() const {
    return EventState ? EventState->Leaderboard : std::vector<LeaderboardTeamProfile>();
}
int GuildEventController::TeamRankNum() const {
    if (!EventState || !GuildManager::Instance().GuildMainCache) return -1;
    // The rank is simply the position in the server's list, which is not sorted here.
    const auto own = std::ranges::find(EventState->Leaderboard, TeamId(), &LeaderboardTeamProfile::TeamId);
    return own == EventState->Leaderboard.end() ? -1 : static_cast<int>(own - EventState->Leaderboard.begin());
}
const LeaderboardTeamProfile* GuildEventController::GetSelfTeamInfo() const {
    const int rank = TeamRankNum();
    // Points into EventState. SendScore replaces the board and InitEventData the whole state, so
    // the pointer must not be kept across a wait.
    return rank == -1 ? nullptr : &EventState->Leaderboard[static_cast<size_t>(rank)];
}
bool GuildEventController::HasResults() const {
    // The id check matters when the next event has begun: EventState still holds the old results
    // then, and they must not pass for those of the new one.
    return EventState && _answeredEvent == Event()->EventId && EventState->Status == EventStatus::RESULT_READY;
}
int GuildEventController::TeamScore() const {
    const LeaderboardTeamProfile* own = GetSelfTeamInfo();
    return own ? own->Score : 0;
}
int GuildEventController::GroupLeague() const {
    // The profile counts leagues from 1 and uses 0 for unknown, so 3 becomes 2 and 0 becomes -1.
    return Event()->GroupLeague - 1;
}

// Levels

void GuildEventController::UploadScore(const LevelInfo& level, const LevelStatistics& statistics) {
    // A level that doesn't count still reports 0 to the profile, but nothing is sent to the
    // server.
    if (level.Rules().HasWaves || TeamId() <= 0 || !Event()->IsActive()) return UploadScore(0, false);
    switch (Event()->EventGoal()) {
        case TeamTournamentTypes::Heart: return UploadScore(statistics.HeartCount, false);
        case TeamTournamentTypes::Dish: return UploadScore(statistics.CurDishCount, false);
        case TeamTournamentTypes::Customer: return UploadScore(statistics.CurServerCustomerCount, false);
        case TeamTournamentTypes::Gold:
            return UploadScore(level.LevelGoal() == LevelGoal::Gold ? static_cast<int>(statistics.CurGolds) : 0, false);
        default: Log::Error("A tournament of " + EnumName(Event()->EventGoal()) + " has no rule for counting");
    }
}

void GuildEventController::UploadScore(int score, bool isTotal) {
    // The profile comes first, because SendScore reads the score to send from there. What travels
    // is the profile's total, not this level's gain, so a later upload also covers one that got
    // lost.
    Event()->AfterUploadScore(score, isTotal);
    if (score != 0) SendScore().Detach();
}
Task<> GuildEventController::SendScore() {
    const int event = Event()->EventId;
    auto answer = co_await Ask(ServerHttpApi::UpdateTeamTournamentUserScore,
                               {.EventId = event, .TeamId = TeamId(), .Score = Event()->Score});
    // An answer for an event that has passed would put the wrong guilds on the board. Without
    // standings the server has still been sent the score, but there is no board to refresh.
    if (!answer || !EventState || Event()->EventId != event) co_return;
    // Only the board is renewed; status, prizes and the player's data stay as InitEventData left
    // them.
    EventState->Leaderboard = answer->Leaderboard;
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_GuildEventClaimReward);
}

// Prizes

std::vector<Reward> GuildEventController::GetSettlementRewardsByRank(int rank) const {
    if (HasResults()) return EventState->UserData.LeaderboardRewardsToClaim;
    const std::vector<RewardMap>& prizes = EventState->LeaderboardRewards;
    // A rank of -1, as TeamRankNum gives for a guild that isn't listed, falls out of the range and
    // yields no prize.
    return rank >= 0 && rank < static_cast<int>(prizes.size()) ? prizes[static_cast<size_t>(rank)] : RewardMap();
}

bool GuildEventController::CanClaimStageRewards(int stage) const {
    return !std::ranges::count(Event()->ClaimedStages, stage);
}

void GuildEventController::MarkStage(int stage) {
    // Marked here without waiting for the server, whose answer is not looked at.
    Event()->ClaimedStage(stage);
    Ask(ServerHttpApi::ClaimTeamTournamentStageRewards,
        {.EventId = Event()->EventId, .TeamId = TeamId(), .StageRewardsClaimed = stage})
        .Detach();
}

Granted GuildEventController::ClaimStageReward(const StageReward& stage) {
    if (!CanClaimStageRewards(stage.Stage) || TeamScore() < stage.Requirement) return {};
    // Marking before granting makes a second tap fail the check above, so the stage pays once.
    MarkStage(stage.Stage);
    return RewardHelper::Grant(stage.RewardsList, StageChannel);
}

// When the server has counted as many as the guild has reached, another device has taken them.
std::vector<StageReward> GuildEventController::StagesLeft(const GetTeamTournamentLeaderboardResult& answer, int teamId,
                                                          const std::vector<int>& claimed) {
    const auto own = std::ranges::find(answer.Leaderboard, teamId, &LeaderboardTeamProfile::TeamId);
    std::vector<StageReward> stages = answer.StageRewards;
    if (own == answer.Leaderboard.end()) return {};
    std::erase_if(stages, [&](const StageReward& stage) { return stage.Requirement > own->Score; });
    // This compares with all the stages reached, so it must stand before the claimed ones are
    // removed. With a score of 250 and stages at 100, 200 and 300, two are reached. If the server
    // has counted 1 and stage 1 is claimed here, stage 2 is left; after the removal 1 would be
    // compared with 1, and stage 2 would be lost.
    if (answer.UserData.StageRewardsClaimed >= std::ssize(stages)) return {};
    std::erase_if(stages, [&](const StageReward& stage) { return std::ranges::count(claimed, stage.Stage) > 0; });
    return stages;
}

std::vector<Reward> GuildEventController::TakeStageRewards() {
    std::vector<Reward> left;
    if (!HasResults()) return left;  // they may reach the next one yet
    // StagesLeft returns its own list, so marking stages as claimed doesn't disturb the loop. The
    // rewards are only collected here; the caller has to grant them.
    for (const StageReward& stage : StagesLeft(*EventState, TeamId(), Event()->ClaimedStages)) {
        MarkStage(stage.Stage);
        left.insert(left.end(), stage.RewardsList.begin(), stage.RewardsList.end());
    }
    return left;
}

Task<std::optional<Granted>> GuildEventController::ClaimLeaderBoardReward() {
    if (!HasResults()) co_return std::nullopt;  // older standings don't know the prize
    const int event = Event()->EventId;
    // The stages come first: if the answer gets lost, the prize arrives by itself, and nobody asks for them any more.
    Granted all = RewardHelper::Grant(TakeStageRewards(), StageChannel);
    const auto prize = co_await GuildServer::AskFor(
        {.Brings = EventState->UserData.LeaderboardRewardsToClaim, .Channel = PrizeChannel, .Count = event},
        ServerHttpApi::ClaimTeamTournamentLeaderboardRewards, {.EventId = event, .TeamId = TeamId()});
    if (!prize.Answer) {
        // The stages are already granted, but the caller gets nothing back to show, so they are
        // handed over for showing later.
        Claims::ShowLater(all);
        co_return std::nullopt;
    }
    all.Add(prize.Brought);
    co_return all;
}
// A claim may be settled when another event is already running; comparing the ids keeps the old
// prize from marking the new event as claimed.
REGISTER(ClaimSettled{GuildEventController::PrizeChannel, [](int event) {
                          if (Event()->EventId == event) Event()->ClaimLeaderBoardReward();
                      }});

std::string GuildEventController::GetLeagueName(int league, bool hasSuffix) {
    static constexpr const char* Keys[] = {"GUILD_GRADE_WOODEN",  "GUILD_GRADE_IRON", "GUILD_GRADE_BRONZE",
                                           "GUILD_GRADE_SILVER",  "GUILD_GRADE_GOLD", "GUILD_GRADE_CRYSTAL",
                                           "GUILD_GRADE_CHAMPION"};
    // League 2 with the suffix looks up GUILD_GRADE_BRONZE_LEAGUE. The -1 of an unknown league and
    // anything from 7 up give an empty name.
    if (league < 0 || league >= static_cast<int>(std::size(Keys))) return "";
    return StringUtils::GetLocalizedText(std::string(Keys[league]) + (hasSuffix ? "_LEAGUE" : ""));
}

}  // namespace Game
