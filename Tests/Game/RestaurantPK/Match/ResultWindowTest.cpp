#include "Game/Common/Login/LoginUtils.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/Match/DuelEmotes.h"
#include "Game/RestaurantPK/Match/RestaurantPKResultWindow.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/RestaurantPK/Match/FinishedDuel.h"

namespace Game {
namespace {

class DuelResult : public testing::Test, protected GameWindows {
protected:
    const PlayerScore Good{.Score = 1000, .Combo = 150, .Tips = 200, .PetAssist = 100, .Skill = 50}, Poor{.Score = 600};
    Handle<RestaurantPKResultWindow> Window;

    DuelResult() {
        Scene::Load("MainTown", false);
        Pass(1);
    }
    void See() { Window = Open<RestaurantPKResultWindow>(); }
    Handle<UIObject> In(const std::string& path) { return Window->Content()->Need("CompPanel/" + path); }
    std::string Says(const std::string& path) { return In(path)->Text(); }
    bool IsOver() { return In("TouchPad")->Alpha() == 1; }
    bool Shows(const std::string& path) { return In(path)->IsVisible() && In(path)->Alpha() > 0; }
};

TEST_F(DuelResult, CountsUpAndThenLeadsHome) {
    FinishDuel(Good, Poor);
    See();
    for (const char* part : {"CompScoreProgressBar", "CompSelfInfo", "CompOpponentInfo"})
        EXPECT_FALSE(Shows(part)) << part << " before the show begins";
    Pass(2);
    EXPECT_NE(Says("CompScoreProgressBar/CompSelfInfo/TextScore"), "1000");
    EXPECT_FALSE(Shows("CompResult/LoaderResult")) << "nobody knows yet";
    Window->CloseWindow();
    Pass(1);
    ASSERT_TRUE(Window) << "it isn't told yet";
    Pass(14);
    EXPECT_TRUE(IsOver());
    Save("DuelResult");
    EXPECT_EQ(Says("CompScoreProgressBar/CompSelfInfo/TextScore"), "1000");
    EXPECT_EQ(Says("CompScoreProgressBar/CompOpponentInfo/TextScore"), "600");
    EXPECT_TRUE(Shows("CompScoreProgressBar/CompSelfInfo/Crown"));
    EXPECT_FALSE(Shows("CompScoreProgressBar/CompOpponentInfo/Crown"));
    EXPECT_EQ(In("CompResult/LoaderResult")->Icon(), "ui://RestaurantPKResultWinPackage/victory");
    Tap(In("TouchPad"));
    Pass(1);
    EXPECT_FALSE(Window);
}

// An impatient finger sees in the end what a patient one does.
TEST_F(DuelResult, CanBeSkippedAtEveryMoment) {
    for (double when : {1.8, 3.0, 5.0, 8.0, 10.5}) {
        FinishDuel(Poor, Good);
        See();
        Pass(when);
        Tap(Vec2{Phone.ScreenSize.X / 2, 2});
        Pass(0.1);
        EXPECT_TRUE(IsOver()) << when;
        Pass(3);
        EXPECT_EQ(Says("CompScoreProgressBar/CompOpponentInfo/TextScore"), "1000") << when;
        EXPECT_TRUE(Shows("CompScoreProgressBar/CompOpponentInfo/Crown")) << when;
        const auto rows = In("CompScoreProgressBar/ListOpponentScoreDetail").As<UIList>();
        EXPECT_EQ(rows->ItemAt(4).As<UIComponent>()->Need("TextScore")->Text(), "500") << when;
        EXPECT_TRUE(Shows("CompResult/LoaderResult")) << when;
        EXPECT_TRUE(Shows("CompSelfInfo")) << when;
        EXPECT_EQ(In("CompSelfInfo").As<UIComponent>()->Page("Result"), "Fail");
        Tap(In("TouchPad"));
        Pass(1);
        EXPECT_FALSE(Window) << when;
    }
}

TEST_F(DuelResult, OfEqualsCrownsNobody) {
    FinishDuel(Poor, Poor);
    See();
    Pass(16);
    EXPECT_EQ(In("CompResult/LoaderResult")->Icon(), "ui://RestaurantPKResultTiePackage/tie");
    for (const char* side : {"CompSelfInfo", "CompOpponentInfo"}) {
        EXPECT_FALSE(Shows(std::string("CompScoreProgressBar/") + side + "/Crown"));
        EXPECT_EQ(In(side).As<UIComponent>()->Page("Result"), "Tie");
    }
}

TEST_F(DuelResult, NeedsNoOpponentToBeTold) {
    RestaurantPKRuntimeData& match = FinishDuel(Good, Poor);
    match.MatchmakingTicket.reset();
    match.SetUserRankData({});
    See();
    Pass(16);
    EXPECT_TRUE(IsOver());
    EXPECT_EQ(Says("CompOpponentInfo/CompBase/TextPlayerName"), "???");
    EXPECT_EQ(Says("CompOpponentInfo/CompBase/TextRank"), "-");
}

TEST_F(DuelResult, MovesTheSeasonsPointsAndPlaces) {
    RestaurantPKRuntimeData& match = FinishDuel(Good, Poor);
    match.UserOldActivityScore = 120;
    Profile<RestaurantPKProfile>()->Score = 150;
    MatchmakingPlayer& rosa = match.MatchmakingTicket->MatchmakingPlayers[1];
    rosa.Rank = 2;
    rosa.Score = 300;
    See();
    EXPECT_EQ(Says("CompSelfInfo/CompBase/TextScore"), "120");
    EXPECT_EQ(Says("CompOpponentInfo/CompBase/TextRank"), "3");
    match.SetUserRankData({{LoginUtils::GetBackendId(), 4, 150}, {rosa.UserId, 5, 280}});  // it may come late
    Pass(16);
    EXPECT_EQ(Says("CompSelfInfo/CompBase/TextScore"), "150");
    EXPECT_EQ(Says("CompSelfInfo/CompBase/TextRank"), "5");
    EXPECT_EQ(Says("CompSelfInfo/CompBase/CompScoreChange/TextScoreChangeShadow"), "+30");
    EXPECT_EQ(Says("CompOpponentInfo/CompBase/TextScore"), "280");
    EXPECT_EQ(Says("CompOpponentInfo/CompBase/TextRank"), "6");
    EXPECT_EQ(Says("CompOpponentInfo/CompBase/CompScoreChange/TextScoreChangeShadow"), "-20");
    EXPECT_EQ(In("CompOpponentInfo/CompBase/LoaderRankChange")->Icon(), "ui://RestaurantPKResultPackage/rank_decline");
}

TEST_F(DuelResult, LetsBothSayWhatTheyThink) {
    RestaurantPKRuntimeData& match = FinishDuel(Good, Poor);
    See();
    auto left = In("CompLeftEmojiBubble").As<ResPKEmojiBubble>(),
         right = In("CompRightEmojiBubble").As<ResPKEmojiBubble>();
    auto choice = In("CompEmojiSelectPanel/ListEmoji").As<UIList>();
    auto picture = [](const auto& bubble) { return bubble->Need("LoaderEmoji")->Icon(); };
    auto hear = [&](DuelEmote emote) {
        match.WaitDisplayOpponentEmoji = static_cast<int>(emote);
        Messages().DispatchMessage(MessageKey::RestaurantPK_ReceivedPlayerEmoji);
    };
    hear(DuelEmote::Tear);
    EXPECT_FALSE(right->IsVisible()) << "the cooks aren't there yet";
    Pass(4);
    EXPECT_EQ(picture(right), "ui://RestaurantPKEmojiPackage/icon_5") << "it has waited";
    choice->ItemAt(1)->FireClick();
    choice->ItemAt(3)->FireClick();
    EXPECT_EQ(picture(left), "ui://RestaurantPKEmojiPackage/icon_2") << "one after the other";
    Pass(3);
    choice->ItemAt(3)->FireClick();
    Pass(4);
    EXPECT_TRUE(left->IsVisible()) << "the second begins anew";
    EXPECT_EQ(picture(left), "ui://RestaurantPKEmojiPackage/icon_4");
    EXPECT_FALSE(right->IsVisible());
    Pass(2);
    EXPECT_FALSE(left->IsVisible());
}

}  // namespace
}  // namespace Game
