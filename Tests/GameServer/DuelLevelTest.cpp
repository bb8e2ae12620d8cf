/*
 * Plays whole duels in the running game and compares what Ann sees with what the server tells Ben.
 * Most tests begin with both in the kitchen, let her cook, make Ben score, throw skills or leave,
 * and then jump close to the bell with SleepFor and IsSlow, since running every second would take
 * long. Two fixtures build on DuelKitchen: one swaps in levels that count guests instead of time,
 * the other repeats the duel on several screen sizes. Results are read from the match's runtime
 * data, which the tests hold on to from before the end.
 */
#include "Engine/Data/TextTree.h"
#include "Engine/Stage/Camera.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Restaurant/LevelBoosterMessages.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/Restaurant/DuelOverlays.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKMenuSkill.h"
#include "Game/RestaurantPK/RestaurantPKCustomizeConfig.h"
#include "GameServer/Service.h"
#include "Tests/GameServer/DuelKitchen.h"

namespace GameServer {
namespace {

using enum RestaurantPKSkillType;

TEST_F(DuelKitchen, SkillsActInTheOtherKitchen) {
    Begin();
    ASSERT_TRUE(Cook(40, [] { return Match().SelfRestaurantScore() > 40; }));
    // Counts the places that hold something ready for a guest, which is what the first skill is to
    // sweep away.
    auto finished = [] {
        return std::ranges::count_if(Level()->WorkTable->GetAllInChildren<ProductContainer>(), [](const auto& place) {
            return place->ServesCustomers() && !place->IsEmpty() && place->IsReadyToServe();
        });
    };
    // Something has to be finished before the tornado comes, or a count of 0 afterwards would
    // prove nothing.
    ASSERT_TRUE(Live(20, [&] { return finished() > 0; })) << "the coffee makes itself";
    // From here on only Live() runs and her hands rest, so the loss of 30 can be read off against
    // this number.
    const int own = Duel()->SelfRestaurantTotalScore();
    auto isHit = [] { return Duel()->SkillEffectContent->SkillName->IsActive(); };
    auto hit = [&](RestaurantPKSkillType skill, float value = 0) {
        Ben.Use(skill, value);
        // Read before another frame runs, so the vibration that is waited for belongs to this
        // throw.
        const int vibrations = Ann.Phone.Vibrations;
        EXPECT_TRUE(Live(20, [&] { return Ann.Phone.Vibrations > vibrations && isHit(); })) << EnumName(skill);
    };

    Ben.Earn(1);
    hit(Tornado);
    EXPECT_TRUE(Live(2, [&] { return finished() == 0; }));

    // isHit looks only at whether a skill's name is shown, so there is a pause before the next
    // throw.
    Live(4);
    ASSERT_TRUE(Live(30, [] { return !Level()->CustomerManager->GetWaitingCustomers().empty(); }));
    Handle<CustomerEntity> guest = Level()->CustomerManager->GetWaitingCustomers()[0];
    ASSERT_TRUE(Live(5, [&] { return guest->Menu->IsOpening(); }));
    hit(Demon);
    // Mood and the size of a heart are taken as the skill strikes, before the 1.2 seconds in which
    // the heart goes.
    const float patience = guest->Mood, heart = guest->MoodUnit();
    Live(1.2);
    Photograph("DuelHearts");
    EXPECT_NEAR(guest->Mood, patience - heart, 1.3f) << "one heart, and the second that has passed";

    constexpr float DealsBlackHoles = 75;  // seconds
    // With 100 seconds left, early is 25 and she sleeps for 27, which leaves 73, just inside the
    // time. With 75 or less there is nothing to skip.
    if (const float early = Duel()->RemainingTime() - DealsBlackHoles; early > 0) SleepFor(early + 2);
    Live(4);
    hit(BlackHole, 30);
    // First her own display has to show the loss, then the server has to pass it on to Ben, whose
    // 1 point comes from the start of the test.
    EXPECT_TRUE(Live(4, [&] { return Duel()->SelfRestaurantTotalScore() == own - 30; }));
    EXPECT_TRUE(Live(20, [&] { return Ben.Scores() == std::pair(1, own - 30); })) << "he sees it, too";
}

TEST_F(DuelKitchen, CombosChargeASkillThatATapThrows) {
    Begin();
    Ben.Earn(500);
    auto node = Duel()->Display()->SkillNode;
    // Combos are handed to the node directly, so the charge doesn't depend on how well she happens
    // to cook.
    for (int combo : {1, 2}) node->AddComboHandler(combo);
    Live(1);
    EXPECT_EQ(node->SliderProgressText->Text, "0/5") << "two are no combo yet";
    for (int combo : {3, 4}) node->AddComboHandler(combo);
    Live(1);
    EXPECT_EQ(node->SliderProgressText->Text, "4/5");
    // A tap at 4 of 5 must not reach Ben; that is checked before the charge is completed.
    Ann.Tap(*node->Owner());
    Live(1);
    EXPECT_FALSE(Ben.Heard.contains(MatchmakingOpCode::SMsgPlayerUseItem));
    // Two more points make 6. The later tap spends 5 of them, which leaves the "1/5" at the end.
    for (int combo : {5, 6}) node->AddComboHandler(combo);
    ASSERT_TRUE(Live(5, [&] { return node->IsCanReleaseSkill(); }));
    EXPECT_FALSE(node->HandTips->IsActive());
    // The hand that points at the button comes after a while without a tap, so it is looked for
    // both before and after 11 seconds.
    Live(11);
    EXPECT_TRUE(node->HandTips->IsActive()) << "she hasn't seen it";
    Ann.Tap(*node->Owner());
    EXPECT_TRUE(Live(20, [&] { return Ben.Heard.contains(MatchmakingOpCode::SMsgPlayerUseItem); }));
    auto target = Duel()->Display()->ScoreProgressBar->SkillEffectContent_Opponent;
    EXPECT_TRUE(Live(2, [&] { return target->SkillIconNode->ChildCount() == 1 && target->SkillName->IsActive(); }));
    EXPECT_EQ(node->SliderProgressText->Text, "1/5");
    EXPECT_FALSE(node->IsCanReleaseSkill());
}

// Nobody else searches, so the server has to provide the opponent. Its clock runs along with the
// frames, so the waiting needs no jump, and 300 seconds are the upper limit.
TEST_F(DuelKitchen, ACookOfTheTownCooksToTheEnd) {
    Settings::Set("GameServer", Here.Address());
    const LoginResult ann = LogIn("phone");
    BackendSession::Instance().PlayerId = ann.PlayerId;
    Task<bool> searching = RestaurantPKManager::Instance().ResPKEvent().StartMatchmaking();
    ASSERT_TRUE(Live(300, [&] { return searching.IsDone(); }));
    ASSERT_TRUE(Live(60, [] { return Match().LevelEntry != nullptr; }));
    Enter();
    ASSERT_TRUE(Live(60, [] { return Duel() && Duel()->IsRunning(); }));
    EXPECT_EQ(Duel()->Display()->ScoreProgressBar->PlayerAvatar_Opponent->PlayerName->Text,
              Match().QueryOpponentData()->DisplayName);
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    // Longer than the level's own time, so the loop ends by the server's word and not by running
    // out.
    ASSERT_TRUE(Cook(150, [&] { return match->IsLevelEnd; }));
    Live(0.2);
    EXPECT_GT(match->SelfRestaurantScore(), 100);
    EXPECT_GT(match->OpponentRestaurantScore(), 100);
    // Both sides are truth values: equal scores must not count as a win, and neither must fewer
    // points.
    EXPECT_EQ(match->PKResult == RestaurantPKResult::Win,
              match->SelfRestaurantScore() > match->OpponentRestaurantScore());
}

// A duel without a clock on its display.
class DuelOfGuests : public DuelKitchen {
protected:
    // Reads the rows that lie beside the program and keeps those without a time limit. A row is
    // first read into the list and taken out again if it has a time.
    static std::vector<LevelEntry> Rows() {
        Engine::TextTree rows = Engine::TextTree::Load(BesideProgram("Duels.txt"));
        std::vector<LevelEntry> levels;
        for (const Engine::TextLine& line : rows.Lines()) {
            Engine::FromText(line, 1, levels.emplace_back());
            if (levels.back().HasTime()) levels.pop_back();
        }
        return levels;
    }
    // The level is replaced after Meet(), when the server's own has arrived, and before Enter(),
    // which loads the scene that plays it. Only her side learns of it, so the server goes on
    // counting its own seconds.
    void Begin(const LevelEntry& level) {
        Meet();
        RestaurantPKManager::Instance().RuntimeData()->SetLevelData(ToJsonText(level)).Detach();
        Enter();
        Ben.Line.SendEvent(MatchmakingOpCode::CMsgSceneReady);
        ASSERT_TRUE(Live(60, [] { return Duel() && Duel()->IsRunning(); }));
    }
    // What the display shows in the place of the goal: the number of guests left, or a time once
    // she has to wait.
    static std::string Shown() { return Duel()->Display()->SideGoalItem->CurValue->Text; }
};

TEST_F(DuelOfGuests, EndsForBothWhenTheTimeIsUp) {
    const LevelEntry level = Rows().front();
    ASSERT_GT(level.Limits.Visitors, 0);
    Begin(level);
    EXPECT_EQ(Shown(), std::to_string(level.Limits.Visitors));
    EXPECT_EQ(Duel()->GetDishPriceMultiplier(), 1);
    // Three guests have to be gone: of 20, the condition holds at 17. So the number on the display
    // is compared after it has changed several times.
    ASSERT_TRUE(Cook(60, [&] { return Duel()->RemainingCustomerCount() < level.Limits.Visitors - 2; }));
    Live(0.5);
    EXPECT_EQ(Shown(), std::to_string(Duel()->RemainingCustomerCount()));
    Photograph("DuelOfGuests");
    SleepFor(Duel()->RemainingTime() - 6);
    IsSlow = true;
    ASSERT_TRUE(Live(10, [] { return Duel()->CountDownTips->GetObject().IsActive(); }));
    // Prices were single at the beginning and double once the countdown shows.
    EXPECT_EQ(Duel()->GetDishPriceMultiplier(), 2);
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    ASSERT_TRUE(Live(20, [&] { return match->IsLevelEnd; }));
    // Ben has sent no score, so whatever she earned makes her the winner.
    EXPECT_TRUE(Live(5, [&] { return match->PKResult == RestaurantPKResult::Win; }));
}

TEST_F(DuelOfGuests, WaitsForTheOtherCookWhenAllHaveGone) {
    LevelEntry level = Rows().front();
    // Two guests are soon served or gone, long before the server's time is up.
    level.Limits.Visitors = 2;
    Begin(level);
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    // Her part is over, but the match is not: IsLevelEnd follows only when the server says so.
    ASSERT_TRUE(Cook(90, [] { return Duel()->Status() == LevelStatus::Finish; }));
    Live(14);
    // A colon tells a time from a number of guests.
    EXPECT_NE(Shown().find(':'), std::string::npos) << "how long he may still cook, not " << Shown();
    Photograph("DuelWait");
    EXPECT_FALSE(Windows().IsShowingWindow("RestaurantPKResultWindow")) << "he still cooks";
    // His points come after her last guest has gone and must still decide the duel.
    Ben.Earn(200);
    Live(2);
    // More than a whole duel, so the server's clock is surely past its end.
    SleepFor(130);
    ASSERT_TRUE(Live(20, [&] { return match->IsLevelEnd; }));
    EXPECT_TRUE(Live(5, [&] { return match->PKResult == RestaurantPKResult::Fail; }));
}

// Makes one test of each row, with the row's index as the parameter. Count() is public because the
// list of parameters below is built outside the class, where Rows() can't be reached.
class EveryDuelOfGuests : public DuelOfGuests, public testing::WithParamInterface<size_t> {
public:
    static size_t Count() { return Rows().size(); }
};

TEST_P(EveryDuelOfGuests, LeavesQuickHandsSomeForTheDoublePrices) {
    constexpr int ServedMeanwhile = 5;
    Begin(Rows()[GetParam()]);
    // Stops as soon as prices double. At this moment five guests must be left, or fast cooks would
    // have nobody to sell to at the double price.
    ASSERT_TRUE(Cook(120, [] { return Duel()->GetDishPriceMultiplier() > 1; }));
    EXPECT_GE(Duel()->RemainingCustomerCount(), ServedMeanwhile);
}
// Count() is asked when the tests are registered, before the first one runs, so the rows are
// already read at that point.
INSTANTIATE_TEST_SUITE_P(Rows, EveryDuelOfGuests, testing::Range(size_t{0}, EveryDuelOfGuests::Count()));

// For developers: guests bring skills instead.
TEST_F(DuelKitchen, AGuestWhoIsServedLeavesHisSkill) {
    RestaurantPKManager::Instance().RestaurantSkillTriggerType = RestaurantSkillTriggerType::Customer;
    // The configuration is shared and read-only for the game, so the test writes through the
    // const. At 100 the guests bring a skill without any luck, which keeps the test steady.
    const_cast<RestaurantPKCustomizeConfig&>(Config<RestaurantPKCustomizeConfig>()).CustomerActivateSkillProbability =
        100;
    // Comes after both changes, so the duel starts with them.
    Begin();
    EXPECT_EQ(Duel()->GetCustomerHaveSkillProbability(), 100) << "both have the same rating";
    auto node = Duel()->Display()->SkillNode;
    auto carried = [] { return SceneObject::FindComponent<RestaurantPKMenuSkill>(); };
    ASSERT_TRUE(Live(20, [&] { return carried() && carried()->GetObject().IsActive(); }));
    Live(4);
    Photograph("DuelGuest");
    // Serving the guest who carries the skill is what must make it ready; no combo handler is
    // called here.
    EXPECT_TRUE(Cook(60, [&] { return node->IsCanReleaseSkill(); }));
    EXPECT_NE(node->TextCount->Text, "0");
    // The manager outlives the duel, so the usual way to earn skills is put back.
    RestaurantPKManager::Instance().RestaurantSkillTriggerType = RestaurantSkillTriggerType::Combo;
}

// The other one leaves with much time on the clock, in the middle of what he has thrown.
TEST_F(DuelKitchen, WhoIsLeftAloneWinsSoonAndThePaceIsNormalAgain) {
    Begin();
    ASSERT_TRUE(Cook(40, [] { return Match().SelfRestaurantScore() > 0; }));
    EXPECT_EQ(Duel()->GetDishPriceMultiplier(), 1);
    Ben.Earn(60);
    ASSERT_TRUE(Live(20, [] { return Match().OpponentRestaurantScore() == 60; }));
    // Thrown shortly before he leaves, so the match ends for him with a skill still at work.
    Ben.Use(BlackHole, 10);
    Live(1);
    IsSlow = true;
    // Two seconds of a duel that starts at 120 have to be gone at the server before Ben leaves.
    ASSERT_TRUE(Live(30, [] { return Match().LevelRemainingTime < 118; })) << "the server knows what time it is";
    Ben.Line.DisconnectFromServer();
    auto bar = Duel()->Display()->ScoreProgressBar;
    ASSERT_TRUE(Live(30, [&] { return bar->PlayerAvatar_Opponent->DisconnectTips->IsActive(); }));
    // More than a minute was left, yet 40 seconds of waiting are enough: the clock is brought down
    // to the last ten when the other one goes.
    ASSERT_TRUE(Live(40, [] { return Duel()->RemainingTime() <= 10; }));
    Live(0.5);
    EXPECT_EQ(Duel()->GetDishPriceMultiplier(), 2);
    // The coins that fly follow the doubled prices, and after the end they have to be back at 1.
    EXPECT_EQ(Duel()->Display()->FlyCoinNumMultiplier(), 2);
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    auto isOver = [&] { return match->IsLevelEnd; };
    ASSERT_TRUE(Live(30, isOver));
    EXPECT_EQ(Duel()->Display()->FlyCoinNumMultiplier(), 1);
    // The black hole must leave no difference between the score in her kitchen and that of the
    // match.
    EXPECT_EQ(Duel()->SelfRestaurantTotalScore(), match->SelfRestaurantScore());
    Live(0.2);
    EXPECT_EQ(match->PKResult, RestaurantPKResult::Win);
}

// Both throw in the last seconds, so the bell comes while points are still being taken away. What
// must agree in the end are the match, the server's last word to Ben and the number on her
// display.
TEST_F(DuelKitchen, TheBellRingsInTheMiddleOfTwoBlackHoles) {
    Begin();
    ASSERT_TRUE(Cook(40, [] { return Match().SelfRestaurantScore() > 40; }));
    Ben.Earn(60);
    SleepFor(Duel()->RemainingTime() - 6);
    IsSlow = true;
    ASSERT_TRUE(Live(10, [] { return Duel()->RemainingTime() < 3.2f; }));
    Ben.Use(BlackHole, 30);
    // Does by hand what a tap on a charged skill leads to: the server is told, and the message
    // lets her own game show the throw.
    RestaurantPKManager::Instance().ResPKEvent().SendSkill(static_cast<int>(BlackHole), 40);
    Messages().DispatchMessage(MessageKey::RestaurantPK_SelfReleasedSkill, static_cast<int>(BlackHole), 40.0f);
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    const auto shown = Duel()->Display()->ScoreProgressBar->ScoreItem_Self->ScoreText;
    ASSERT_TRUE(Live(20, [&] { return match->IsLevelEnd; }));
    Live(0.3);
    EXPECT_TRUE(Ann.Log.Has("skills bring"));
    EXPECT_EQ(Ben.Scores(MatchmakingOpCode::SMsgGameEnd), std::pair(60, match->SelfRestaurantScore()));
    // The text may have gone with its scene by now, so it is compared only if it is still there.
    if (shown) EXPECT_EQ(shown->Text, std::to_string(match->SelfRestaurantScore()));
    // Who wins depends on how well she cooked, so it is worked out from her score. Exactly 60
    // against Ben's 60 counts as lost.
    EXPECT_EQ(match->PKResult, match->SelfRestaurantScore() > 60 ? RestaurantPKResult::Win : RestaurantPKResult::Fail);
}

TEST_F(DuelKitchen, ABrokenLineLeadsHomeWithoutAResult) {
    Begin();
    Ben.Earn(50);
    Live(5);
    Train.Cut();
    ASSERT_TRUE(Live(60, [] { return Windows().IsShowingWindow("CommonTipsWindow"); }));
    Live(1);
    // The tip lies over a kitchen that goes on; only her press on back ends it.
    EXPECT_TRUE(Duel()->IsRunning()) << "behind the news";
    Ann.PressBack();
    EXPECT_TRUE(IsInTown());
    // Without a result there is nothing to add for the activity.
    EXPECT_EQ(Match().SelfAddActivityScore, 0);
}

TEST_F(DuelKitchen, APhoneThatSleptFindsTheClockWhereItIs) {
    Begin();
    ASSERT_TRUE(Cook(40, [] { return Match().SelfRestaurantScore() > 0; }));
    const float before = Duel()->RemainingTime();
    // The two messages around the sleep are what the game hears when it goes to the background and
    // comes back.
    Messages().DispatchMessage(MessageKey::Application_Pause, true);
    SleepFor(30);
    Messages().DispatchMessage(MessageKey::Application_Pause, false);
    // 30 seconds were slept; one is left as slack for whole seconds and for news on its way.
    ASSERT_TRUE(Live(10, [&] { return Duel()->RemainingTime() < before - 29; }));
    ASSERT_TRUE(Live(5, [] { return Windows().IsShowingWindow("CommonTipsWindow"); })) << "did she want to leave?";

    // The rest of the match passes without her.
    Ben.Earn(400);
    Live(5);
    // Longer than what is left of any duel here, so the server ends it while she is away.
    SleepFor(200);
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    ASSERT_TRUE(Live(30, [&] { return match->IsLevelEnd; }));
    Live(1);
    // The question whether to leave was open when the match ended, and it has to go by itself.
    EXPECT_FALSE(Windows().IsShowingWindow("CommonTipsWindow"));
    EXPECT_EQ(match->PKResult, RestaurantPKResult::Fail);
    EXPECT_EQ(Ben.Scores(MatchmakingOpCode::SMsgGameEnd), std::pair(400, match->SelfRestaurantScore()));
}

// Doesn't use Begin(), which waits until her own duel runs. Here it is enough that Ben has heard
// the start, so that the sleep can cover the whole match.
TEST_F(DuelKitchen, WhoSleepsThroughAllOfItHasLostToo) {
    Meet();
    Enter();
    Ben.Line.SendEvent(MatchmakingOpCode::CMsgSceneReady);
    ASSERT_TRUE(Live(30, [&] { return Ben.Heard.contains(MatchmakingOpCode::SMsgGameStart); }));
    Ben.Earn(50);
    SleepFor(130);
    // The first sleep takes the server past the end of the level; the second gives it a later time
    // and another moment to look, so that it can close the match.
    SleepFor(5);
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    ASSERT_TRUE(Live(30, [&] { return match->IsLevelEnd; }));
    EXPECT_TRUE(Live(5, [&] { return match->PKResult == RestaurantPKResult::Fail; }));
    // Her duel may be gone or still there, but it must not start after its result.
    EXPECT_FALSE(Duel() && Duel()->IsRunning());
}

// Ben leaves without having said that he is ready, so the match has both seats taken but no start.
TEST_F(DuelKitchen, AMatchThatNeverBeginsLeadsHome) {
    Meet();
    Enter();
    Live(1);
    Ben.Line.DisconnectFromServer();
    ASSERT_TRUE(Live(60, [] { return Windows().IsShowingWindow("CommonTipsWindow"); }));
    EXPECT_FALSE(Duel()->IsRunning());
    Live(1);
    Ann.PressBack();
    EXPECT_TRUE(IsInTown());
}

TEST_F(DuelKitchen, WhoLeavesHasLost) {
    Begin();
    ASSERT_TRUE(Cook(40, [] { return Match().SelfRestaurantScore() > 0; }));
    // Held from before she leaves, because the result is read when she is already in town.
    const auto match = RestaurantPKManager::Instance().RuntimeData();
    Ann.PressBack();
    ASSERT_TRUE(Live(5, [] { return Windows().IsShowingWindow("CommonTipsWindow"); }));
    Live(1);
    EXPECT_TRUE(Duel()->IsRunning()) << "nobody waits";
    // Back alone only asks; it is this button that gives up the duel.
    Ann.TouchIn("CommonTipsWindow", "CompCommonTips/BtnQuit");
    EXPECT_TRUE(IsInTown());
    EXPECT_EQ(match->PKResult, RestaurantPKResult::Fail);
    // Ben has to hear from the server that she has gone, and not only her own game.
    EXPECT_TRUE(Live(30, [&] { return Ben.Heard.contains(MatchmakingOpCode::SMsgPlayerDisconnect); }));
}

struct Screen {
    float Width, Notch;  // pixels
};
// Repeats one crowded duel for each screen, each 1080 pixels high. The notch is taken off on both
// sides: 2400 with 110 leaves 2180 for the display.
class DuelScreens : public DuelKitchen, public testing::WithParamInterface<Screen> {};

TEST_P(DuelScreens, HideNoOrderAndFingersFindTheButtons) {
    // Pixels become millimetres by way of the diagonal: 1920 by 1080 has one of about 2203 pixels,
    // so 8.5 millimetres are about 123 pixels.
    constexpr float Diagonal = 152.4f, Finger = 8.5f;  // millimetres, on phones of six inches
    const Vec2 screen{GetParam().Width, 1080};
    Ann.Phone.ScreenSize = screen;
    Ann.Phone.SafeArea = {GetParam().Notch, 0, screen.X - 2 * GetParam().Notch, screen.Y};
    // Phone and window get the same size before the scene loads, so the display is laid out for it
    // from the start.
    Renderer::SetWindowSize(static_cast<int>(screen.X), static_cast<int>(screen.Y));
    Profile<RestaurantProfile>()->LevelId = 21006010;
    // The boosters are added before the duel begins, so that the display has them to show as well.
    for (int booster : {Boosters::QuickFlame, Boosters::Violin, Boosters::OrganicFood})
        ChosenLevel().LevelBuffs.AddBuff(booster, false);
    Begin();
    Ann.Pass(1);
    const std::vector<int> dishes = Config<DishConfig>().DishesForRegionAndLevel(1, 21001010);
    // Fills all four seats with orders of three dishes each, so that there is an order to be
    // hidden at every place.
    for (int seat = 0; seat < 4; ++seat)
        Level()->CustomerManager->ForceCreateCustomer({dishes[0], dishes[1], dishes[2]}, -1, seat);
    auto display = Duel()->Display();
    // More than the five that a skill costs, so the button is seen in its charged state.
    display->SkillNode->AddProgress(9);
    Ann.Pass(3);
    display->SkillNode->PkSkillTrans->SetLocalScale(1.1f);  // as it beats
    Photograph("DuelOrders" + std::to_string(static_cast<int>(screen.X)));
    for (const auto& guest : Level()->CustomerManager->ActivatedCustomers()) {
        const Rect order = guest->Menu->MenuBackground->GetObject().Get<CanvasRect>()->WorldBox();
        // Parts that are fully transparent may lie over an order; anything that can be seen may
        // not.
        for (const auto& part : display->GetObject().GetAllInChildren<CanvasGraphic>())
            EXPECT_FALSE(part->Tint.A > 0 && part->GetRect().WorldBox().Overlaps(order))
                << part->Name() << " below " << part->GetObject().Parent()->Name() << " on the order at seat "
                << guest->SeatIndex();
    }
    std::vector<Handle<CanvasButton>> buttons = display->GetObject().GetAllInChildren<CanvasButton>();
    // Also keeps the loop below from passing because it found no buttons at all.
    EXPECT_EQ(buttons.size(), 5u);
    for (const auto& button : buttons) {
        const Rect box = button->GetObject().Get<CanvasRect>()->WorldBox();
        // Both corners are on the same lower edge, so the difference is the button's width in
        // pixels. Its height isn't measured.
        const Vec2 size = Camera::Main()->ToScreen({box.Right(), box.Y}) - Camera::Main()->ToScreen({box.X, box.Y});
        EXPECT_GE(size.X * Diagonal / screen.Length(), Finger) << button->Name();
    }
}
// The tests are named after the width, so each screen added here needs a width of its own.
INSTANTIATE_TEST_SUITE_P(All, DuelScreens, testing::Values(Screen{1440, 0}, Screen{1920, 0}, Screen{2400, 110}),
                         [](const auto& screen) { return std::to_string(static_cast<int>(screen.param.Width)); });

// Reports used boosters by message, without touching the tool bar, and asks after each whether
// another one is allowed.
TEST_F(DuelKitchen, OnlySomeBoostersHelp) {
    Begin();
    auto display = Duel()->Display();
    ASSERT_EQ(display->ToolBar->ToolItems().size(), 4u);
    const int most = Config<RestaurantPKCustomizeConfig>().MaxUsedShortcutToolCount;
    auto use = [](BoosterUsedLocation where) {
        Messages().DispatchMessage(MessageKey::LevelManager_BoosterUsed, 12010011, where);
    };
    // One that was used at the start of the level must not count: after it, the full number is
    // still allowed.
    use(BoosterUsedLocation::LevelStart);
    for (int i = 0; i < most; ++i) {
        EXPECT_TRUE(display->CheckCanUseShortcutToolAndShowTips()) << i;
        use(BoosterUsedLocation::LevelHud);
    }
    // The limit is reached now, and this refused question is also what brings up the tip checked
    // below.
    EXPECT_FALSE(display->CheckCanUseShortcutToolAndShowTips());
    Live(1);
    EXPECT_TRUE(display->PropUseCountLimitTips->GetObject().IsActive());
    // Six seconds after the refusal the tip must have gone without being touched.
    Live(5);
    EXPECT_FALSE(display->PropUseCountLimitTips->GetObject().IsActive());
}

}  // namespace
}  // namespace GameServer
