/*
 * Finishes orders by message in a running level and checks the combo that builds up: its count,
 * the coins it pays and how long it lasts. The fixture listens for the settled gold and keeps the
 * latest payment in Paid, as the whole sum and the pet's share of it. The numbers that fly up are
 * children of ComboPlayer, which are hidden and reused.
 */
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Customer/ComboMessages.h"
#include "Game/Restaurant/Customer/OrderMessages.h"
#include "Game/Restaurant/LevelHelpMessages.h"
#include "Game/Restaurant/UI/Pet/ReservedPetSkillMessages.h"
#include "Tests/Game/Restaurant/UI/HudWorld.h"

namespace Game {
namespace {

class ComboTest : public HudWorld {
protected:
    ComboTest() {
        // The level has to be running first, because the listener below is bound to its life.
        Play(Row(LevelGoal::Gold, {100, 200, 300}, 80));
        Numbers = Make("ComboPlayer");
        Pass(0.1);
        Messages().RegisterMessage(MessageKey::ComboBrand_SettleGold, LifeId(*Level), [this](int coins, int byPet) {
            Paid = {coins, byPet};
        });
    }
    // As an order that is done does it.
    void Finish() {
        Tell(MessageKey::OrderEntity_CompleteOrder, Vec3{});
        // The combo level is read after the first message has been handled, so it includes what
        // that message changed.
        Tell(MessageKey::ComboPlayControl_ShowCombo, Vec3{1, 2}, Level->CurComboLv());
    }
    int Shown() {
        int shown = 0;
        for (const auto& number : Numbers->Children()) shown += number->IsActive();
        return shown;
    }

    Handle<SceneObject> Numbers;
    std::pair<int, int> Paid;
};

TEST_F(ComboTest, PaysFromTheThirdDishOn) {
    auto flown = Count(MessageKey::ComboBrand_FlyGold);
    auto counted = Count(MessageKey::DailyTaskWindow_CheckTask);
    // The first two dishes pay nothing, then the pay rises from 2 to 4 coins and stays there.
    for (int coins : {0, 0, 2, 3, 4, 4}) {
        Finish();
        EXPECT_EQ(Paid, std::pair(coins, 0)) << Level->CurComboLv();
    }
    EXPECT_EQ(*counted, 5) << "all but the first";
    EXPECT_EQ(Level->LevelStatistics->CurCombo, 6);
    EXPECT_EQ(TextOf("LeftNode/Combo/Root/Normal/Level"), "6");
    Pass(0.3);
    Save("HudCombo");
    Pass(0.4);
    // One flight for each dish that paid, the third to the sixth.
    EXPECT_EQ(*flown, 4);
    EXPECT_EQ(Shown(), 4);
    Pass(2);
    EXPECT_EQ(Shown(), 0);
    EXPECT_EQ(Numbers->ChildCount(), 10) << "they are used again";
}

TEST_F(ComboTest, ARestaurantWithoutComboCoinsTakesNoneEither) {
    Use<RestaurantConfig>("35001 Region=1 CityId=34001 ComboTime=6");
    // The third dish would bring 2 coins in the other restaurant.
    for (int i = 0; i < 3; ++i) Finish();
    EXPECT_EQ(Paid, std::pair(0, 0));
}

TEST_F(ComboTest, APetMakesMoreOfItWhileItsSkillRuns) {
    Tell(MessageKey::PetManager_AddReservePetSkill, PetSkillType::IncreaseComboGold, std::vector<float>{10, 1.5f});
    for (int i = 0; i < 4; ++i) Finish();
    // The skill is there but not running yet, so the fourth dish pays its usual 3.
    EXPECT_EQ(Paid, std::pair(3, 0));
    Tell(MessageKey::LevelManager_ActiveIncreaseComboGoldTime, 10.0f);
    Finish();
    // The fifth dish is worth 4. Times 1.5 that makes 6, and 2 of them are the pet's share.
    EXPECT_EQ(Paid, std::pair(6, 2));
}

TEST_F(ComboTest, EndsWhenNothingIsFinishedInTime) {
    Finish();
    Pass(5.5);
    Finish();
    EXPECT_EQ(Level->CurComboLv(), 2);
    Pass(5.5);
    Level->ChangeStatus(LevelStatus::Paused);
    // With the pause counted, 10.5 seconds would have gone by and the combo would be over. It ends
    // after 5.5 + 0.6 = 6.1 seconds of running time.
    Pass(5);
    Level->ChangeStatus(LevelStatus::Running);
    EXPECT_EQ(Level->CurComboLv(), 2) << "a pause doesn't count";
    Pass(0.6);
    EXPECT_EQ(Level->CurComboLv(), 0);
    EXPECT_FALSE(Part("LeftNode/Combo/Root")->IsActive());

    Finish();
    // Adds 3 seconds: the combo now outlasts 9 seconds and is gone after 9.6.
    Hud->ComboBrand->ExtensionComboByPet(Part("LeftNode/Pet"), 3).Detach();
    Pass(9);
    EXPECT_EQ(Level->CurComboLv(), 1) << "it lasts longer";
    Pass(0.6);
    EXPECT_EQ(Level->CurComboLv(), 0);
}

TEST_F(ComboTest, ADishInTheMomentAfterAFullComboKeepsTheMeter) {
    Finish();
    // The combo starts from zero at once, but the meter stays for a moment before it hides.
    Hud->ComboBrand->ShowMaxCombo();
    EXPECT_EQ(Level->CurComboLv(), 0);
    Pass(0.4);
    EXPECT_TRUE(Part("LeftNode/Combo/Root")->IsActive());
    Finish();
    // By now 0.8 seconds have passed since the full combo. Without the dish in between the meter
    // would be hidden after 0.7, as the end of this test shows.
    Pass(0.4);
    EXPECT_TRUE(Part("LeftNode/Combo/Root")->IsActive());
    EXPECT_EQ(Level->CurComboLv(), 1);

    Hud->ComboBrand->ShowMaxCombo();
    Pass(0.7);
    EXPECT_FALSE(Part("LeftNode/Combo/Root")->IsActive());
}

}  // namespace
}  // namespace Game
