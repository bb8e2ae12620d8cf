// Whole runs of a wave challenge, played by touches alone.
#include "Engine/Toolkit/UIList.h"
#include "Game/Activity/AmusementPark/ChallengeWaveMessages.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/RestaurantEntity/ChargingProductContainer.h"
#include "Game/Restaurant/UI/AmusementPark/AmusementParkReviveWindow.h"
#include "Game/Restaurant/UI/AmusementPark/SkillCompment.h"
#include "Tests/Game/Photograph.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

// Construction already loads the scene and answers the first skill choice, so a test starts inside
// the first wave. That first choice is therefore missing from the windows that PlayAll() reports.
class ChallengeRoad : public testing::Test, protected ScriptedPlayer {
protected:
    explicit ChallengeRoad(LevelType type = LevelType::DeliveryChallenge, int restaurant = 0) {
        // Restaurant and level type must be set before the scene loads. Restaurant 0 leaves the
        // configured restaurants as they are.
        if (restaurant) PlayOnlyIn(restaurant);
        PersistentObjectLocator::Get<LevelInfo>().LevelType = type;
        Scene::Load("GameScene", false);
        ChooseSkill();
    }
    static void PlayOnlyIn(int restaurant) {
        // Changes a copy of the table and then puts it in place of the registered one, so the rows
        // in use are not edited directly.
        auto table = std::make_shared<AmusementParkConfig>(Config<AmusementParkConfig>());
        std::vector<AmusementParkEntry> rows = table->AllEntries();
        for (AmusementParkEntry& row : rows) row.Restaurants = {restaurant};
        table->SetEntries(std::move(rows));
        PersistentObjectLocator::Get<GameConfig>().SetTable(table);
    }
    static Handle<AmusementParkManager> Run() { return Level().As<AmusementParkManager>(); }

    void ChooseSkill() {
        Handle<UIObject> cards = Find("SkillChooseWindow", "GListSkills");
        ASSERT_TRUE(cards);
        // Whoever serves in such a hurry can't promise to make no mistakes.
        auto isKept = [](const Handle<SkillCompment>& card) {
            return Config<AmusementParkSkillConfig>().GetSkillType(card->SkillId()) != BuffType::DoNotServeWrong;
        };
        const auto offered = cards.As<UIList>()->ChildrenOf<SkillCompment>();
        GameWindows::Tap(*std::ranges::find_if(offered, isKept));
        TouchIn("SkillChooseWindow", "BtnOk");
        Pass(2);
    }
    void TurnWheel() {
        TouchIn("AmusementParkWheelWindow", "CompWheel/CompWheelContent/BtnStop");
        TouchIn("AmusementParkWheelWindow", "CompWheel/CompWheelContent/BtnClaim");
        // Taps the middle of the screen until the wheel's window has gone, for 20 rounds of half a
        // second at most.
        for (int i = 0; i < 20 && Windows().FindUIView("AmusementParkWheelWindow"); ++i) {
            RunningGame::Tap(Phone.ScreenSize / 2);  // the prize
            Pass(0.5);
        }
    }
    // Touches the charging box of the first machine whose progress has reached its limit. True
    // means that a touch succeeded, and Cook() then looks at everything afresh.
    bool ChargeMachines() {
        for (const auto& machine : Level()->WorkTable->GetAllInChildren<ChargingProductContainer>())
            if (machine->WorkProgress() >= machine->ProgressLimit && Touch(BoxOf(machine->ChargingID)->Owner(), 2))
                return true;
        return false;
    }
    // Cook() waits through these windows instead of reporting them, as they ask for no answer.
    static bool IsPassing(const std::string& window) {
        return window == "AmusementParkCompleteWindow" || window == "AmusementParkLoadingWindow";
    }
    // Until a window opens that wants an answer. Tells its name.
    std::string Cook(bool isWorking = true) {
        // The limit is 300 seconds of game time. A run that gets stuck gives \"nothing\", which
        // shows up in the compared lists.
        for (double end = Clock::Time() + 300; Clock::Time() < end;) {
            if (Handle<UIWindowView> window = Windows().GetTopWindow(); window && !IsPassing(window->ViewName()))
                return window->ViewName();
            // Charging comes before serving. Time is passed here only if neither found anything to
            // do, or if the player is idle or the level is not running.
            if (!isWorking || !Run()->IsRunning() || !(ChargeMachines() || Act())) Pass(0.1);
        }
        return "nothing";
    }
    // To the end of the run, as fast as the kitchen follows. Answers the windows that it met.
    std::vector<std::string> PlayAll() {
        // Collects the windows in the order they open and answers skill choices and the wheel. A
        // revive window is not answered, so a lost run doesn't end in victory; nine entries end
        // the loop in any case.
        std::vector<std::string> met;
        do {
            Pass(6);
            Photograph("Wave_" + EnumName(ChosenLevel().LevelType) + std::to_string(met.size()));
            met.push_back(Cook());
            if (met.back() == "SkillChooseWindow") ChooseSkill();
            if (met.back() == "AmusementParkWheelWindow") TurnWheel();
        } while (met.back() != "GameWinWindow" && met.size() < 9);
        return met;
    }
    static int64_t Medals() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::EventCoin); }
    void LeaveResult() {
        TouchIn("GameWinWindow", "CompPanel/BtnContinue");
        // Leaving takes a change of scene, so up to 900 frames are allowed before the town must be
        // there.
        for (int i = 0; i < 900 && Scene::Active().Name() != "MainTown"; ++i) Frame::Step(Step);
        EXPECT_EQ(Scene::Active().Name(), "MainTown");
    }
};

// Five waves have four skill choices between them, with the wheel after the second of these, and
// the result at the end.
TEST_F(ChallengeRoad, LeadsFromWaveToWaveToItsGift) {
    EXPECT_EQ(PlayAll(), (std::vector<std::string>{"SkillChooseWindow", "SkillChooseWindow", "AmusementParkWheelWindow",
                                                   "SkillChooseWindow", "SkillChooseWindow", "GameWinWindow"}));
    EXPECT_TRUE(Run()->IsPassLevel());
    EXPECT_GE(Medals(), 5 * 6 + 20) << "five waves and the box";
    LeaveResult();
}

TEST_F(ChallengeRoad, MovesToAnotherRestaurantAndGoesOnThere) {
    // The level must be set before the message, since the change needs a second restaurant to go
    // to.
    Profile<RestaurantProfile>()->LevelId = 21002012;  // both are open
    int first = Run()->RestaurantId;
    Messages().DispatchMessage(MessageKey::Challenge_ChangeRestaurant);
    ASSERT_EQ(Cook(), "SkillChooseWindow");
    ChooseSkill();
    EXPECT_EQ(Cook(), "SkillChooseWindow");
    // Waves count from 0. Two have been cooked to their end here, so the current one is 2.
    EXPECT_EQ(Run()->CurWave(), 2);
    EXPECT_NE(Run()->RestaurantId, first);
}

TEST_F(ChallengeRoad, IsSavedOnce) {
    // Two are in stock and one gets used. The second defeat must end the run although another is
    // left.
    Profile<ConsumablesProfile>()->GetOrCreateEntry(AmusementParkReviveWindow::PropId)->Count = 2;
    ASSERT_EQ(Cook(false), "AmusementParkReviveWindow") << "who does nothing loses the first wave";
    TouchIn("AmusementParkReviveWindow", "ReviveComp/BtnUse");
    Pass(2);
    EXPECT_TRUE(Run()->IsRunning());
    std::string next = Cook(false);
    if (next == "SkillChooseWindow") {  // the last guest of the wave has gone
        ChooseSkill();
        next = Cook(false);
    }
    EXPECT_EQ(next, "GameWinWindow");
    LeaveResult();
}

TEST_F(ChallengeRoad, MayBeLeftAtAnyTime) {
    Cook();
    ChooseSkill();
    Pass(3);
    PressBack();
    Pass(1);
    Save("ChallengePause");
    // Pausing is tried twice: the first time the run must go on, the second time it is given up.
    TouchIn("AmusementParkPauseWindow", "BaseNode/BtnContinue");
    EXPECT_TRUE(Run()->IsRunning());
    PressBack();
    TouchIn("AmusementParkPauseWindow", "BaseNode/BtnBack");
    // Giving up leads to the same result window as winning, so IsPassLevel() has to tell the two
    // apart.
    EXPECT_EQ(Cook(false), "GameWinWindow");
    EXPECT_FALSE(Run()->IsPassLevel());
    Pass(2);
    EXPECT_EQ(Windows().FindUIView("GameWinWindow")->Content()->Need("CompPanel/BalloonsRight")->Alpha(), 0) << "nobody celebrates that";
    LeaveResult();
}

struct HungerRoad : ChallengeRoad {
    HungerRoad() : ChallengeRoad(LevelType::HungerChallenge) {}
};

// The other rules must lead through the same sequence of windows.
TEST_F(HungerRoad, LeadsToItsGiftAnotherWay) {
    EXPECT_EQ(PlayAll(), (std::vector<std::string>{"SkillChooseWindow", "SkillChooseWindow", "AmusementParkWheelWindow",
                                                   "SkillChooseWindow", "SkillChooseWindow", "GameWinWindow"}));
    EXPECT_TRUE(Run()->IsPassLevel());
    LeaveResult();
}

TEST_F(HungerRoad, EndsForWhoTouchesNoFood) {
    EXPECT_EQ(Cook(false), "AmusementParkReviveWindow");
    // The first wave has number 0, so the run was lost before any wave was finished.
    EXPECT_EQ(Run()->CurWave(), 0);
}

// As fast as the kitchen follows: what its food needs fits into what its guests bear. Every other one has the other
// rules.
struct ChallengeIn : ChallengeRoad, testing::WithParamInterface<int> {
    // The parameter is the restaurant's id and also picks the rules: odd 35003 plays the delivery
    // challenge, even 35004 the hunger challenge.
    ChallengeIn()
        : ChallengeRoad(GetParam() % 2 ? LevelType::DeliveryChallenge : LevelType::HungerChallenge, GetParam()) {}
};

TEST_P(ChallengeIn, AKitchenIsWonToItsLastWave) {
    ASSERT_EQ(PlayAll().back(), "GameWinWindow");
    // The table names no other restaurant, so the run must still be in the same one at the end.
    EXPECT_EQ(Run()->RestaurantId, GetParam());
    EXPECT_TRUE(Run()->IsPassLevel());
}
INSTANTIATE_TEST_SUITE_P(Wave, ChallengeIn,
                         testing::Values(35003, 35004, 35005, 35007, 35008, 35009, 35010, 35011, 35012, 35013, 35014,
                                         35015, 35016, 35017));

}  // namespace
}  // namespace Game
