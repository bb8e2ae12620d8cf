// The guild's chat in a whole game, on the real server, with others who talk.
#include "Engine/Platform/Input.h"
#include "Engine/Toolkit/UIInput.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildChatCache.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildWebSocketHandle.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/GameServer/GuildGame.h"
#include "Tests/GameServer/Relay.h"

namespace GameServer {
namespace {

// Ann founds a guild, Me joins it, and the tests then work the chat window by touch while Ann
// talks or reads by direct requests. Both share one BackendSession, whose ticket decides who is
// asking, so it has to be Me's again before the game itself asks for anything.
class GuildTalk : public GuildGame {
protected:
    static constexpr int GuildCoin = 1101000;
    const Person Ann = Come("Ann");
    int Team = 0;

    GuildTalk() {
        // Found leaves Ann's ticket in the session; without the next line the game would ask to
        // join as Ann.
        Team = Found(Ann);
        BackendSession::Instance().Ticket = Me.Ticket;
        auto joining = GuildManager::Instance().GuildJoinRequest(Team);
        EXPECT_TRUE(Until([&] { return joining.IsDone(); }));
    }
    void OpenChat() {
        BackendSession::Instance().Ticket = Me.Ticket;
        UIWindowHelper::OpenGuildWindow(GuildCenterPage::GuildChatPage);
        ASSERT_TRUE(Sees("GuildCenterWindow"));
        ASSERT_TRUE(Until([this] { return List()->Host()->IsVisible() && List()->Count() > 0; }));
        ASSERT_TRUE(Until([] { return GuildWebSocketHandle::Instance().SocketStatus(); }));
        Play(0.5);
    }
    Handle<UIComponent> Chat() { return In("GuildCenterWindow")->Need<UIComponent>("BG/Pages/GuildChatPage"); }
    Handle<UIList> List() { return Chat()->Need<UIList>("ChatList/ChatList"); }
    Handle<UIInput> Field() { return Chat()->Need<UIInput>("MessageInput"); }
    // Less than one unit from the end counts as the end: a range of 640 and a position of 639.5
    // leave 0.5.
    bool IsAtEnd() { return List()->Scroll()->Range().Y - List()->Scroll()->Position().Y < 1; }
    void Tap(const Handle<UIObject>& part) {
        BackendSession::Instance().Ticket = Me.Ticket;  // whoever asked last
        Game.Tap(part);
    }
    // Drags a finger over 22 frames: one down, twenty moves, one up. With a distance of 400 each
    // move adds 20, so the list sees a steady pull and no jump. Start and distance are in screen
    // coordinates.
    void Pull(Vec2 from, float down) {
        auto touch = [](TouchPhase phase, Vec2 at) {
            RawInput::OfFrame().Touches = {{.Phase = phase, .Position = at, .Time = Clock::UnscaledTime()}};
            Frame::Step(1.0 / 60);
            RawInput::OfFrame().Clear();
        };
        touch(TouchPhase::Down, from);
        for (int i = 1; i <= 20; ++i) touch(TouchPhase::Moved, from + Vec2{0, down * static_cast<float>(i) / 20});
        touch(TouchPhase::Up, from + Vec2{0, down});
    }
    void Write(const std::string& text) {
        Tap(Chat()->Need("InputBtn"));
        Field()->Press({Key::Text, text});
        Field()->Press({Key::Enter});
        Play(0.1);
    }
    // The newest row that shows a message of this kind.
    Handle<UIComponent> RowWith(std::string_view part) {
        // Counts down from the last child, so with three rows it tries 2, 1 and 0. Callers that go
        // straight on to Need count on there being such a row.
        for (int i = List()->ChildCount(); i-- > 0;)
            if (auto row = List()->ChildAt(i).As<UIComponent>(); row && row->Find(part)) return row;
        return nullptr;
    }
    // Compares the whole text, tags included, and looks only through the rows the list has at this
    // moment, so a message scrolled far away is not found. It gives the text's object, not the
    // row.
    Handle<UIObject> Line(const std::string& text) {
        for (const auto& row : List()->ChildrenOf<UIComponent>())
            if (auto words = row->Find("MessageText"); words && words->Text() == text) return words;
        return nullptr;
    }
    static int64_t Coins() { return Profile<CurrencyProfile>()->GetCurrencyNumById(GuildCoin); }
    int AskForHearts(const Person& who) {
        auto asked = Ask(who, ServerHttpApi::SendHeartHelpRequest, Of<SendHeartHelpRequestRequest>(Team));
        return asked ? asked->MsgId : 0;
    }
    // Asks the server as Ann, so it shows what is stored there and not what the window shows. Read
    // brings just the newest page, so an older request gives an empty answer.
    MsgHeartHelp Hearts(int request) {
        for (const TeamMessage& message : Read(Ann, Team))
            if (message.MsgId == request) return message.ConvertContent<MsgHeartHelp>();
        return {};
    }
};

TEST_F(GuildTalk, WordsArriveAsTheyWereTypedButForBadOnes) {
    OpenChat();
    Write("   ");
    // Blanks at the ends go, the six letters of the bad word become six stars, and tags and braces
    // stay as typed. The line of blanks above must not arrive at all, which is why exactly one
    // text is expected.
    Write(" What a shitty [b]soup[/b] {0} ");
    EXPECT_EQ(Texts(Ann, Team), std::vector<std::string>{"What a ****** [b]soup[/b] {0}"});
    EXPECT_TRUE(Field()->Text().empty());
    Say(Ann, Team, "[color=#ff0000]Red[/color] {1}");
    ASSERT_TRUE(Until([this] { return bool(Line("[color=#ff0000]Red[/color] {1}")); }));
    auto words = Line("[color=#ff0000]Red[/color] {1}").As<UIText>();
    // The opening tag has 15 characters, Red 3, the closing tag 8, the blank and {1} another 4, 30
    // together. Had the tag been obeyed, only 7 would be left.
    EXPECT_EQ(words->LetterCount(), 30) << "no tag of hers counts";
    EXPECT_TRUE(IsAtEnd());
}

TEST_F(GuildTalk, ARefusedMessageComesBackIntoTheField) {
    OpenChat();
    // Spoken with the player's own ticket, so these count against Me and the next line from the
    // window is refused.
    for (int i = 0; i < 60; ++i) Say(Me, Team, "Soup " + std::to_string(i));
    const int before = List()->Count();
    Write("One too many");
    EXPECT_TRUE(Until([this] { return Field()->Text() == "One too many"; }));
    EXPECT_FALSE(Line("One too many"));
    EXPECT_EQ(List()->Count(), before);
    Game.Phone.NetworkNow = NetworkKind::None;
    Field()->SetText("");
    Write("In a tunnel");
    EXPECT_EQ(Field()->Text(), "In a tunnel");
    EXPECT_FALSE(Line("In a tunnel"));
}

TEST_F(GuildTalk, WhoReadsAboveStaysThereAndFindsOlderMessages) {
    for (int i = 0; i < 45; ++i) Say(i % 2 ? Ann : Me, Team, "Line " + std::to_string(i));
    OpenChat();
    EXPECT_TRUE(IsAtEnd());
    EXPECT_FALSE(Line("Line 25"));
    UIScrollPane& scroll = *List()->Scroll();
    scroll.ScrollToTop();
    Play(0.2);
    ASSERT_TRUE(Line("Line 25"));
    const float place = Line("Line 25")->ToRoot(Vec2{}).Y;

    Say(Ann, Team, "News");
    auto hint = Chat()->Need("NewsBtn");
    EXPECT_TRUE(Until([&] { return hint->IsVisible(); }));
    EXPECT_NEAR(Line("Line 25")->ToRoot(Vec2{}).Y, place, 1);

    const int before = List()->Count();
    const Vec2 from = Game.Root.RootToScreen(List()->ToRoot(Vec2{1100, 200}));
    Pull(from, 400);
    const float pulled = Line("Line 25")->ToRoot(Vec2{}).Y;
    EXPECT_GT(pulled, place + 100);
    EXPECT_TRUE(Until([&] { return List()->Count() >= before + 20; }));
    ASSERT_TRUE(Line("Line 25")) << "what was read stays in view";
    EXPECT_GT(Line("Line 25")->ToRoot(Vec2{}).Y, place + 50);

    // At the beginning nothing more comes, and the list closes again.
    for (int i = 0; i < 3; ++i) {
        scroll.ScrollToTop();
        Pull(from, 400);
        Play(1.5);
    }
    const int all = List()->Count();
    scroll.ScrollToTop();
    Pull(from, 400);
    Play(1.5);
    // The beginning is reached, so the pull brings no row, and the first one settles back to the
    // list's upper edge.
    EXPECT_EQ(List()->Count(), all);
    EXPECT_NEAR(List()->ChildAt(0)->ToRoot(Vec2{}).Y, List()->ToRoot(Vec2{}).Y, 1);

    Tap(hint);
    EXPECT_TRUE(Until([&] { return IsAtEnd() && !hint->IsVisible(); }));
    EXPECT_TRUE(Line("News"));
}

TEST_F(GuildTalk, AHeartIsGivenOnceAndPaidWhetherOrNotTheWindowStays) {
    const int request = AskForHearts(Ann);
    OpenChat();
    auto button = RowWith("RequestButton")->Need("RequestButton");
    const int64_t before = Coins();
    Tap(button);
    // The second tap must not help or pay again, and closing the window at once must not lose the
    // payment.
    Tap(button);
    Windows().FindUIView<GuildCenterWindow>()->CloseWindow();
    EXPECT_TRUE(Until([&] { return Coins() > before; }));
    // Until ends with the first coins; the pause gives a second payment time to show before the
    // sum is compared.
    Play(0.5);
    EXPECT_EQ(Coins(), before + 5);
    EXPECT_EQ(Hearts(request).Helpers, std::vector<std::string>{Me.Id});
}

TEST_F(GuildTalk, HeartsAreAskedForOnceAndTaken) {
    OpenChat();
    EnergyManager& energy = EnergyManager::Instance();
    Tap(Chat()->Need("RequestBtn"));
    ASSERT_TRUE(Until([this] { return Chat()->Need<UIComponent>("RequestBtn")->Page("BtnState") == "Waiting"; }));
    auto own = [this] { return RowWith("RequestButton")->Need("RequestButton"); };
    EXPECT_FALSE(own()->IsEnabled());
    const ChatMessages& all = GuildManager::Instance().GuildChatCache->ChatList();
    const int request = all.back()->MsgId;
    EXPECT_EQ(std::ranges::count(all, request, &TeamMessage::MsgId), 1) << "both the line and the answer told of it";
    auto help = Of<SendHeartHelpRequest>(Team);
    help.MsgId = request;
    EXPECT_EQ(Try(Ann, ServerHttpApi::SendHeartHelp, help), 0);
    ASSERT_TRUE(Until([&] { return own()->IsEnabled(); })) << "her heart came by the line";

    // At full energy a tap must leave the heart unclaimed. Two are then used and one comes back:
    // from 5, say, to 3 and then 4, which is full - 1.
    const int full = energy.PlayerCurrentEnergy;
    Tap(own());
    Play(0.3);
    EXPECT_EQ(Hearts(request).HeartClaimed, 0) << "there is no room for it";
    energy.UseEnergy(2, true);
    Tap(own());
    EXPECT_TRUE(Until([&] { return energy.PlayerCurrentEnergy == full - 1; }));
    EXPECT_EQ(Hearts(request).HeartClaimed, 1);
    EXPECT_TRUE(Until([&] { return !own()->IsEnabled(); }));
}

TEST_F(GuildTalk, APresentIsTakenOnceAndNewsAreLikedOnce) {
    auto add = Of<AddTeamXpRequest>(Team);
    add.AddXp = 250;
    ASSERT_TRUE(Ask(Ann, ServerHttpApi::AddTeamXp, add));
    // Before :: only namespaces and types are looked for, so this is the namespace Game and not
    // the fixture's member of that name.
    Game::SendAllStarRestaurantMessage stars;
    stars.RestaurantId = 35001;
    ASSERT_TRUE(Ask(Ann, ServerHttpApi::SendAllStarRestaurantMessage, stars));
    OpenChat();
    auto like = RowWith("House")->Need("InteractBtn");
    Tap(like);
    Tap(like);
    EXPECT_TRUE(Until([&] { return like.As<UIComponent>()->Page("Interactable") == "Liked"; }));
    EXPECT_EQ(like.As<UIComponent>()->Need("LikeNum_1")->Text(), "1");

    const int64_t before = Coins();
    auto row = RowWith("LoaderGiftBox");
    Tap(row->Need("InteractBtn"));
    ASSERT_TRUE(Sees("CommonRewardWindow"));
    EXPECT_EQ(Coins(), before + 20);
    EXPECT_EQ(row->Page("Interactable"), "False");
}

TEST_F(GuildTalk, APictureFromTheShopCanBeSent) {
    // Adds the difference, which is negative when there are more, so the purse holds exactly 100
    // and the purchase must empty it.
    Profile<CurrencyProfile>()->AddCurrencyNumById(GuildCoin, 100 - Coins());
    OpenChat();
    Messages().DispatchMessage(MessageKey::GuildSystem_SwitchPage, GuildCenterPage::GuildShopPage);
    auto shelves = In("GuildCenterWindow")->Need<UIList>("BG/Pages/GuildShopPage/ShopList");
    auto goods = shelves->ChildAt(1).As<UIComponent>()->Need<UIList>("ShopItemList")->ChildAt(0).As<UIComponent>();
    Play(0.5);
    Tap(goods->Need("BuyBtn"));
    EXPECT_TRUE(Until([&] { return Coins() == 0; }));
    ASSERT_TRUE(Sees("CommonRewardWindow"));
    EXPECT_TRUE(Until([this] {
        Game.RunningGame::Tap(Game.Phone.ScreenSize / 2);
        return !Windows().IsShowingWindow("CommonRewardWindow");
    }));
    EXPECT_EQ(goods->Page("Stock"), "None") << "one is enough";

    Messages().DispatchMessage(MessageKey::GuildSystem_SwitchPage, GuildCenterPage::GuildChatPage);
    ASSERT_TRUE(Until([this] { return List()->Host()->IsVisible(); }) && Sees("GuildCenterWindow"));
    Tap(Chat()->Need("EmojiBtn"));
    Play(0.5);
    Tap(Chat()->Need<UIList>("EmojiPanel/EmojiKindList")->ChildAt(1));
    Game.Save("Emojis");
    Tap(Chat()->Need<UIList>("EmojiPanel/EmojiItemList")->ChildAt(0));
    EXPECT_TRUE(Until([this] { return !Chat()->Need("EmojiPanel")->IsVisible(); }));
    EXPECT_EQ(Read(Ann, Team).back().ConvertContent<MsgEmoji>().Emoji, "icon_5710001");
    EXPECT_TRUE(RowWith("EmojiImage"));
}

TEST_F(GuildTalk, ACutLineComesBackWithWhatWasSaidMeanwhile) {
    // The port is what follows the last colon: 8080 for an address ending in :8080. The setting
    // must name the relay before the chat opens, or its line would go past it.
    Relay relay(static_cast<uint16_t>(std::stoi(Here.Address().substr(Here.Address().rfind(':') + 1))));
    Settings::Set("GameServer", relay.Address());
    OpenChat();
    relay.Cut();
    ASSERT_TRUE(Until([] { return !GuildWebSocketHandle::Instance().SocketStatus(); }));
    Say(Ann, Team, "Is anybody there?");
    EXPECT_FALSE(Line("Is anybody there?"));
    EXPECT_TRUE(Until([this] { return bool(Line("Is anybody there?")); }));
    Say(Ann, Team, "There you are!");
    EXPECT_TRUE(Until([this] { return bool(Line("There you are!")); }));
    EXPECT_EQ(Texts(Ann, Team).size(), 2u);
    relay.Delay = 300;  // of a slow network
    Write("I can wait");
    // The player's line is shown before the slow answer. When that arrives, it must not add a
    // second row: the count is the same two seconds later.
    EXPECT_TRUE(Line("I can wait"));
    const int count = List()->Count();
    Play(2);
    EXPECT_EQ(List()->Count(), count);
    relay.Delay = 0;

    // As if the chat's first page had never come.
    Write("I'm back");
    // With an empty cache and the message to redraw, no row is left; the new connection after the
    // cut has to fetch the page again.
    GuildManager::Instance().GuildChatCache = std::make_shared<GuildChatCache>();
    Messages().DispatchMessage(MessageKey::GuildSystem_ReceivedMsg, false);
    EXPECT_EQ(List()->Count(), 0);
    relay.Cut();
    EXPECT_TRUE(Until([this] { return Line("I'm back") && Line("There you are!"); }));
    // The relay ends with this test, so the setting must not go on pointing to it.
    Settings::Set("GameServer", Here.Address());
}

}  // namespace
}  // namespace GameServer
