/*
 * Checks the server's rules for guilds by plain requests: who may join, lead, write, read and
 * claim. The tests log in their people, bring a guild about, mostly with Found and Join, and then
 * ask in turn as one or another of them. Ask serves where the answer matters and Try where the
 * code does, 0 meaning done. Rules that depend on time are reached by moving Here.Time, the
 * server's clock, and what is pushed to members is caught by a Listener.
 */
#include "Tests/GameServer/GuildTest.h"

#include <algorithm>

namespace GameServer {
namespace {

using namespace ServerHttpApi;
using Names = std::vector<std::string>;
// Try gives plain numbers, so the codes are turned into int once. NotHis is what comes back when
// the user id in a request is not that of the ticket.
constexpr int NotHis = static_cast<int>(ServerErrorCodes::Unknown);
constexpr int NotMet = static_cast<int>(ServerErrorCodes::RequirementNotMet);
constexpr int NoMember = static_cast<int>(ServerErrorCodes::UserNotInTeam);

TEST_F(GuildTest, IsFoundedFoundJoinedAndLeft) {
    const Person ann = Come("Ann"), ben = Come("Ben");
    EXPECT_FALSE(Ask(ann, GetTeamLobby)->TeamLobby);
    const int soup = Found(ann);
    // The request is empty and its missing name alone would give RequirementNotMet, so membership
    // has to be looked at before the name.
    EXPECT_EQ(Try(ann, CreateTeam, {}), static_cast<int>(ServerErrorCodes::UserAlreadyInAnotherTeam));

    SearchTeamRequest search;
    // Capitals don't matter and a part is enough: this must find Soup kitchen.
    search.SearchText = "KITCHEN";
    search.Limit = 20;
    ASSERT_EQ(Ask(ben, SearchTeam, search)->Teams.size(), 1u);
    const auto joinable = Ask(ben, GetJoinableTeams)->JoinableTeams;
    EXPECT_TRUE(std::ranges::count(joinable, soup, &TeamBasicProfile::TeamId));
    Join(ben, soup);
    const TeamLobby lobby = *Ask(ben, GetTeamLobby)->TeamLobby;
    EXPECT_EQ(lobby.TeamProfile.Name, "Soup kitchen");
    EXPECT_EQ(lobby.TeamProfile.OwnerId, ann.Id);
    EXPECT_EQ(lobby.TeamProfile.Size, static_cast<int>(lobby.TeamMembers.size()));
    EXPECT_EQ(People(ben, soup), (Names{"Ann", "Ben"}));

    EXPECT_TRUE(Ask(ann, LeaveTeam, Of<LeaveTeamRequest>(soup)));
    EXPECT_EQ(Ask(ben, GetTeamLobby)->TeamLobby->TeamProfile.OwnerId, ben.Id) << "somebody has to lead";
    EXPECT_TRUE(Ask(ben, LeaveTeam, Of<LeaveTeamRequest>(soup)));
    EXPECT_EQ(Try(ben, GetTeamDetails, Of<GetTeamDetailsRequest>(soup)),
              static_cast<int>(ServerErrorCodes::TeamNotExist));
}

TEST_F(GuildTest, OnlyItsLeaderDecides) {
    const Person ann = Come("Ann"), ben = Come("Ben"), eve = Come("Eve"), stranger = Come("Otto");
    const int soup = Found(ann);
    Join(ben, soup);
    Join(eve, soup);
    // UserId says who is to go. Ask fills it in only when it is empty, so here it stays Ben's
    // while the ticket is that of whoever asks.
    auto remove = Of<LeaveTeamRequest>(soup);
    remove.UserId = ben.Id;
    auto promote = Of<AssignTeamOwnerRequest>(soup);
    promote.NewOwnerId = eve.Id;
    auto edit = Of<UpdateTeamProfileRequest>(soup);
    edit.Name = "Cake kitchen";
    edit.Type = "Close";
    for (const Person& other : {eve, stranger}) {
        EXPECT_TRUE(Try(other, LeaveTeam, remove));
        EXPECT_TRUE(Try(other, AssignTeamOwner, promote));
        EXPECT_TRUE(Try(other, UpdateTeamProfile, edit));
    }
    // Eve's ticket with Ann's id: the ticket decides, not what the request claims.
    auto forged = edit;
    forged.UserId = ann.Id;
    EXPECT_EQ(Try(eve, UpdateTeamProfile, forged), NotHis);
    EXPECT_EQ(People(ann, soup), (Names{"Ann", "Ben", "Eve"}));

    EXPECT_EQ(Try(ann, UpdateTeamProfile, edit), 0);
    EXPECT_EQ(Try(ann, LeaveTeam, remove), 0);
    // Ann can hand the guild only to a member. Once Eve has it, Ann's own edit, which was fine a
    // moment ago, is refused.
    promote.NewOwnerId = stranger.Id;
    EXPECT_EQ(Try(ann, AssignTeamOwner, promote), NoMember);
    promote.NewOwnerId = eve.Id;
    EXPECT_EQ(Try(ann, AssignTeamOwner, promote), 0);
    EXPECT_EQ(Try(ann, UpdateTeamProfile, edit), NotMet);
    const TeamProfile now = Ask(eve, GetTeamLobby)->TeamLobby->TeamProfile;
    EXPECT_EQ(now.Name, "Cake kitchen");
    EXPECT_EQ(now.OwnerId, eve.Id);
    EXPECT_EQ(People(ann, soup), (Names{"Ann", "Eve"}));
}

TEST_F(GuildTest, AClosedOneIsAskedFirst) {
    const Person ann = Come("Ann"), ben = Come("Ben"), eve = Come("Eve");
    const int soup = Found(ann, "Close"), cake = Found(eve, "Close");
    EXPECT_EQ(Try(ben, JoinTeam, Of<JoinTeamRequest>(soup)), static_cast<int>(ServerErrorCodes::TeamNotOpen));
    EXPECT_EQ(Try(ben, RequestTeams, {.Teams = {soup, cake}}), 0);
    EXPECT_TRUE(Ask(ben, GetTeamDetails, Of<GetTeamDetailsRequest>(soup))->IsRequested);
    EXPECT_EQ(Ask(ben, GetTeamRequests, Of<GetTeamRequestsRequest>(soup))->TeamRequests.size(), 1u) << "his own";
    EXPECT_EQ(Ask(eve, GetTeamRequests, Of<GetTeamRequestsRequest>(soup))->TeamRequests.size(), 0u)
        << "no business of hers";
    ASSERT_EQ(Ask(ann, GetTeamRequests, Of<GetTeamRequestsRequest>(soup))->TeamRequests.size(), 1u);

    auto reject = Of<RejectRequestRequest>(soup);
    reject.UserId = ben.Id;
    // Eve leads a guild, but not this one. After Ann's no the request is used up, so an approval
    // needs a new one.
    EXPECT_NE(Try(eve, RejectRequest, reject), 0);
    EXPECT_EQ(Try(ann, RejectRequest, reject), 0);
    auto approve = Of<ApproveRequestRequest>(soup);
    approve.ApprovedUserId = ben.Id;
    EXPECT_NE(Try(ann, ApproveRequest, approve), 0) << "he was told no";

    EXPECT_EQ(Try(ben, RequestTeams, {.Teams = {soup}}), 0);
    EXPECT_EQ(Ask(ann, ApproveRequest, approve)->ApprovedUser.DisplayName, "Ben");
    EXPECT_EQ(People(ann, soup), (Names{"Ann", "Ben"}));
    // Ben is in a guild by now, so Eve can no longer let him into hers on his earlier request.
    approve.TeamId = cake;
    EXPECT_EQ(Try(eve, ApproveRequest, approve), static_cast<int>(ServerErrorCodes::UserAlreadyInAnotherTeam));
}

TEST_F(GuildTest, WhoIsInvitedMayComeInAClosedOneToo) {
    const Person ann = Come("Ann"), ben = Come("Ben"), eve = Come("Eve");
    const int soup = Found(ann, "Close");
    auto invite = Of<InviteUsersRequest>(soup);
    invite.Users = {eve.Id};
    EXPECT_NE(Try(ben, InviteUsers, invite), 0);
    EXPECT_EQ(Try(ann, InviteUsers, invite), 0);
    ASSERT_EQ(Ask(eve, GetTeamLobby)->InvitingTeams.size(), 1u);
    auto join = Of<JoinTeamRequest>(soup);
    // The flag is set by the one who asks, so alone it must not open a closed guild; Ben has no
    // invitation.
    join.IsInvited = true;
    EXPECT_NE(Try(ben, JoinTeam, join), 0) << "he only says so";
    EXPECT_EQ(Try(eve, AcceptInvitation, Of<AcceptInvitationRequest>(soup)), 0);
    EXPECT_EQ(People(ann, soup), (Names{"Ann", "Eve"}));
}

TEST_F(GuildTest, RefusesNamesAndTextsThatNobodyShouldRead) {
    const Person ann = Come("Ann");
    CreateTeamRequest guild;
    guild.Type = "Open";
    // Empty, blank, marked up, broken over lines or rude: all are refused alike. As no attempt
    // succeeds, Ann stays without a guild and each name is judged for itself.
    for (const char* name : {"", "  ", "[b]Soup[/b]", "<Soup>", "So\nup", "shit"}) {
        guild.Name = name;
        EXPECT_EQ(Try(ann, CreateTeam, guild), NotMet) << name;
    }
    guild.Name = std::string(100, 'x');
    EXPECT_EQ(Try(ann, CreateTeam, guild), NotMet);
    guild.Name = "Käse 奶酪";
    EXPECT_EQ(Try(ann, CreateTeam, guild), 0);
    const int cheese = Ask(ann, GetTeamLobby)->TeamLobby->TeamProfile.TeamId;
    // Say gives 0 for a refusal. The chat turns away the empty, the overlong and control
    // characters, but takes tags, which a name may not have, and keeps them letter for letter.
    for (const std::string& text : {std::string(), std::string(2000, 'x'), std::string("\x01")})
        EXPECT_EQ(Say(ann, cheese, text), 0);
    EXPECT_NE(Say(ann, cheese, "[color=#f00]plain[/color]"), 0);
    EXPECT_EQ(Texts(ann, cheese), Names{"[color=#f00]plain[/color]"});
}

TEST_F(GuildTest, ItsChatIsReadByMembersAlone) {
    const Person ann = Come("Ann"), ben = Come("Ben"), eve = Come("Eve");
    const int soup = Found(ann), cake = Found(eve);
    Join(ben, soup);
    // The last two are refused: Ann's id with Eve's ticket, and a ticket nobody was given. Their
    // constructors wait for the refusal, so HasEnded can be read at once.
    const Listener annHears(Here, ann.Id, ann.Ticket), benHears(Here, ben.Id, ben.Ticket),
        eveHears(Here, eve.Id, eve.Ticket), forged(Here, ann.Id, eve.Ticket), wrong(Here, ann.Id, "no ticket");
    EXPECT_TRUE(forged.HasEnded);
    EXPECT_TRUE(wrong.HasEnded);
    bool isOpen = false, isSentAway = false;
    WebSocket stranger;
    stranger.Open("ws" + Here.Address().substr(4) + "/chat?userId=" + ann.Id,
                  {.Opened = [&] { isOpen = true; }, .Ended = [&](const std::string&) { isSentAway = true; }});
    WaitUntil([&] { return isOpen; });
    // The clock moves only when the line is open, so the minute is counted against a line that has
    // sent no ticket. The members have sent theirs and stay.
    Here.Time += 60;
    WaitUntil([&] { return isSentAway; });
    EXPECT_TRUE(isSentAway) << "who doesn't say who he is";
    const int id = Say(ben, soup, "Who has salt?");
    WaitUntil([&] { return !annHears.Heard.empty(); });
    ASSERT_EQ(annHears.Heard.size(), 1u);
    EXPECT_EQ(annHears.Heard[0].MsgId, id);
    EXPECT_EQ(annHears.Heard[0].SenderId, ben.Id);
    EXPECT_EQ(annHears.Heard[0].SenderName, "Ben");
    EXPECT_EQ(annHears.Heard[0].ConvertContent<MsgText>().Text, "Who has salt?");
    EXPECT_TRUE(eveHears.Heard.empty());
    EXPECT_EQ(Say(eve, soup, "I do"), 0);
    EXPECT_EQ(Try(eve, GetMessages, Of<GetMessagesRequest>(soup)), NoMember);
    EXPECT_EQ(Texts(eve, cake), Names());

    // Who is removed hears it, and nothing after that.
    auto remove = Of<LeaveTeamRequest>(soup);
    remove.UserId = ben.Id;
    EXPECT_TRUE(Ask(ann, LeaveTeam, remove));
    WaitUntil([&] { return benHears.HasEnded; });
    EXPECT_TRUE(benHears.HasEnded);
    EXPECT_EQ(benHears.Heard.back().ConvertContent<MsgMemberChange>().Event, MemberChangeEvent::LEAVE);
    EXPECT_EQ(benHears.Heard.back().SenderId, ben.Id);
}

TEST_F(GuildTest, ItsChatIsReadPageByPage) {
    const Person ann = Come("Ann");
    const int soup = Found(ann);
    std::vector<int> said;
    for (int i = 0; i < 30; ++i) said.push_back(Say(ann, soup, std::to_string(i)));
    auto page = Of<GetMessagesRequest>(soup);
    std::vector<int> read;
    // The first page is the newest. Each next one is asked for with the oldest id so far and Past,
    // and must leave that message out, or the loop would not end. With ids 1 to 30 the pages are
    // 11 to 30, then 1 to 10, then none.
    for (std::vector<TeamMessage> messages; !(messages = Ask(ann, GetMessages, page)->Messages).empty();) {
        EXPECT_LE(messages.size(), 20u);
        EXPECT_TRUE(std::ranges::is_sorted(messages, {}, &TeamMessage::MsgId));
        // Within a page ids rise while the pages go back in time, so each is read backwards; the
        // whole then runs from newest to oldest and is turned round once.
        for (size_t i = messages.size(); i-- > 0;)
            if (messages[i].SenderId == ann.Id && messages[i].MsgType == MsgTypes::TEXT)
                read.push_back(messages[i].MsgId);
        page.MsgId = messages[0].MsgId;
        page.Past = true;
    }
    std::ranges::reverse(read);
    EXPECT_EQ(read, said);
}

TEST_F(GuildTest, MembersSendEachOtherHearts) {
    const Person ann = Come("Ann"), ben = Come("Ben");
    const int soup = Found(ann);
    Join(ben, soup);
    const Listener annHears(Here, ann.Id, ann.Ticket);
    const int id = Ask(ann, ServerHttpApi::SendHeartHelpRequest, Of<SendHeartHelpRequestRequest>(soup))->MsgId;
    // With ServerHttpApi opened above, SendHeartHelpRequest names both an operation and the
    // request of another one, so either is spelled out in full.
    auto help = Of<Game::SendHeartHelpRequest>(soup);
    help.MsgId = id;
    EXPECT_NE(Try(ann, SendHeartHelp, help), 0) << "nobody helps himself";
    EXPECT_EQ(Try(ben, SendHeartHelp, help), 0);
    EXPECT_NE(Try(ben, SendHeartHelp, help), 0) << "one from each";
    // Two messages: the request itself and, after Ben's heart, the same request with its helper.
    WaitUntil([&] { return annHears.Heard.size() == 2; });
    EXPECT_EQ(annHears.Heard.back().ConvertContent<MsgHeartHelp>().Helpers, Names{ben.Id});

    const auto requests = *Ask(ann, GetHelpRequsts, Of<GetHelpRequestsRequest>(soup));
    EXPECT_EQ(requests.Messages.size(), 1u);
    EXPECT_EQ(requests.MessageCountWithHearts, 1);
    auto claim = Of<ClaimHeartHelpRequest>(soup);
    claim.MsgId = id;
    // Hearts wait until the one who asked takes them: the count of requests with hearts falls from
    // 1 to 0, and neither Ben nor a second try gets any.
    claim.Helps = 1;
    EXPECT_NE(Try(ben, ClaimHeartHelp, claim), 0);
    EXPECT_EQ(Ask(ann, ClaimHeartHelp, claim)->MessageCountWithHearts, 0);
    EXPECT_NE(Try(ann, ClaimHeartHelp, claim), 0) << "it is taken";
}

TEST_F(GuildTest, MembersCheckInOnceADayAndShareWhatTheyReach) {
    const Person ann = Come("Ann"), ben = Come("Ben"), eve = Come("Eve");
    const int soup = Found(ann);
    Join(ben, soup);
    Join(eve, soup);
    auto claim = Of<ClaimTeamCheckinRewardsRequest>(soup);
    claim.StageClaimed = Ask(ann, GetTeamCheckin, Of<GetTeamCheckinRequest>(soup))->CheckinStageRewards[0].Stage;
    auto checkin = Of<TeamCheckinRequest>(soup);
    checkin.CheckinType = CheckinTypes::CHECKIN_GEM;
    EXPECT_EQ(Ask(ann, ServerHttpApi::TeamCheckin, checkin)->TeamCheckin.CanCheckin, false);
    EXPECT_EQ(Try(ann, ServerHttpApi::TeamCheckin, checkin), static_cast<int>(ServerErrorCodes::AlreadyCheckedIn));
    // Ann's check-in has reached the stage for the guild, but a reward goes to those who have
    // checked in themselves.
    EXPECT_EQ(Try(ben, ClaimTeamCheckinRewards, claim), static_cast<int>(ServerErrorCodes::UserNotTeamCheckInYet));
    EXPECT_EQ(Try(ben, ServerHttpApi::TeamCheckin, checkin), 0);
    for (const Person& member : {ann, ben}) {
        EXPECT_EQ(Try(member, ClaimTeamCheckinRewards, claim), 0);
        EXPECT_EQ(Try(member, ClaimTeamCheckinRewards, claim), NotMet);
    }
    // Another guild gives him nothing twice, until tomorrow.
    EXPECT_TRUE(Ask(ben, LeaveTeam, Of<LeaveTeamRequest>(soup)));
    const int cake = Found(ben);
    checkin.TeamId = cake;
    EXPECT_EQ(Try(ben, ServerHttpApi::TeamCheckin, checkin), static_cast<int>(ServerErrorCodes::AlreadyCheckedIn));
    // A day is 86400 seconds: from Monday at ten to Tuesday at ten.
    Here.Time += 86400;
    EXPECT_EQ(Try(ben, ServerHttpApi::TeamCheckin, checkin), 0);

    EXPECT_EQ(Try(ann, ClaimTeamWeeklyRewards, Of<ClaimTeamWeeklyRewardsRequest>(soup)), 0);
    EXPECT_EQ(Try(ann, ClaimTeamWeeklyRewards, Of<ClaimTeamWeeklyRewardsRequest>(soup)), NotMet);
    EXPECT_TRUE(Ask(ann, GetTeamLobby)->TeamLobby->TeamWeeklyRewards.Claimed);
    // Seven days on it is Tuesday of the next week, and the weekly reward can be claimed afresh.
    Here.Time += 7 * 86400;
    EXPECT_EQ(Try(ann, ClaimTeamWeeklyRewards, Of<ClaimTeamWeeklyRewardsRequest>(soup)), 0);
}

TEST_F(GuildTest, NoExperienceIsLostAndNewLevelsBringGifts) {
    const Person ann = Come("Ann"), ben = Come("Ben");
    const int soup = Found(ann);
    Join(ben, soup);
    const int before = Ask(ann, GetTeamLobby)->TeamLobby->TeamProfile.Xp;
    auto add = Of<AddTeamXpRequest>(soup);
    // Both send the same outdated sum. The server must add the gains to its own: before + 150,
    // still level 1, then before + 300, level 2. Taking the sent sum as the base would lose Ann's
    // 150.
    add.Xp = before;  // as both still believe
    add.AddXp = 150;
    EXPECT_EQ(Ask(ann, AddTeamXp, add)->Lv, 1);
    const AddTeamXpResult reached = *Ask(ben, AddTeamXp, add);
    EXPECT_EQ(reached.Xp, before + 300);
    EXPECT_EQ(reached.Lv, 2);
    EXPECT_GT(reached.NextLvXp, reached.Xp);
    add.AddXp = -100;
    EXPECT_EQ(Try(ann, AddTeamXp, add), NotMet);

    const auto gifts = Ask(ann, GetMessagesWithGifts, Of<GetMessagesRequest>(soup))->Messages;
    ASSERT_EQ(gifts.size(), 1u);
    auto claim = Of<ClaimMessageGiftsRequest>(soup);
    claim.MsgId = gifts[0].MsgId;
    for (const Person& member : {ann, ben}) {
        EXPECT_EQ(Try(member, ClaimMessageGifts, claim), 0);
        EXPECT_EQ(Try(member, ClaimMessageGifts, claim), NotMet);
    }
    // The minute puts Eve's joining after the gift, which is what shuts her out.
    Here.Time += 60;
    const Person eve = Come("Eve");
    Join(eve, soup);
    EXPECT_EQ(Try(eve, ClaimMessageGifts, claim), NotMet) << "it was for those who were there";
}

}  // namespace
}  // namespace GameServer
