// Rankings with players in them, for the tests that look at every window.
#include "Game/Server/DataModels/Leaderboard.h"
#include "Game/Server/DataModels/RankEvent.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"
#include "Tests/Game/Activity/WholeCalendar.h"
#include "Tests/Game/Guild/Event/EventWorld.h"
#include "Tests/Game/RunningGame.h"
#include "Tests/Game/WindowCase.h"

namespace Game {
namespace {

// The pointer to a member says which figure to fill, so one function serves both the world's
// ranking and the events.
template <class Player>
std::vector<Player> Players(int Player::*score) {
    std::vector<Player> players;
    // Kept in a variable because the loop below walks through a list inside it, which has to live
    // until the loop ends.
    const GetTeamLobbyResult lobby = LobbyOfEight();
    for (const TeamMemberProfile& member : lobby.TeamLobby->TeamMembers) {
        Player& player = players.emplace_back();
        // Copies just the part that both types share; country, position and figure are filled in
        // afterwards.
        static_cast<UserProfile&>(player) = member;
        player.CountryCode = "DE";
        player.Position = static_cast<int>(players.size());
        // Falls by 150 with each position: 1090 for the first, 40 for the eighth.
        player.*score = 1240 - 150 * player.Position;
    }
    return players;
}

std::shared_ptr<void> TheWorld() {
    return InGuildWith(GetLeaderboardResult{Players(&UserLeaderboardEntry::StatValue)});
}

// The status is a template argument, so that each instance is a function without parameters, as
// WindowCase takes it.
template <EventStatus Status>
std::shared_ptr<void> AnEvent() {
    GetRankEventLeaderboardResult answer;
    answer.Status = Status;
    answer.Leaderboard = Players(&LeaderboardUserProfile::Score);
    // Rewards for the first three positions. The stages below are given as number, needed score
    // and rewards.
    answer.LeaderboardRewards = {{Reward{1100100, 12}, Reward{12010011, 1}}, {Reward{1100100, 8}}, {Reward{1100100, 4}}};
    answer.StageRewards = {{1, 10, {Reward{1100300, 60}}}, {2, 30, {Reward{12010011, 1}}}, {3, 60, {Reward{1100100, 6}}}};
    AnnounceCalendar(RunningGame::BuiltContent());
    // Done after the announcement, since an event with a new id starts with a score of 0. A score
    // of 4 lies below the first stage, which needs 10.
    for (LeaderBoardActivity* event :
         {static_cast<LeaderBoardActivity*>(Profile<SmileyRankProfile>().Get()),
          static_cast<LeaderBoardActivity*>(Profile<ChampionRankProfile>().Get())})
        event->Score = 4;
    return InGuildWith(answer);
}

// The ranking windows get a running event, and the Top windows one whose results are ready.
REGISTER(WindowCase{"GlobalRankWindow", {}, Place::Town, TheWorld});
REGISTER(WindowCase{"SmileyRankWindow", {}, Place::Town, AnEvent<EventStatus::ACTIVE>});
REGISTER(WindowCase{"ChampionRankWindow", {}, Place::Town, AnEvent<EventStatus::ACTIVE>});
REGISTER(WindowCase{"SmileyRankTopWindow", {}, Place::Town, AnEvent<EventStatus::RESULT_READY>});
REGISTER(WindowCase{"ChampionRankTopWindow", {}, Place::Town, AnEvent<EventStatus::RESULT_READY>});

}  // namespace
}  // namespace Game
