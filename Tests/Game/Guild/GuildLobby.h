// The player in a guild of eight, without a server: what windows show that only need the lobby's last answer.
//
//     REGISTER(WindowCase{"GuildSoupWindow", {}, Place::Town, InGuild});
#pragma once

#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

// Seven faces and the player make eight. The lobby is built anew for each call, so a caller may
// change its own freely.
inline GetTeamLobbyResult LobbyOfEight() {
    struct Face {
        const char* Name;
        std::vector<int> Clothes;
        std::vector<CustomizationItem> Looks;
        int Levels, Activity, Helps, Likes;
        // Zero means online now; other values are counted back from the server's time.
        int64_t AwaySeconds;
    };
    const Face faces[] = {
        {"Rosa", {13040127, 13070105}, {}, 212, 34, 18, 7, 0},
        {"Maximiliane K.",
         {13040106, 13070106, 13080402},
         {{14050003, 1}, {14010006, -1}, {14070001, 3}},
         96,
         21,
         3,
         2,
         0},
        {"Ben", {13020107, 13030104, 13070102, 13080722, 13080226}, {}, 140, 16, 25, 11, 700},
        {"Jonna", {13020102, 13030150, 13070103}, {{14050007, 3}, {14010002, -1}, {14070001, 1}}, 88, 12, 9, 4, 7400},
        {"Otto",
         {13020113, 13030106, 13070104, 13080101},
         {{14050006, 4}, {14010004, -1}, {14070001, 0}},
         31,
         3,
         1,
         9,
         90000},
        {"小林",
         {13020105, 13030109, 13070108, 13080109},
         {{14050007, 2}, {14010003, -1}, {14070001, 0}},
         54,
         8,
         2,
         1,
         260000},
        {"Kaspar",
         {13020112, 13030105, 13070104, 13080601},
         {{14050006, 0}, {14010001, -1}, {14070001, 1}},
         20,
         1,
         0,
         0,
         900000}};
    TeamLobby lobby;
    // A reference into the lobby: what is set on guild below goes straight into the result.
    MyTeamProfile& guild = lobby.TeamProfile;
    guild.TeamId = 12;
    guild.Name = "The Open Door";
    guild.Description = "Come in, something's burning.";
    guild.Emblem = {.Logo = 1, .LogoColor = 1, .Frame = 5, .FrameColor = 10, .BgColor = 3};
    guild.MaxSize = 30;
    guild.League = 1;
    guild.Lv = 3;
    guild.Xp = 640;
    guild.NextLvXp = 1000;
    guild.Requirement = 5;
    guild.Type = "Open";
    // Read once, so that absences and resets are measured from the same moment.
    const int64_t now = TimeKit::GetServerUnixTime();
    for (const Face& face : faces) {
        TeamMemberProfile member;
        // Other code names members by these ids, such as "member-Rosa" for a guild's owner.
        member.UserId = std::string("member-") + face.Name;
        member.DisplayName = face.Name;
        for (int id : face.Clothes) member.DressUps.push_back({id});
        member.MakeUps = face.Looks;
        member.Levels = face.Levels;
        member.Activity = face.Activity;
        member.Helps = face.Helps;
        member.Likes = face.Likes;
        member.Online = face.AwaySeconds == 0;
        // The absences spread from under twelve minutes for Ben, over two hours for Jonna and 25
        // for Otto, to more than ten days for Kaspar, so that a window has short and long times to
        // show.
        member.LastOnlineTime = now - face.AwaySeconds;
        lobby.TeamMembers.push_back(member);
    }
    // Possible only after the loop, as it reads the first member. The owner is Rosa, so the player
    // is an ordinary member in this lobby.
    guild.OwnerId = lobby.TeamMembers[0].UserId;
    TeamMemberProfile me;
    me.UserId = "me";
    me.DisplayName = "Me";
    me.Levels = 41;
    me.Activity = 9;
    me.Online = true;
    // The player comes last, at index 7, without clothes or looks. Size is counted after this push
    // and gives 8.
    lobby.TeamMembers.push_back(me);
    guild.Size = static_cast<int>(lobby.TeamMembers.size());
    lobby.TeamWeeklyRewards.Rewards = {{1101000, 30}, {12010011, 1}};
    // A little over two days and seven hours ahead; the check-in resets after about five and a
    // half hours.
    lobby.TeamWeeklyRewards.ResetTime = now + 200000;
    lobby.TeamCheckin.CanCheckin = true;
    lobby.TeamCheckin.ResetTime = now + 20000;
    return {.TeamLobby = lobby};
}

// BackendId must equal the UserId of the lobby's last member, since that is how the player can be
// found among them. The profile's id and name stay set when the returned pointer goes.
inline std::shared_ptr<void> InGuild() {
    Profile<PlayerProfile>()->BackendId = "me";
    Profile<PlayerProfile>()->PlayerName = "Me";
    GuildManager& guild = GuildManager::Instance();
    // The cache is filled before the team id is passed on to the profile in the next step.
    guild.GuildMainCache = std::make_shared<GuildDataCache>(LobbyOfEight());
    Profile<GuildInformationProfile>()->SetTeamId(guild.TeamId());
    // The manager is a singleton and must not be deleted, so the pointer has a deleter of its own,
    // which only releases the cache once the last holder lets go.
    return {&guild, [](GuildManager* left) { left->ReleaseCache(); }};
}

}  // namespace Game
