// A guild's busy day, answered by a server that answers everything alike.
#pragma once

#include "Engine/Platform/Device.h"
#include "Game/Server/DataModels/Team.h"
#include "Tests/Game/AnsweringServer.h"
#include "Tests/Game/Guild/GuildLobby.h"

namespace Game {

// Every request gets the same text, so the fields that different readers look for stand side by
// side in one record, and one day serves the sign window and the ranking alike.
struct GuildDay {
    std::vector<TeamBasicProfile> Leaderboard;
    Game::TeamCheckin TeamCheckin;
    std::vector<CheckInStageReward> CheckinStageRewards;
    std::vector<RewardMap> CheckinRewards;
    RECORD(GuildDay, Leaderboard, TeamCheckin, CheckinStageRewards, CheckinRewards)
};

// Whoever calls this must keep the result for as long as the day shall last: it owns both the
// guild and the server.
inline std::shared_ptr<void> GuildDayOf(bool hasCheckedIn) {
    static_cast<FakeDevice&>(Device::Current()).NetworkNow = NetworkKind::Local;
    GuildDay answers;
    for (int i = 0; i < 30; ++i) {
        TeamBasicProfile guild = LobbyOfEight().TeamLobby->TeamProfile;
        // The row at index 20 keeps the lobby's own TeamId, so the ranking contains the player's
        // guild; the others get 100 to 129, with 120 left out.
        guild.TeamId = i == 20 ? guild.TeamId : 100 + i;
        guild.Name = i % 2 ? "Widerborstige Nudeln" : guild.Name;
        // Logo and Frame count from 1, the colours from 0 to 11. LogoColor and BgColor add up to
        // 11, an odd number, so a logo never has the colour number of its background: i = 13 gives
        // 1 and 10.
        guild.Emblem = {.Logo = 1 + i % 12,
                        .LogoColor = i % 12,
                        .Frame = 1 + i % 6,
                        .FrameColor = (3 + i) % 12,
                        .BgColor = 11 - i % 12};
        guild.League = 1 + i % 7;
        // Falls from 123456 to 4115, so the rows are in order already.
        guild.Activity = 123456 / (i + 1);
        answers.Leaderboard.push_back(guild);
    }
    answers.TeamCheckin = {.ResetTime = TimeKit::GetServerUnixTime() + 40000,
                           .TeamSize = 30,
                           .CheckinMemberCount = 4,
                           .CheckinPoints = 6,
                           .CanCheckin = !hasCheckedIn,
                           .CheckinType = hasCheckedIn ? CheckinTypes::CHECKIN_ADS : CheckinTypes::NOT_CHECKIN};
    // With 6 points the day lies between the stages 5 and 7. Later on, stage 3 is claimed, 5 is
    // reached but unclaimed, and 7 and 9 are still ahead.
    if (hasCheckedIn) answers.TeamCheckin.ClaimedStages = {3};
    answers.CheckinStageRewards = {{3, RewardMap{{1101000, 3}}},
                                   {5, RewardMap{{1100400, 10}}},
                                   {7, RewardMap{{1101000, 5}}},
                                   {9, RewardMap{{12010011, 1}}}};
    answers.CheckinRewards = {RewardMap{{1101000, 2}}, RewardMap{{1101000, 4}},
                              RewardMap{{1101000, 10}, {12010011, 1}}};
    // A shared_ptr<void> still destroys what it was made with. The pair lets go of its second
    // member first, so the server's handle is released before the guild's.
    return std::make_shared<std::pair<std::shared_ptr<void>, std::shared_ptr<void>>>(
        InGuild(), std::make_shared<AnsweringServer>(ToJsonText(answers, FieldNames::Wire)));
}
inline std::shared_ptr<void> InTheMorning() {
    return GuildDayOf(false);
}
inline std::shared_ptr<void> LaterThatDay() {
    return GuildDayOf(true);
}

}  // namespace Game
