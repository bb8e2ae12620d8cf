// A guild in its two events, without a real server: seven guilds at their tables, and a cupboard of four doors.
#pragma once

#include "Engine/Platform/Device.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Guild/Event/GuildChestsProfile.h"
#include "Game/Guild/Event/GuildEventController.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Tests/Game/AnsweringServer.h"
#include "Tests/Game/Guild/GuildLobby.h"

namespace Game {

// Runs since some hours and for so many more; negative ones: it is over.
inline void Schedule(ServerActivity& event, int id, double hoursLeft, double hoursSince = 40) {
    // Turns hours from now into the text form in which an event keeps its times; hours below 0 lie
    // in the past.
    auto at = [](double hours) {
        return DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddSeconds(hours * 3600));
    };
    event.EventId = id;
    // The sign is turned: 40 hours since the start gives a start 40 hours ago, and -8 gives one in
    // 8 hours.
    event.StartTime = at(-hoursSince);
    event.EndTime = at(hoursLeft);
    // The event passes for one that was fetched just now, with the current time as its last
    // update.
    event.IsDataFetched = event.IsSuccessfullyFetchedData = true;
    event.LastUpdateTime = TimeKit::GetServerTimeUtc();
}

// A board of six rivals and the player's guild. The default of 96 makes it fourth, behind 171, 120
// and 104; 180 makes it first. The first two are in the ranks to go up.
inline GetTeamTournamentLeaderboardResult SevenGuilds(int ownScore = 96) {
    GetTeamTournamentLeaderboardResult answer;
    answer.Status = EventStatus::ACTIVE;
    answer.GroupLeague = answer.League = 2;
    answer.UpRank = 2;
    answer.DownRank = 6;
    answer.StageRewards = {{1, 50, {Reward{1101000, 10}}}, {2, 150, {Reward{1101000, 20}, Reward{12010011, 1}}}};
    answer.LeaderboardRewards = {
        {Reward{1100100, 8}, Reward{1101000, 40}}, {Reward{1100100, 5}, Reward{1101000, 30}}, {Reward{1101000, 20}}};
    const char* names[] = {"The First Chair", "Widerborstige Nudeln", "One Hut",
                           "小厨师联盟",      "The Long Price",       "Needle and Ladle"};
    const int scores[] = {171, 120, 104, 61, 40, 0};
    for (int i = 0; i < 6; ++i)
        answer.Leaderboard.push_back(
            {100 + i,
             names[i],
             {.Logo = 2 + i, .LogoColor = i, .Frame = 1 + i, .FrameColor = 3 + i, .BgColor = 9 - i},
             "",
             scores[i]});
    // Taken from the same lobby as the guild the player is in, so that the row carries the
    // player's own team id.
    const TeamProfile own = LobbyOfEight().TeamLobby->TeamProfile;
    answer.Leaderboard.push_back({own.TeamId, own.Name, own.Emblem, "", ownScore});
    // Highest score first. A stable sort keeps equal scores in the order they were added, so with
    // 0 points the player's guild comes after the rival that has 0 too, and is seventh.
    std::ranges::stable_sort(answer.Leaderboard, std::greater(), &LeaderboardTeamProfile::Score);
    answer.UserData.Score = 21;
    return answer;
}

// Shares a score among the eight so that the rows differ and still add up. Each takes half of what
// is left, rounded up: 96 becomes 48, 24, 12, 6, 3, 2, 1 and 0, and 17 becomes 9, 4, 2, 1, 1 and
// then zeros.
inline GetTeamChestLeaderboardResult EightHelpers(int score = 96) {
    GetTeamChestLeaderboardResult answer;
    answer.StageRewards = {{1, 30, {Reward{1101000, 20}}},
                           {2, 80, {Reward{12010011, 1}}},
                           {3, 150, {Reward{1101000, 30}, Reward{12060161, 2}}},
                           {4, 240, {Reward{1100100, 8}}}};
    int left = score;
    const GetTeamLobbyResult lobby = LobbyOfEight();
    for (const TeamMemberProfile& member : lobby.TeamLobby->TeamMembers) {
        LeaderboardUserProfile row;
        row.UserId = member.UserId;
        row.DisplayName = member.DisplayName;
        row.Score = left - left / 2;
        left /= 2;
        answer.Leaderboard.push_back(row);
    }
    // What eight halvings leave over belongs to nobody and is taken off, so the total equals the
    // sum of the rows. Nothing is left below 256 points.
    answer.Score = score - left;
    return answer;
}

// The server answers everything with this.
template <class Result>
std::shared_ptr<void> InGuildWith(const Result& answer) {
    // The cast isn't checked at run time, so the current device has to be the fake one, as it is
    // in the window tests.
    static_cast<FakeDevice&>(Device::Current()).NetworkNow = NetworkKind::Local;
    // One handle holds the guild and the server. A pair destroys its second member first, so the
    // server goes before the guild.
    return std::make_shared<std::pair<std::shared_ptr<void>, std::shared_ptr<void>>>(
        InGuild(), std::make_shared<AnsweringServer>(ToJsonText(answer, FieldNames::Wire)));
}

}  // namespace Game
