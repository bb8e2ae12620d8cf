// Guilds on a server of their own: people who found, join and lead them.
#pragma once

#include "Engine/Data/WebSocket.h"
#include "Game/Server/DataModels/Team.h"
#include "Game/Server/DataModels/TeamMessage.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {

// Many people act from one process by turns: a Person is only an id and a ticket, and Ask lends
// that ticket to the one BackendSession. It isn't taken back afterwards, so whatever asks next
// without naming a person does so as the last one.
class GuildTest : public OnlineTest {
protected:
    struct Person {
        std::string Id, Ticket;
    };
    // Day 0 of Unix time was a Thursday, so day 4 was a Monday; adding 2900 whole weeks gives day
    // 20304, again a Monday.
    static constexpr int64_t Monday = (4 + 7 * 2900) * int64_t{86400};  // some week's beginning

    // 36000 seconds are ten hours: the tests begin at ten in the morning, far from midnight and
    // from the week's change.
    GuildTest() { Here.Time = Monday + 36000; }

    Person Come(const std::string& name) {
        LoginResult login = LogIn(name + "'s phone");
        Ask(AccountApi::UpdateDisplayName, {.DisplayName = name});
        return {login.PlayerId, login.SessionTicket};
    }
    template <class Operation>
    auto Ask(const Person& asking, Operation operation, typename Operation::Request request = {}) {
        BackendSession::Instance().Ticket = asking.Ticket;
        // An id already filled in is kept, which lets a test name somebody else, to remove him or
        // to pose as him.
        if (request.UserId.empty()) request.UserId = asking.Id;
        return OnlineTest::Ask(operation, request);
    }
    using OnlineTest::Ask;
    // "" when it was done, else why not.
    template <class Operation>
    int Try(const Person& asking, Operation operation, typename Operation::Request request = {}) {
        // Refused is the number of the error that met the request just made, 0 when there was
        // none.
        Ask(asking, operation, request);
        return Refused;
    }
    template <class Request>
    static Request Of(int team, Request request = {}) {
        request.TeamId = team;
        return request;
    }

    int Found(const Person& founder, const std::string& type = "Open", const std::string& name = "Soup kitchen") {
        CreateTeamRequest guild;
        guild.Name = name;
        guild.Type = type;
        guild.Description = "We stir.";
        auto result = Ask(founder, ServerHttpApi::CreateTeam, guild);
        EXPECT_TRUE(result);
        return result ? result->TeamLobby.TeamProfile.TeamId : 0;
    }
    void Join(const Person& person, int team) {
        EXPECT_TRUE(Ask(person, ServerHttpApi::JoinTeam, Of<JoinTeamRequest>(team)));
    }
    int Say(const Person& person, int team, const std::string& text) {
        auto request = Of<SendTextMessageRequest>(team);
        request.Text = text;
        auto result = Ask(person, ServerHttpApi::SendTextMessage, request);
        return result ? result->MsgId : 0;
    }
    std::vector<TeamMessage> Read(const Person& person, int team) {
        // No MsgId is given, so this is the newest page, twenty at most; a refusal looks the same
        // as an empty chat.
        auto page = Ask(person, ServerHttpApi::GetMessages, Of<GetMessagesRequest>(team));
        return page ? page->Messages : std::vector<TeamMessage>();
    }
    static bool IsCook(const std::string& id) { return id.starts_with("neighbour-"); }
    // What people have written.
    std::vector<std::string> Texts(const Person& person, int team) {
        std::vector<std::string> texts;
        for (const TeamMessage& message : Read(person, team))
            if (message.MsgType == MsgTypes::TEXT && !IsCook(message.SenderId))
                texts.push_back(message.ConvertContent<MsgText>().Text);
        return texts;
    }
    std::vector<std::string> People(const Person& asking, int team) {
        auto details = Ask(asking, ServerHttpApi::GetTeamDetails, Of<GetTeamDetailsRequest>(team));
        std::vector<std::string> names;
        if (details)
            for (const TeamMemberProfile& member : details->TeamMembers)
                if (!IsCook(member.UserId)) names.push_back(member.DisplayName);
        return names;
    }

    // What somebody hears on the chat's line.
    struct Listener {
        std::vector<TeamMessage> Heard;
        bool IsOpen = false, HasEnded = false;
        // Members are destroyed in reverse order, so the line ends before Heard, which its
        // callbacks fill. They hold this, so a Listener must stay where it was made.
        WebSocket Line;

        Listener(const Server& server, const std::string& id, const std::string& ticket) {
            Line.Open("ws" + server.Address().substr(4) + "/chat?userId=" + id,
                      {.Opened =
                           [this, ticket] {
                               IsOpen = true;
                               Line.Send(ticket);
                           },
                       .Received =
                           [this](const std::string& text) {
                               WebSokectMessage frame;
                               FromJsonText(text, frame);
                               Heard.push_back(frame.Payload);
                           },
                       .Ended = [this](const std::string&) { HasEnded = true; }});
            // Waiting for either keeps a refused line from hanging. The rest after it gives the
            // server time to judge the ticket.
            WaitUntil([this] { return IsOpen || HasEnded; });
            Rest(30);
        }
    };
};

}  // namespace GameServer
