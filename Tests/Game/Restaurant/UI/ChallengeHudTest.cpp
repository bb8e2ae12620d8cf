/*
 * Drives the HUD of a challenge run with game messages and passing time, then reads back what its
 * scene objects show. The fixture gains the extra health before each test, so the numbers count
 * down from 1100. A loss first shows a sign and is taken from the bar later, which is why the
 * tests look once shortly after a message and again when the sign has gone.
 */
#include "Game/Activity/AmusementPark/ChallengeHpMessages.h"
#include "Game/Activity/AmusementPark/ChallengeSkillMessages.h"
#include "Game/Common/Prop/ChallengeTokenMessages.h"
#include "Game/Restaurant/Customer/LostCustomerMessages.h"
#include "Game/Restaurant/Model/BuffMessages.h"
#include "Game/Restaurant/RestaurantEntity/BurntFoodMessages.h"
#include "Game/Restaurant/ServingMessages.h"
#include "Game/Restaurant/ThrownFoodMessages.h"
#include "Tests/Game/Activity/AmusementPark/ChallengeWorld.h"

namespace Game {
namespace {

using namespace MessageKey;

class ChallengeHud : public WaveLevel {
protected:
    ChallengeHud() {
        std::string sign = "Assets/Game/Restaurants/Common/Prefabs/Target/LostHpReason.txt";
        AddContent(sign, ReadFile("Content/" + sign).value());
        Gain(MuchMoreHp);
        Guest = SceneObject::Create("Guest");
        Plate = SceneObject::Create("Plate")->Add<ProductHolder>();
        Plate->DishGroupId = 25001004;
    }
    // Waits long enough for the HUD to finish showing the new skill. Tests that look at the steps
    // in between send the message themselves.
    void Gain(Skill skill) {
        Tell(Challenge_GetSkill, static_cast<int>(skill));
        Pass(2.5);
    }
    void LoseGuest() { Tell(CustomerEntity_FailToLeave, 27000001, 1, Guest); }

    Handle<SceneObject> Part(std::string_view path) { return Hud->GetObject().Find(path); }
    std::string TextOf(std::string_view path) { return Hud->GetObject().Need<CanvasText>(path)->Text; }
    std::string Hp() { return TextOf("Root/Hp/Numbers/Now"); }
    // What the signs of losses say now, each with the shield's share if that shows.
    std::vector<std::string> Signs() {
        // Signs that are being destroyed are still listed as children, so they are skipped. The
        // shield's part is appended without a gap: 10 lost with 3 held off reads "-10+3".
        std::vector<std::string> texts;
        for (const Handle<SceneObject>& child : Hud->GetObject().Children()) {
            if (!child->Name().starts_with("LostHpReason") || child->IsDestroying()) continue;
            texts.push_back(child->Need<CanvasText>("Reason/Hp/Damage")->Text);
            if (child->Find("Shield")->IsActiveSelf())
                texts.back() += child->Need<CanvasText>("Shield/Hp/Damage")->Text;
        }
        return texts;
    }
    bool IsInForce(const char* limit) { return Part("Root/Limits")->Find(limit)->Find("On")->IsActiveSelf(); }

    Handle<SceneObject> Guest;
    Handle<ProductHolder> Plate;
};

using Texts = std::vector<std::string>;

TEST_F(ChallengeHud, ALossIsNamedWhereItHappensAndThenTakenFromTheBar) {
    EXPECT_EQ(Hp() + TextOf("Root/Hp/Numbers/Slash") + TextOf("Root/Hp/Numbers/Max"), "1100/1100");
    LoseGuest();
    // After 0.2 seconds the sign is up and the bar still full; 1.6 seconds after the loss the sign
    // is gone and 1100 has become 1090.
    Pass(0.2);
    EXPECT_EQ(Signs(), Texts{"-10"});
    EXPECT_EQ(Hp(), "1100") << "not before the sign says so";
    Pass(1.4);
    EXPECT_EQ(Signs(), Texts{});
    EXPECT_EQ(Hp(), "1090");

    Gain(Shield30);
    EXPECT_TRUE(Part("Root/Hp/Shield")->IsActiveSelf());
    EXPECT_FLOAT_EQ(Part("Root/Hp/Shield/Frame/Fill")->Get<CanvasRect>()->Width(), ChallengeHp::ShieldUnitWidth);
    // The shield holds off 3 of the 10, so the bar goes from 1090 to 1083.
    LoseGuest();
    Pass(0.4);
    EXPECT_EQ(Signs(), Texts{"-10+3"});
    Pass(1.5);
    EXPECT_EQ(Hp(), "1083");

    LoseGuest();
    // The guest goes before any time has passed, so the sign has nothing left to stand at. The 7
    // points must still come off: 1083 - 7 = 1076.
    Guest->DestroyNow();
    Pass(2);
    EXPECT_EQ(Hp(), "1076") << "also when the guest was gone before the sign came";
}

TEST_F(ChallengeHud, APlateShowsOneSignButEachWrongServingAnother) {
    // Counts the signs while they are up, then waits until they are gone and the bar has changed,
    // so that one fault's sign isn't counted with the next.
    auto faultWith = [this](auto tell) {
        tell();
        Pass(0.2);
        size_t signs = Signs().size();
        Pass(2);
        return signs;
    };
    auto burn = [this] { Tell(BaseProductEntity_Burnt, Plate, 1, Guest); };
    auto throwAway = [this] { Tell(LevelManager_OnDoubleTouch, Plate, 1, Guest); };
    auto serve = [this] { Tell(LevelManager_ServeWrongDish, Plate, 1, Guest); };
    EXPECT_EQ(faultWith(serve), 0u) << "nothing forbids it yet";
    EXPECT_EQ(faultWith(burn), 1u);
    // The burnt plate costs 140, and the wrong serving before it nothing.
    EXPECT_EQ(Hp(), "960");
    EXPECT_EQ(faultWith(throwAway), 0u);
    Gain(Wrong);
    EXPECT_EQ(faultWith(serve), 1u);
    EXPECT_EQ(faultWith(serve), 1u);
    EXPECT_EQ(Hp(), "760");
    // The same plate burns again without a new sign, but 760 still drops by 140.
    EXPECT_EQ(faultWith(burn), 0u);
    EXPECT_EQ(Hp(), "620") << "a loss without a sign counts too";
}

TEST_F(ChallengeHud, ATemporarySkillPutsItsLimitOutOfForceUntilItIsUsedUp) {
    EXPECT_TRUE(IsInForce("Burnt"));
    EXPECT_FALSE(IsInForce("Thrown"));
    // Sent without Gain, because the item has to be seen while it exists but is still hidden.
    Tell(Challenge_GetSkill, static_cast<int>(NoBurn));
    Handle<ParkBuffItem> item = Hud->BuffCountBar->GetBuffItem(BuffType::NoBurnt);
    ASSERT_TRUE(item);
    EXPECT_FALSE(item->Root->IsActiveSelf()) << "the light brings it";
    Pass(1);
    EXPECT_TRUE(item->Root->IsActiveSelf());
    EXPECT_EQ(item->TextCount->Text, "2");
    EXPECT_FALSE(IsInForce("Burnt"));

    auto use = [](EffectType booster) { Tell(LevelBuffData_CostBuff, booster); };
    // The skill covers two mistakes. The second use removes the item, which empties the handle,
    // and the limit holds again.
    use(EffectType::NoBurnt);
    EXPECT_EQ(item->TextCount->Text, "1");
    use(EffectType::NoBurnt);
    Pass(0.1);
    EXPECT_FALSE(item);
    EXPECT_TRUE(IsInForce("Burnt"));

    Tell(Challenge_GetSkill, static_cast<int>(NoBurn));
    Pass(0.5);  // the second light is on its way to the limit
    // Both uses are spent while the light is still flying. When it arrives, it must not lift the
    // limit for a skill that is already gone.
    use(EffectType::NoBurnt);
    use(EffectType::NoBurnt);
    Pass(1);
    EXPECT_TRUE(IsInForce("Burnt"));

    Gain(NoThrow);
    // Using up a skill brings back a limit that it had lifted, but must not switch on one that was
    // off before.
    use(EffectType::NoThrowAway);
    EXPECT_FALSE(IsInForce("Thrown")) << "the run never had that limit";
}

TEST_F(ChallengeHud, ExcitedGuestsMarkHigherLossesUntilTheWaveEnds) {
    Gain(Excite);
    EXPECT_TRUE(Part("Root/MoreDamage")->IsActiveSelf());
    FinishWave();
    EXPECT_TRUE(Part("Closing")->IsActiveSelf());
    Pass(6);
    EXPECT_FALSE(Part("Root/MoreDamage")->IsActiveSelf());
    EXPECT_FALSE(Part("Closing")->IsActiveSelf());
    EXPECT_EQ(Hud->BuffCountBar->GetBuffItem(BuffType::Excited), nullptr);
}

TEST_F(ChallengeHud, ARevivedRunGoesOnAndADisplayLeavesNoListener) {
    Level->ChangeStatus(LevelStatus::Paused);
    Hud->PauseBtn->Click();
    // The token message alone has to get the paused run going again.
    Tell(ConsumablesData_ChallengeToken);
    Pass(1);
    EXPECT_EQ(Level->Status(), LevelStatus::Running);

    // Compared with the count before, since others may listen to the same message.
    size_t before = Messages().ListenerCount(Challenge_ChangeHp);
    LoseGuest();
    // The HUD goes while a loss is still waiting for its sign. Neither that loss nor the messages
    // sent afterwards may disturb the level.
    Hud->GetObject().DestroyNow();
    EXPECT_EQ(Messages().ListenerCount(Challenge_ChangeHp), before - 1);
    Tell(Challenge_ChangeHp, 5);
    Tell(Challenge_GetSkill, static_cast<int>(Kind));
    Pass(2);
    EXPECT_EQ(Level->Status(), LevelStatus::Running);
}

}  // namespace
}  // namespace Game
