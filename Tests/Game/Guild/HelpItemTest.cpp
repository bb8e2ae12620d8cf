/*
 * Tries the row for a request for hearts on a small layout written as text, without a window or a
 * server. Show fills the row from a message, Helpers reads back the page of each helper's place,
 * and a tap on the button reports the message's id in Claimed. The same row is filled twice, since
 * a row may be used again for another request.
 */
#include "Engine/Toolkit/UIList.h"
#include "Game/Guild/CompGuildHelpItem.h"
#include "Game/Server/DataModels/TeamMessage.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/WindowWorld.h"

namespace Game {
namespace {

class HelpItem : public WindowWorld {
protected:
    HelpItem() {
        AddContent("CommonResUIPackage");
        // The names must match those the row's class and the test look up. The five items give the
        // list its five places, the same number as the request's MaxHelp.
        AddLayout(R"(
package Inbox
component Request 900x200 class=CompGuildHelpItem
    list HelpList 600x120 cell=Helper layout=row
        item
        item
        item
        item
        item
    text Sender
    text HelpCount
    button ClaimBtn at=0,120
component Helper 100x100 class=CompHelpPlayer
    graph PlayerAvatarGraph 100x100
    controller Claimed pages=none,helped,taken)");
        // The store is made ready before the profile is used, and the layout is added before the
        // row is created from it.
        Store().Initialize();
        Profile<PlayerProfile>()->BackendId = "me";
        Row = UIPackage::Create<CompGuildHelpItem>("ui://Inbox/Request");
        Root.Add(Row);
    }
    void Show(std::vector<std::string> helpers, int claimed) {
        TeamMessage message;
        message.MsgId = 7;
        message.MsgType = MsgTypes::HEART_REQUEST;
        message.Content = TeamMessage::ToContent(MsgHeartHelp{std::move(helpers), 5, claimed});
        Row->Initialize(message, [this](int id, const Handle<UIObject>&) { Claimed = id; });
    }
    std::string Helpers() {
        auto list = Row->Need<UIList>("HelpList");
        std::string pages;
        // One page name for each place, each followed by a space, so the expected texts end with
        // one too.
        for (int i = 0; i < list->ChildCount(); ++i)
            pages += list->ChildAt(i).As<CompHelpPlayer>()->Page("Claimed") + " ";
        return pages;
    }

    Handle<CompGuildHelpItem> Row;
    int Claimed = 0;
};

TEST_F(HelpItem, ShowsWhoseHeartsStillWait) {
    // Of three helpers one heart is claimed: the first place shows taken, the next two helped, and
    // the count is 3 - 1 = 2.
    Show({"ann", "ben", "me"}, 1);
    EXPECT_EQ(Helpers(), "taken helped helped none none ");
    EXPECT_EQ(Row->Need("HelpCount")->Text(), "2");
    Tap(Row->Need("ClaimBtn"));
    EXPECT_EQ(Claimed, 7);

    // Set back so that a later report could be noticed. With no heart waiting, the tap must not
    // call back, and nothing of the first request may remain in the places.
    Claimed = 0;
    Show({}, 0);  // the same row for another request
    EXPECT_EQ(Helpers(), "none none none none none ");
    EXPECT_EQ(Row->Need("HelpCount")->Text(), "0");
    Tap(Row->Need("ClaimBtn"));
    EXPECT_EQ(Claimed, 0);
}

}  // namespace
}  // namespace Game
