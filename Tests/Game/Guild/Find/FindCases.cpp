// Guilds with long names and members from everywhere, for the tests that look at every window.
#include "Engine/Platform/Device.h"
#include "Game/Guild/Find/GuildInfoWindow.h"
#include "Game/Guild/Find/PlayerInfoWindow.h"
#include "Game/Server/DataModels/Team.h"
#include "Tests/Game/AnsweringServer.h"
#include "Tests/Game/Guild/GuildLobby.h"
#include "Tests/Game/WindowCase.h"

namespace Game {
namespace {

// Given to the listed guilds with an odd index and to the player's own, so a layout meets it
// beside the lobby's shorter name.
constexpr const char* Longest = "Widerborstige Nudeln";

// The fields of several answers, written out as one JSON text. The type of TeamProfile is spelled
// with its namespace because the member's own name hides it.
struct Answers {
    std::vector<TeamProfile> JoinableTeams;
    std::vector<TeamRequest> TeamRequests;
    Game::TeamProfile TeamProfile;
    std::vector<TeamMemberProfile> TeamMembers;
    RECORD(Answers, JoinableTeams, TeamRequests, TeamProfile, TeamMembers)
};

// The returned pointer owns the server, so the caller must hold it for as long as windows ask. The
// static_cast does not check that the current device is a FakeDevice.
std::shared_ptr<void> Answering(const std::string& leader) {
    static_cast<FakeDevice&>(Device::Current()).NetworkNow = NetworkKind::Local;
    const TeamLobby lobby = *LobbyOfEight().TeamLobby;
    Answers answers;
    // Guild 101, at i = 1, has the long name, is open, demands 35 and wears logo 8 in frame 2. The
    // guilds at 0 and 3 are closed.
    for (int i = 0; i < 6; ++i) {
        TeamProfile guild = lobby.TeamProfile;
        guild.TeamId = 100 + i;
        guild.Name = i % 2 ? Longest : guild.Name;
        guild.Type = i % 3 ? "Open" : "Close";
        guild.Emblem = {.Logo = 7 + i, .LogoColor = i, .Frame = 1 + i, .FrameColor = 3 + i, .BgColor = 11 - i};
        guild.League = 2 + i;
        guild.Requirement = i * 35;
        guild.Activity = 12345 * i;
        answers.JoinableTeams.push_back(guild);
    }
    answers.TeamProfile = lobby.TeamProfile;
    answers.TeamProfile.Name = Longest;
    answers.TeamProfile.Description =
        "Wir rühren schon vor dem Frühstück und lassen nichts anbrennen außer dem Toast von gestern Abend";
    answers.TeamProfile.OwnerId = leader;
    answers.TeamMembers = lobby.TeamMembers;
    // Assigning through the base reference fills only the member's part of the request. The id is
    // the count before the push, so the eight requests get 0 to 7.
    for (const TeamMemberProfile& member : lobby.TeamMembers) {
        TeamRequest request;
        static_cast<TeamMemberProfile&>(request) = member;
        request.RequestId = static_cast<int>(answers.TeamRequests.size());
        answers.TeamRequests.push_back(request);
    }
    return std::make_shared<AnsweringServer>(ToJsonText(answers, FieldNames::Wire));
}

std::shared_ptr<void> AmongGuilds() {
    return Answering("member-Rosa");
}
// The server names "me" as owner, the same id that InGuild gives the player. A pair destroys its
// second half first, so the server is let go before the guild.
std::shared_ptr<void> Leading() {
    return std::make_shared<std::pair<std::shared_ptr<void>, std::shared_ptr<void>>>(InGuild(), Answering("me"));
}

PlayerInfoWindowParamter Rosa() {
    auto rosa = std::make_shared<UserProfile>(LobbyOfEight().TeamLobby->TeamMembers[1]);
    rosa->PetId = 26002001;
    rosa->Levels = 21;
    rosa->Stars = 214;
    return {.RoleInfo = rosa, .ShowKitOutBtn = true};
}

REGISTER(WindowCase{"GuildSearchWindow", {}, Place::Town, AmongGuilds});
REGISTER(WindowCase{"GuildInfoWindow", GuildInfoWindowParameter{101}, Place::Town, AmongGuilds});
// 12 is the team id set in LobbyOfEight; 101 above is one of the guilds made in Answering.
REGISTER(WindowCase{"GuildInfoWindow", GuildInfoWindowParameter{12}, Place::Town, Leading, "OfTheLeader"});
REGISTER(WindowCase{"GuildApplyWindow", {}, Place::Town, Leading});
REGISTER(WindowCase{"GuildEditWindow"});
REGISTER(WindowCase{"GuildEditWindow", {}, Place::Town, InGuild, "OfTheLeader"});
REGISTER(WindowCase{"PlayerInfoWindow", Rosa()});

}  // namespace
}  // namespace Game
