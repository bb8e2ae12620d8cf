#include "Tests/GameServer/DuelLobby.h"

#include "Game/Ads/AdsProvider.h"
#include "Game/RestaurantPK/RestaurantPKCustomizeConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Ads/ScriptedNetwork.h"

namespace GameServer {
namespace {

int64_t Gems() {
    return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem);
}

TEST_F(DuelLobby, WhoIsAloneCooksAgainstACookOfTheTown) {
    ComeToTown();
    OpenLobby();
    Play(1);
    Photos("Lobby");
    Touch(Lobby, "CompRight/BtnFreeMatchmaking");
    ASSERT_TRUE(Sees(Search));
    Play(1);
    Photos("Search");
    Here.Time += 15;
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    EXPECT_TRUE(Until([&] { return match->LevelEntry != nullptr; }));
    Play(2);
    Photos("Found");
    EXPECT_EQ(Says(Search, "CompRight/CompInfo/TextPlayerName"), match->QueryOpponentData()->DisplayName);
    EXPECT_FALSE(In(Search, "CompMatchmakingInfo/BtnCancel")->IsVisible()) << "somebody is waiting";
    EXPECT_TRUE(Until([] { return Scene::Active().Name() == "GameScene"; }));
    EXPECT_EQ(ChosenLevel().LevelType, LevelType::RestaurantPK);
}

// From the first match of a season to its prize
TEST_F(DuelLobby, TwoPlayersMeetAndTheSeasonsPrizeIsPaidOnce) {
    const LoginResult ben = LogIn("Ben's phone");
    Ask(AccountApi::UpdateDisplayName, {.DisplayName = "Ben"});
    GetMatchmakingStatusRequest search;
    search.TicketId = Ask(ServerHttpApi::StartMatchmaking, As<StartMatchmakingRequest>(ben.PlayerId))->MatchmakingTicket.TicketId;
    ComeToTown();
    OpenLobby();
    Touch(Lobby, "CompRight/BtnFreeMatchmaking");
    ASSERT_TRUE(Sees(Search));
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    ASSERT_TRUE(Until([&] { return match->QueryOpponentData() != nullptr; }));
    EXPECT_TRUE(Until([&] { return Says(Search, "CompRight/CompInfo/TextPlayerName") == "Ben"; }));

    BackendSession::Instance().Ticket = ben.SessionTicket;
    const MatchmakingTicket seat = *Ask(ServerHttpApi::GetMatchmakingStatus, search);
    auto rival = std::make_unique<Rival>();
    Task<bool> connecting = rival->Line.ConnectToServer(seat.IpAddress, std::stoi(seat.Port), seat.PlayerSessionId);
    ASSERT_TRUE(Until([&] { return connecting.IsDone() && match->LevelEntry; }));
    EXPECT_EQ(Duels()->CurrentMatchmakingCount, 0) << "nothing has begun yet";
    rival->Line.SendEvent(MatchmakingOpCode::CMsgSceneReady);
    ASSERT_TRUE(Until([] { return Level() && Level()->IsRunning(); }));
    EXPECT_EQ(Duels()->CurrentMatchmakingCount, 1);

    rival.reset();  // he is called away, so she has won
    ASSERT_TRUE(Until([&] { return match->IsOpponentDisconnect; }));
    Here.Time += 11;
    ASSERT_TRUE(Until([&] { return match->LevelRemainingTime == 0; }));
    Here.Time += 1;
    for (int i = 0; i < 9 && Scene::Active().Name() != "MainTown"; ++i) {  // the first touches only hurry it
        Touch("RestaurantPKResultWindow", "CompPanel/TouchPad");
        Play(2);
    }
    EXPECT_TRUE(Sees(Lobby)) << "it comes by itself";
    EXPECT_EQ(Says(Lobby, "CompRankPanel/CompSelfItem/TextScore"), std::to_string(Duels()->Score));
    Photos("LobbyAfterWin");
    const int rank = Duels()->GetSelfRank();
    EXPECT_EQ(Says(Lobby, "CompRight/TextRemainingTimes"), "Free today: 4/5");
    Touch(Lobby, "BtnClose");

    GoTo(13.2);
    AskForEvents();
    Wait([]() -> Task<> { co_await Duels()->GetRankData(); }());
    ASSERT_TRUE(Duels()->IsSettledAndWaitReceiveRewardsStatus());
    const int64_t gems = Gems();
    UIWindowHelper::OpenActivityWindow("cooking_pvp").Detach();
    ASSERT_TRUE(Sees("CommonRewardWindow"));
    Photos("Prize");
    const int64_t more = Gems();
    EXPECT_GT(more, gems) << "place " << rank;

    Begin();  // the battery was empty
    EXPECT_EQ(Gems(), more);
    AskForEvents();
    OpenLobby();
    Play(2);
    EXPECT_TRUE(Sees(Lobby));
    Photos("SeasonOver");
    EXPECT_EQ(Gems(), more);
}

TEST_F(DuelLobby, MatchesOfADayAreFreeThenCostAnAdvertOrGems) {
    auto adverts = std::make_shared<ScriptedNetwork>();
    adverts->HasAdverts = false;
    AdsProvider::Instance().Initialize(adverts);
    const auto& rules = Config<RestaurantPKCustomizeConfig>();
    auto see = [this](const char* button, const std::string& remaining) {
        const std::string right = "CompRight/";
        for (std::string each : {"BtnFreeMatchmaking", "BtnAdsMatchmaking", "BtnPayMatchmaking"})
            EXPECT_EQ(In(Lobby, right + each)->IsVisible(), each == button) << each;
        EXPECT_EQ(Says(Lobby, right + "TextRemainingTimes"), remaining);
    };
    auto reopen = [this] {
        Touch(Lobby, "BtnClose");
        Until([] { return !Windows().IsShowingWindow(Lobby); });
        OpenLobby();
    };
    Profile<CurrencyProfile>()->SubCurrencyNumById(CurrencyConfig::Gem, static_cast<int>(Gems()), {"Test"});
    Duels()->CheckResetMatchmakingCount();
    Duels()->CurrentMatchmakingCount = rules.MaxFreeMatchmakingCount;
    ComeToTown();
    OpenLobby();
    see("BtnPayMatchmaking", "5/5 left");
    Photos("LobbyPay");
    Touch(Lobby, "CompRight/BtnPayMatchmaking");
    EXPECT_TRUE(Sees("ShopWindow"));
    Photos("LobbyNoGems");
    Game().PressBack();
    Play(2);
    ASSERT_TRUE(Sees(Lobby));

    Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::Gem, 10);
    Touch(Lobby, "CompRight/BtnPayMatchmaking");
    ASSERT_TRUE(Sees(Search));
    EXPECT_EQ(Gems(), 10) << "it is paid when it begins";
    EXPECT_EQ(RestaurantPKManager::Instance().MatchmakingWay, RestaurantPKMatchmakingWay::Pay);
    Touch(Search, "CompMatchmakingInfo/BtnCancel");
    ASSERT_TRUE(Sees(Lobby));
    EXPECT_EQ(Gems(), 10);

    Duels()->CurrentPayMatchmakingCount = rules.MaxPayMatchmakingCount;
    reopen();
    see("BtnAdsMatchmaking", "For a video: 3/3");
    EXPECT_EQ(Says(Lobby, "CompRight/BtnAdsMatchmaking"), "Loading...");
    adverts->HasAdverts = true;
    EXPECT_TRUE(Until([this] { return Says(Lobby, "CompRight/BtnAdsMatchmaking") == "Find a rival"; }));
    Photos("LobbyAdvert");
    adverts->Outcome = AdOutcome::Watched;
    Touch(Lobby, "CompRight/BtnAdsMatchmaking");
    ASSERT_TRUE(Sees(Search));
    Game().PressBack();
    ASSERT_TRUE(Sees(Lobby));

    Duels()->CurrentAdsMatchmakingCount = rules.MaxAdsMatchmakingCount;
    reopen();
    EXPECT_FALSE(In(Lobby, "CompRight/BtnFreeMatchmaking")->IsEnabled());
    Photos("LobbyUsedUp");
    GoTo(4.01);  // midnight passes
    EXPECT_TRUE(Until([this] { return In(Lobby, "CompRight/BtnFreeMatchmaking")->IsEnabled(); }));
    see("BtnFreeMatchmaking", "Free today: 5/5");
}

}  // namespace
}  // namespace GameServer
