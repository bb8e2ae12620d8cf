/*
 * Plays duels from the lobby's buttons through the search and the match to the season's prize, and
 * checks what the windows say against what the profile holds. The tests share the fixture's clock
 * and session: moving Here.Time brings on what would take the server long, and GoTo changes the
 * day. Requests in a rival's name borrow the session until the next wait gives it back to her.
 * Some tests write counts or flags straight into the profile to reach a state quickly, and then
 * reopen a window or ask for the events again.
 */
#include "Tests/GameServer/DuelLobby.h"

#include "Engine/Toolkit/UIHolder.h"
#include "Game/Ads/AdsProvider.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/UI/Common/PropSlotComponent.h"
#include "Game/Restaurant/UI/ShortcutTool/BoosterMessages.h"
#include "Game/RestaurantPK/DuelMessages.h"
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
    // Nobody else is searching, so the clock is moved 15 seconds instead of waiting them out. The
    // opponent that follows must fill the same runtime data as a real player would.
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
    // Ben logs in and starts searching before she does, so the two can be paired without moving
    // the clock. The ticket id is kept because his seat is asked for later.
    const LoginResult ben = LogIn("Ben's phone");
    Ask(AccountApi::UpdateDisplayName, {.DisplayName = "Ben"});
    GetMatchmakingStatusRequest search;
    search.TicketId =
        Ask(ServerHttpApi::StartMatchmaking, As<StartMatchmakingRequest>(ben.PlayerId))->MatchmakingTicket.TicketId;
    ComeToTown();
    OpenLobby();
    Touch(Lobby, "CompRight/BtnFreeMatchmaking");
    ASSERT_TRUE(Sees(Search));
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    ASSERT_TRUE(Until([&] { return match->QueryOpponentData() != nullptr; }));
    EXPECT_TRUE(Until([&] { return Says(Search, "CompRight/CompInfo/TextPlayerName") == "Ben"; }));

    // The waits above have put her ticket back, so his is set again for this one request. The next
    // Until returns the session to her.
    BackendSession::Instance().Ticket = ben.SessionTicket;
    const MatchmakingTicket seat = *Ask(ServerHttpApi::GetMatchmakingStatus, search);
    // On the heap, so that resetting the pointer later drops his connection in the middle of the
    // match.
    auto rival = std::make_unique<Rival>();
    Task<bool> connecting = rival->Line.ConnectToServer(seat.IpAddress, std::stoi(seat.Port), seat.PlayerSessionId);
    ASSERT_TRUE(Until([&] { return connecting.IsDone() && match->LevelEntry; }));
    // A match is counted when the level runs, not when the opponent is found: 0 here, and 1 once
    // he has reported his scene ready.
    EXPECT_EQ(Duels()->CurrentMatchmakingCount, 0) << "nothing has begun yet";
    rival->Line.SendEvent(MatchmakingOpCode::CMsgSceneReady);
    ASSERT_TRUE(Until([] { return Level() && Level()->IsRunning(); }));
    EXPECT_EQ(Duels()->CurrentMatchmakingCount, 1);

    // Prepared for the rematch: she gets a pet with no energy, and the search that follows the
    // result must open all the same.
    Profile<SystemProfile>()->Unlock(Systems::Pets);
    Profile<PetProfile>()->AddFragment(Pets::First, 10);
    Profile<PetProfile>()->SetPetEnergy(Pets::First, 0);
    // Destroying the rival stands for a lost connection; her side has to notice it by itself
    // before the clock is moved on.
    rival.reset();  // he is called away, so she has won
    ASSERT_TRUE(Until([&] { return match->IsOpponentDisconnect; }));
    Here.Time += 11;
    ASSERT_TRUE(Until([&] { return match->LevelRemainingTime == 0; }));
    Here.Time += 1;
    // Nine tries at most, two seconds apart, until the town is loaded. A fixed number of touches
    // would depend on how far the result's animation has come.
    for (int i = 0; i < 9 && Scene::Active().Name() != "MainTown"; ++i) {  // the first touches only hurry it
        Touch("RestaurantPKResultWindow", "CompPanel/BtnRevenge");
        Play(2);
    }
    EXPECT_TRUE(Sees(Search)) << "she wants another one, though her pet is hungry";
    Touch(Search, "CompMatchmakingInfo/BtnCancel");
    EXPECT_TRUE(Sees(Lobby));
    EXPECT_EQ(Says(Lobby, "CompRankPanel/CompSelfItem/TextScore"), std::to_string(Duels()->Score));
    Photos("LobbyAfterWin");
    const int rank = Duels()->GetSelfRank();
    // One of the five free matches is used. The search just cancelled has cost none.
    EXPECT_EQ(Says(Lobby, "CompRight/TextRemainingTimes"), "Free today: 4/5");
    Touch(Lobby, "BtnClose");

    GoTo(13.2);
    AskForEvents();
    // The duel profile is emptied after the season's end, so the prize must come from what the
    // server knows. The events are asked for again to fill it before the ranking is fetched.
    Duels()->ClearData();  // another device's progress comes, which knows of no duel
    AskForEvents();
    // The wrapping coroutine drops the result, because Wait takes a task without one.
    Wait([]() -> Task<> { co_await Duels()->GetRankData(); }());
    ASSERT_TRUE(Duels()->IsSettledAndWaitReceiveRewardsStatus());
    // Taken before the window opens: the gems are already added while the reward is being shown,
    // not when it is closed.
    const int64_t gems = Gems();
    UIWindowHelper::OpenActivityWindow("cooking_pvp").Detach();
    ASSERT_TRUE(Sees("CommonRewardWindow"));
    Photos("Prize");
    const int64_t more = Gems();
    EXPECT_GT(more, gems) << "place " << rank;

    // A new game reads the same save folder on the same day, with the reward window never closed.
    // Equal gems show that the prize was saved at once; opening the lobby again must not add it a
    // second time.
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
    // No advert is ready at first, so that the button's loading text can be seen before one
    // arrives.
    adverts->HasAdverts = false;
    AdsProvider::Instance().Initialize(adverts);
    const auto& rules = Config<RestaurantPKCustomizeConfig>();
    // Exactly the named button may be visible out of the three, and the text beside it must give
    // what is left.
    auto see = [this](const char* button, const std::string& remaining) {
        const std::string right = "CompRight/";
        for (std::string each : {"BtnFreeMatchmaking", "BtnAdsMatchmaking", "BtnPayMatchmaking"})
            EXPECT_EQ(In(Lobby, right + each)->IsVisible(), each == button) << each;
        EXPECT_EQ(Says(Lobby, right + "TextRemainingTimes"), remaining);
    };
    // Counts written straight into the profile are looked at in a newly opened lobby. Waiting for
    // the old window to go keeps OpenLobby from being content with it.
    auto reopen = [this] {
        Touch(Lobby, "BtnClose");
        Until([] { return !Windows().IsShowingWindow(Lobby); });
        OpenLobby();
    };
    // All gems are taken away, so the first paid try must end in the shop.
    Profile<CurrencyProfile>()->SubCurrencyNumById(CurrencyConfig::Gem, static_cast<int>(Gems()), {"Test"});
    // The daily reset is done before the counts are written; if it came afterwards it would wipe
    // them.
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

    // With gems the search opens, but the balance stays at 10 both while searching and after
    // cancelling. Only the way of paying is remembered.
    Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::Gem, 10);
    Touch(Lobby, "CompRight/BtnPayMatchmaking");
    ASSERT_TRUE(Sees(Search));
    EXPECT_EQ(Gems(), 10) << "it is paid when it begins";
    EXPECT_EQ(RestaurantPKManager::Instance().MatchmakingWay, RestaurantPKMatchmakingWay::Pay);
    Touch(Search, "CompMatchmakingInfo/BtnCancel");
    ASSERT_TRUE(Sees(Lobby));
    EXPECT_EQ(Gems(), 10);

    // The order is free, then gems, then adverts: with the paid matches used up too, the advert
    // button takes their place.
    Duels()->CurrentPayMatchmakingCount = rules.MaxPayMatchmakingCount;
    reopen();
    see("BtnAdsMatchmaking", "For a video: 3/3");
    EXPECT_EQ(Says(Lobby, "CompRight/BtnAdsMatchmaking"), "Loading…");
    adverts->HasAdverts = true;
    EXPECT_TRUE(Until([this] { return Says(Lobby, "CompRight/BtnAdsMatchmaking") == "Find a rival"; }));
    Photos("LobbyAdvert");
    adverts->Outcome = AdOutcome::Watched;
    Touch(Lobby, "CompRight/BtnAdsMatchmaking");
    ASSERT_TRUE(Sees(Search));
    // The back button leaves a search just as the cancel button does.
    Game().PressBack();
    ASSERT_TRUE(Sees(Lobby));

    // With all three counts at their limit the free button is disabled, and it stays so until the
    // next day.
    Duels()->CurrentAdsMatchmakingCount = rules.MaxAdsMatchmakingCount;
    reopen();
    EXPECT_FALSE(In(Lobby, "CompRight/BtnFreeMatchmaking")->IsEnabled());
    Photos("LobbyUsedUp");
    // From day 3 to about 14 minutes into day 4. The lobby stays open and must notice the new day
    // without being reopened or the events being asked for.
    GoTo(4.01);  // midnight passes
    EXPECT_TRUE(Until([this] { return In(Lobby, "CompRight/BtnFreeMatchmaking")->IsEnabled(); }));
    see("BtnFreeMatchmaking", "Free today: 5/5");
}

TEST_F(DuelLobby, MarloFetchesWhoHasNeverDuelledAndTheRulesFollow) {
    Guides().ResetAGuide(Lessons::Duel);
    // Every lesson outside the range from DuelDoor to Duel is marked done, so that no other one
    // starts in between.
    for (const GuideEntry& lesson : Config<GuideConfig>().AllEntries())  // he knows everything else
        if (lesson.Id < Lessons::DuelDoor || lesson.Id > Lessons::Duel) Guides().Complete(lesson.Id, true);
    Profile<SystemProfile>()->Unlock(Systems::WaveChallenges);
    DebugProfile::IsSkipAllGuide = false;
    // Waits for the lesson, then taps its target until the lesson is no longer playing, nine times
    // at most. A tap that comes too early is simply repeated.
    auto obey = [this](int lesson, const char* window, const char* path) {
        EXPECT_TRUE(Until([&] { return Guides().CheckGuideIsPlayingById(lesson); })) << lesson;
        Play(3);
        Photos("Lesson" + std::to_string(lesson));
        for (int i = 0; i < 9 && Guides().CheckGuideIsPlayingById(lesson); ++i) {
            Game().Tap(In(window, path));
            Play(1);
        }
    };
    Scene::Load("MainTown", false);
    // ComeToTown would not do here, as its taps and back presses go on without regard to a lesson.
    // This loop ends as soon as one begins, and asks again after the 0.2 seconds, in which one may
    // have started.
    for (int i = 0; i < 200 && !Guides().IsInGuide(); ++i) {  // once the town has said what else there is
        Play(0.2);
        Handle<UIWindowView> top = Windows().GetTopWindow();
        if (top && top->ViewName() != "MainMapWindow" && !Guides().IsInGuide()) Game().PressBack();
    }
    obey(Lessons::DuelDoor, "MainMapWindow", "CompLeft/LeftBottomListBtn/BtnAmusementPark");
    obey(Lessons::DuelDoor + 1, "ActivityCenterWindow", "Panel/ListActivity/CompRestaurantPKItem/BtnPlay");
    obey(Lessons::Duel, Lobby, "Square");
    EXPECT_TRUE(Sees("RestaurantPKHelpWindow"));
    Play(1);  // it can't be closed unread
    Touch("RestaurantPKHelpWindow", "TouchPad");
    EXPECT_TRUE(Sees(Lobby));
    EXPECT_TRUE(Guides().CheckGuideComplete(Lessons::Duel));
}

TEST_F(DuelLobby, TheSeasonIsAnnouncedOnce) {
    // The permission is gone once the preview has been opened, before anything in it is touched.
    EXPECT_TRUE(Duels()->CanAutoOpenPreviewWindow());
    UIWindowHelper::OpenActivityPreviewWindow("cooking_pvp").Detach();
    ASSERT_TRUE(Sees("RestaurantPKPreviewWindow"));
    EXPECT_FALSE(Duels()->CanAutoOpenPreviewWindow());
    Play(1);
    Photos("Preview");
    Touch("RestaurantPKPreviewWindow", "CompPanel/BtnPlay");
    EXPECT_TRUE(Sees(Lobby));
}

TEST_F(DuelLobby, WhoHasNoPlaceIsToldSoOnce) {
    // Joined without a score, she still counts as settled and waiting. The reward window therefore
    // opens once, and closing it clears that state.
    Duels()->IsJoined = true;  // but he has only lost
    GoTo(13.2);
    AskForEvents();
    Wait([]() -> Task<> { co_await Duels()->GetRankData(); }());
    ASSERT_TRUE(Duels()->IsSettledAndWaitReceiveRewardsStatus());
    UIWindowHelper::OpenActivityWindow("cooking_pvp").Detach();
    ASSERT_TRUE(Sees("CommonRewardWindow"));
    Play(1);
    Photos("NoPrize");
    for (int i = 0; i < 5 && Windows().IsShowingWindow("CommonRewardWindow"); ++i) {
        Game().RunningGame::Tap(Game().Phone.ScreenSize / 2);
        Play(1);
    }
    EXPECT_TRUE(Sees(Lobby));
    EXPECT_FALSE(Duels()->IsSettledAndWaitReceiveRewardsStatus());
}

TEST_F(DuelLobby, ALatePrizeLeadsIntoTheNextSeason) {
    Duels()->IsJoined = true;
    const int season = Duels()->EventId;
    GoTo(15);
    AskForEvents();
    // Day 15 already lies past the season, yet an uncollected prize holds the profile on the old
    // event. Closing the reward window lets the next one in, with a higher id and all five free
    // matches.
    ASSERT_EQ(Duels()->EventId, season) << "its prize is still there";
    UIWindowHelper::OpenActivityWindow("cooking_pvp").Detach();
    ASSERT_TRUE(Sees("CommonRewardWindow"));
    Play(1);
    for (int i = 0; i < 5 && Windows().IsShowingWindow("CommonRewardWindow"); ++i) {
        Game().RunningGame::Tap(Game().Phone.ScreenSize / 2);
        Play(1);
    }
    EXPECT_TRUE(Until([this] { return In(Lobby, "CompRight/BtnFreeMatchmaking")->IsEnabled(); }));
    EXPECT_GT(Duels()->EventId, season);
    EXPECT_EQ(Says(Lobby, "CompRight/TextRemainingTimes"), "Free today: 5/5");
    Play(1);
    // Compared with the text for zero seconds, so the timer must be running for the new season and
    // not stand at the old one's end.
    EXPECT_NE(Says(Lobby, "CompTime/TextTimer"), TimeKit::GetLeftTimeText(0));
    Photos("LobbyNextSeason");
}

TEST_F(DuelLobby, OneBoosterComesAlongAndAPetThatHasEaten) {
    ComeToTown();
    OpenLobby();
    auto slots =
        In(Lobby, "CompRight/CompPropSelect/CompListProp/ListProp").As<UIList>()->ChildrenOf<PropSlotComponent>();
    ASSERT_EQ(slots.size(), 4u);
    // Taps a slot, takes the bag's first booster if the bag opens, and returns the slots as text:
    // "x---" means that the first of four is filled.
    auto choose = [&](size_t slot) {
        Game().Tap(Handle<UIObject>(slots[slot]));
        Play(0.5);
        if (Windows().IsShowingWindow("ConsumableBagWindow")) Game().TapInBag(0);  // it has levels
        EXPECT_TRUE(Sees(Lobby));
        std::string chosen;
        for (const auto& each : slots) chosen += each->Status() == SlotStatus::Filled ? "x" : "-";
        return chosen;
    };
    EXPECT_EQ(choose(0), "x---");
    // Choosing in the third slot empties the first. Tapping the filled slot once more takes its
    // booster out, which gives "----".
    EXPECT_EQ(choose(2), "--x-") << "only one";
    EXPECT_EQ(choose(2), "----");
    EXPECT_EQ(choose(1), "-x--");
    // The same message is used elsewhere for a booster chosen at a level's start. The lobby is
    // open but must not take it for its own, so the second slot stays filled.
    Messages().DispatchMessage(MessageKey::ConsumableBag_UseProp, 12010021, EffectType::OrganicFood);
    EXPECT_EQ(slots[1]->Status(), SlotStatus::Filled) << "the level's start has chosen that one";
    Touch(Lobby, "CompRight/CompPropSelect/BtnPropHelp");
    Play(1);
    Photos("LobbyBoosterHelp");
    Touch(Lobby, "BtnTouchPad");
    EXPECT_TRUE(Until([this] { return !In(Lobby, "CompBoostsHelpPanel")->IsVisible(); }));

    const PetRef pet = Profile<PetProfile>()->QueryPetItemById(Profile<PetProfile>()->QueryUnlockPetIds().at(0));
    // With no energy, the first touch on the match button shows the feeding hint and opens no
    // search. The second goes ahead without a pet, so the selected id is 0, while the booster
    // still comes along.
    pet->Energy = 0;
    Touch(Lobby, "CompRight/BtnFreeMatchmaking");
    Play(0.5);
    EXPECT_TRUE(In(Lobby, "CompRight/CompPetSelect/CompPetInfo/CompPetFeed")->IsVisible());
    EXPECT_FALSE(Windows().IsShowingWindow(Search)) << "it wants to eat first";
    Photos("LobbyHungryPet");
    Touch(Lobby, "CompRight/BtnFreeMatchmaking");
    EXPECT_TRUE(Sees(Search)) << "then it stays at home";
    EXPECT_EQ(RestaurantPKManager::Instance().PlayerSelectedPetId, 0);
    EXPECT_EQ(RestaurantPKManager::Instance().PlayerSelectedPropsId.size(), 1u);
    EXPECT_FALSE(In(Search, "CompLeft/CompInfo/GraphPet").As<UIGraph>()->Content().As<UIHolder>()->Target());
}

TEST_F(DuelLobby, ABoostersHammerLeadsToWhereItIsMade) {
    ASSERT_EQ(ChosenLevel().Region(), 0) << "she has cooked nothing today";
    // Run for an early level and for the last one in the config, because the upgrade window has to
    // find a page with entries at both ends of her progress.
    for (int won : {21004006, Config<LevelConfig>().AllEntries().back().Id}) {
        Profile<RestaurantProfile>()->LevelId = won;
        Profile<SystemProfile>()->Unlock(Systems::BoosterUpgrades);
        ComeToTown();
        OpenLobby();
        Game().Tap(In(Lobby, "CompRight/CompPropSelect/CompListProp/ListProp").As<UIList>()->ItemAt(0));
        Play(0.5);
        Game().TapInBag(1);
        EXPECT_TRUE(Sees("WorkTableUpgradeWindow")) << won;
        Game().Tap(
            In("WorkTableUpgradeWindow", "CompWorkTableUpgrade/CompLeftPanel/PageButtonList").As<UIList>()->ItemAt(0));
        Play(1);
        Photos("Hammer" + std::to_string(won));
        auto things = In("WorkTableUpgradeWindow", "CompWorkTableUpgrade/CompLeftPanel/EntityList/Entities");
        EXPECT_TRUE(things && things.As<UIList>()->ChildCount() > 0) << won;
        // The second round starts without the windows of the first, so an old upgrade window can't
        // satisfy its checks.
        Windows().DestroyAllWindows();
    }
}

TEST_F(DuelLobby, DevelopersHaveAPanelOfTheirOwn) {
    OpenLobby();
    EXPECT_FALSE(In(Lobby, "BtnDebug")->IsVisible());
    // The button is checked in a lobby opened after the setting was made, so the one already open
    // is closed first.
    Settings::Set("DuelTools", "1");
    Touch(Lobby, "BtnClose");
    Until([] { return !Windows().IsShowingWindow(Lobby); });
    OpenLobby();
    Touch(Lobby, "BtnDebug");
    Handle<UIComponent> panel = In(Lobby, "DebugPanel").As<UIComponent>();
    // Fills in both scores, the result and the factor, and reads the answer straight after the
    // tap; no frame is played in between.
    auto settle = [&](const char* own, const char* other, const char* result, const char* factor) {
        for (auto [field, text] : {std::pair{"InputSelfActivityScore", own},
                                   {"InputOpponentActivityScore", other},
                                   {"InputResult", result},
                                   {"InputKFactor", factor}})
            panel->Need(field)->SetText(text);
        Game().Tap(panel->Need("BtnDebugSettleGameScore"));
        return panel->Need("TextResult")->Text();
    };
    // With equal scores of 1000 and a factor of 32, result 0 adds 26 and gives 1026, while result
    // 2 still adds 5 and gives 1005.
    EXPECT_EQ(settle("1000", "1000", "0", "32"), "自己增加分数：26 自己比赛前的分数：1000，自己算出的新分数：1026");
    EXPECT_EQ(settle("1000", "1000", "2", "32"), "自己增加分数：5 自己比赛前的分数：1000，自己算出的新分数：1005");
    // A score that is no number gives a request for a correct opponent's score instead of a sum.
    EXPECT_EQ(settle("1000", "soon", "2", "32"), "请输入正确的对方活动分数");
    panel->Need("InputRegionId")->SetText("99");
    Game().Tap(panel->Need("BtnLocalRegionData"));
    // Reads the region just set and puts -1 back in the same step, so the manager does not keep
    // 99.
    EXPECT_EQ(std::exchange(RestaurantPKManager::Instance().RegionTestId, -1), 99);
    Photos("Debug");

    Game().Tap(panel->Need("BtnDebugMatchmaking"));
    Handle<UIComponent> players = panel->Need<UIComponent>("CompMatchmakingPanel");
    // Names are separated by a comma, and the panel must report two matched players.
    players->Need("InputUserId")->SetText("Rosa,Ben");
    Game().Tap(players->Need("BtnMatchmaking"));
    EXPECT_TRUE(
        Until([&] { return players->Need("TextInfo")->Text().find("匹配成功的人数：2") != std::string::npos; }));
    Photos("DebugPlayers");
    Game().Tap(players->Need("BtnClose"));
    EXPECT_TRUE(players->Need("BtnMatchmaking")->IsEnabled());
    Settings::Set("DuelTools", "");
}

TEST_F(DuelLobby, ASearchThatLeadsNowhereCostsNothing) {
    OpenLobby();
    struct : Object {
        int Times = 0;
    } stopped;
    // Counts how often a stopped search is announced. The callback holds a reference to the local
    // counter, so the registration is tied to that object's LifeId.
    Messages().RegisterMessage(MessageKey::RestaurantPK_StopMatching, LifeId(stopped), [&](int) { ++stopped.Times; });
    Touch(Lobby, "CompRight/BtnFreeMatchmaking");
    ASSERT_TRUE(Sees(Search));
    Play(2);
    Touch(Search, "CompMatchmakingInfo/BtnCancel");
    EXPECT_TRUE(Sees(Lobby));
    // Cancelling by hand announces it once. The failed search and the offline try below must leave
    // the count at 1.
    EXPECT_EQ(stopped.Times, 1);

    // Somebody is found, but he never comes.
    const LoginResult ben = LogIn("Ben's phone");
    // Sent in Ben's name; the Touch that follows gives the session back to her before she
    // searches.
    Ask(ServerHttpApi::StartMatchmaking, As<StartMatchmakingRequest>(ben.PlayerId));
    Touch(Lobby, "CompRight/BtnFreeMatchmaking");
    // The clock may move only after she is connected, or the time would run out on the search and
    // not on the rival who stays away.
    ASSERT_TRUE(Until([] { return RestaurantPKManager::Instance().ResPKEvent().IsConnectedToServer(); }));
    Here.Time += 21;
    EXPECT_TRUE(Sees("CommonTipsWindow"));
    Photos("SearchFailed");
    Touch("CommonTipsWindow", "CompCommonTips/BtnConfirm");
    EXPECT_TRUE(Sees(Lobby));

    Game().Phone.NetworkNow = NetworkKind::None;
    Touch(Lobby, "CompRight/BtnFreeMatchmaking");
    EXPECT_TRUE(Sees("NetOffLineWindow"));
    Photos("LobbyOffline");
    // Neither the cancelled search, nor the rival who never came, nor the offline try has used up
    // a match.
    EXPECT_EQ(Duels()->CurrentMatchmakingCount, 0);
    EXPECT_EQ(stopped.Times, 1);
}

}  // namespace
}  // namespace GameServer
