// A busy guild day, for the tests that look at every window.
#include "Game/Server/DataModels/TeamMessage.h"
#include "Tests/Game/Guild/Sign/GuildDay.h"
#include "Tests/Game/WindowCase.h"

namespace Game {
namespace {

// The inbox asks for its two pages separately, and gets the same.
std::shared_ptr<void> Inbox(const std::vector<TeamMessage>& messages, bool isPresent) {
    static_cast<FakeDevice&>(Device::Current()).NetworkNow = NetworkKind::Local;
    GetMessagesResult answer;
    answer.Messages = messages;
    auto guild = InGuild();
    // The flag goes straight into the profile, as the answer carries nothing but messages;
    // Presents sets it and Hearts clears it.
    Profile<GuildInformationProfile>()->NeedShowGiftCanClaimRedPoint = isPresent;
    return std::make_shared<std::pair<std::shared_ptr<void>, std::shared_ptr<void>>>(
        guild, std::make_shared<AnsweringServer>(ToJsonText(answer, FieldNames::Wire)));
}
// Three requests from "me" with one, three and five helpers beside a fixed 5, so the row is seen
// with few helpers and with as many as that number.
std::shared_ptr<void> Hearts() {
    std::vector<TeamMessage> messages(3);
    for (int i = 0; i < 3; ++i) {
        TeamMessage& message = messages[static_cast<size_t>(i)];
        message.MsgId = i + 1;
        message.MsgType = MsgTypes::HEART_REQUEST;
        message.SenderId = "me";
        std::vector<std::string> helpers(static_cast<size_t>(i) * 2 + 1, "member-Rosa");
        message.Content = TeamMessage::ToContent(MsgHeartHelp{helpers, 5, i});
    }
    return Inbox(messages, false);
}
// Thirty messages make a list of two kinds: every third, from index 0 on, is a level-up, which
// gives ten of them with the levels 2, 5 and so on up to 29. These have no sender, so the window
// must do without a name there, while the twenty purchases bring a long one.
std::shared_ptr<void> Presents() {
    std::vector<TeamMessage> messages(30);
    for (int i = 0; i < 30; ++i) {
        TeamMessage& message = messages[static_cast<size_t>(i)];
        const bool isLevel = i % 3 == 0;
        message.MsgId = i + 1;
        message.MsgType = isLevel ? MsgTypes::TEAM_LEVEL_UP : MsgTypes::PURCHASE;
        message.SenderId = isLevel ? "" : "member-Maximiliane K.";
        message.SenderName = isLevel ? "" : "Maximiliane K.";
        message.Gifts = {{1101000, 10}};
        message.Content = isLevel ? TeamMessage::ToContent(MsgTeamLevelUp{i + 2})
                                  : TeamMessage::ToContent(MsgPurchase{"GUILD_SALE_1"});
    }
    return Inbox(messages, true);
}

REGISTER(WindowCase{"GuildSignWindow", {}, Place::Town, InTheMorning});
// Same window and place as the case before; the text at the end tells the two apart.
REGISTER(WindowCase{"GuildSignWindow", {}, Place::Town, LaterThatDay, "Later"});
// The day's record holds the Leaderboard too, so the ranking needs no answer of its own.
REGISTER(WindowCase{"GuildRankWindow", {}, Place::Town, InTheMorning});
REGISTER(WindowCase{"GuildGiftsWindow", {}, Place::Town, Hearts});
REGISTER(WindowCase{"GuildGiftsWindow", {}, Place::Town, Presents, "Presents"});
// InGuild is handed over as it is: this case sets up no answers.
REGISTER(WindowCase{"GuildDonateWindow", {}, Place::Town, InGuild});

}  // namespace
}  // namespace Game
