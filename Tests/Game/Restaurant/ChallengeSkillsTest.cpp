// The skills of wave challenges, as the game has them, in a kitchen with guests: each does what its card says.
#include "Engine/Toolkit/UIList.h"
#include "Game/Activity/AmusementPark/ChallengeSkillMessages.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/ChallengeRunTimeData.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"
#include "Game/Restaurant/UI/AmusementPark/SkillDescription.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

// Begin() fixes the size of orders and enters the level; after that a test takes skills by message
// and watches guests, dishes or health.
class ChallengeSkills : public testing::Test, protected ScriptedPlayer {
protected:
    // The values are ids from the skill table and are sent as they are in the message that grants
    // a skill.
    enum Skill {
        Patience = 44001002,
        Sharing = 44001004,
        SameAgain = 44001007,
        LikeAtHome = 44001008,
        Lemonade = 44002001,
        PaperBag = 44002003,
    };

    // So many dishes an order; everybody comes at once.
    void Begin(float dishes) {
        const auto& waves = Config<AmusementParkLevelConfig>();
        // The wave's row is edited in place, which must happen before the scene loads. Equal lower
        // and upper bounds take the chance out of order size and arrivals.
        auto& wave = const_cast<AmusementParkLevelEntry&>(*waves.GetLevelEntry(480002, 35001, 1)).WaveData;
        wave.MinDensity = wave.MaxDensity = dishes;
        wave.MinSpawn = wave.MaxSpawn = 1;
        ChosenLevel().LevelType = LevelType::HungerChallenge;
        Scene::Load("GameScene", false);
        TouchIn("SkillChooseWindow", "GListSkills");
        GameWindows::Tap(Find("SkillChooseWindow", "GListSkills").As<UIList>()->ItemAt(0));
        TouchIn("SkillChooseWindow", "BtnOk");
        Pass(8);
        Level()->WorkTable->Find("Juicer")->SetActive(false);  // it serves by itself
    }
    static Handle<AmusementParkManager> Run() { return Level().As<AmusementParkManager>(); }
    void Take(Skill skill) { Messages().DispatchMessage(MessageKey::Challenge_GetSkill, static_cast<int>(skill)); }
    // What happens now and then happens always.
    void TakeForSure(Skill skill) {
        // The skill must be taken first, because its buff is looked up in the run and exists there
        // only afterwards.
        Take(skill);
        Run()->GetBuffByType(Config<AmusementParkSkillConfig>().GetSkillType(skill))->Value = 10000;
    }
    static std::vector<Handle<CustomerEntity>> Guests() { return Level()->CustomerManager->GetWaitingCustomers(); }
    static int Dishes() { return Level()->LevelStatistics->CurDishCount; }
    // Cooks until somebody has got a dish. Answers how many then have been served.
    int ServeOnce() {
        // Waits up to 60 seconds for the first dish, then another 1.5 so that dishes served by a
        // skill in its wake are counted too. Gives 0 if nobody was served.
        const int before = Dishes();
        for (double end = Clock::Time() + 60; Clock::Time() < end && Dishes() == before;)
            if (!Act()) Pass(0.1);
        Pass(1.5);
        return Dishes() - before;
    }
};

TEST_F(ChallengeSkills, GuestsAreMorePatient) {
    Begin(1);
    ASSERT_FALSE(Guests().empty());
    const float usual = Guests()[0]->MaxMood;
    Take(Patience);
    // Who was on his way already has what he came with.
    for (int i = 0; i < 400 && (Guests().empty() || Guests().back()->MaxMood == usual); ++i) Pass(0.1);
    ASSERT_FALSE(Guests().empty());
    // Five hearts become six, so the full mood grows by the factor 6 / 5.
    EXPECT_FLOAT_EQ(Guests().back()->MaxMood, usual * 6 / 5) << "one heart more than five";
}

TEST_F(ChallengeSkills, OneServingBringsAnother) {
    const AmusementParkSkillEntry& card = *Config<AmusementParkSkillConfig>().QueryById(Sharing);
    EXPECT_TRUE(SkillDescription::Of(card, card.BuffValue, 0).find("10%") != std::string::npos)
        << "0 to 9 out of 0 to 99";
    Begin(1);
    // The serving without the skill must bring exactly one dish; otherwise the 2 below would prove
    // nothing.
    EXPECT_EQ(ServeOnce(), 1);
    TakeForSure(Sharing);
    EXPECT_GE(ServeOnce(), 2) << "from one guest to the next";
}

TEST_F(ChallengeSkills, LargeOrdersServeThemselvesOrRestoreThePatience) {
    Begin(3);
    // This skill is tried alone first. The second one joins it later, and is recognised by a
    // further dish rather than by mood.
    TakeForSure(LikeAtHome);
    ServeOnce();
    EXPECT_TRUE(std::ranges::any_of(Guests(), [](const auto& guest) { return guest->MoodRate() > 0.9f; }))
        << "they come with half of it";
    TakeForSure(SameAgain);
    EXPECT_GE(ServeOnce(), 2);
}

TEST_F(ChallengeSkills, APaperBagTakesThreeDishesAndLemonadeHeals) {
    Begin(1);
    Take(PaperBag);
    Level()->CustomerManager->SetEnabled(false);  // nobody leaves meanwhile
    Handle<SceneObject> patties = Level()->WorkTable->Find("Patties"),
                        grill = Level()->WorkTable->Find("Griddle/Place1");
    ASSERT_TRUE(patties && grill);
    // Burns four patties one after another. The bag covers the first three, so health stays full
    // for them and drops with the fourth.
    for (int thrown = 1; thrown <= 4; ++thrown) {
        RunningGame::Tap(*patties);
        for (int i = 0; i < 600 && !grill->Get<ProductContainer>()->IsBurnt(); ++i) Pass(0.1);
        // Throwing burnt food away takes two taps on the place.
        RunningGame::Tap(*grill);
        RunningGame::Tap(*grill);
        Pass(1);
        EXPECT_TRUE(grill->Get<ProductContainer>()->IsEmpty());
        EXPECT_EQ(Run()->IsFullBlood(), thrown <= 3) << thrown;
    }
    // The fourth patty has just cost health, so there is something to heal.
    Take(Lemonade);
    EXPECT_TRUE(Run()->IsFullBlood());
}

// Where burnt food costs points itself, throwing it away costs none, with or without a bag.
TEST_F(ChallengeSkills, APaperBagIsKeptForWhatItSpares) {
    constexpr int NothingMayBurn = 44003002;
    Begin(1);
    Messages().DispatchMessage(MessageKey::Challenge_GetSkill, NothingMayBurn);
    Take(PaperBag);
    Level()->CustomerManager->SetEnabled(false);  // nobody leaves meanwhile
    Handle<SceneObject> grill = Level()->WorkTable->Find("Griddle/Place1");
    RunningGame::Tap(*Level()->WorkTable->Find("Patties"));
    for (int i = 0; i < 600 && !grill->Get<ProductContainer>()->IsBurnt(); ++i) Pass(0.1);
    // Under this skill the burning alone has already cost health, before anything is thrown away.
    EXPECT_FALSE(Run()->IsFullBlood());
    RunningGame::Tap(*grill);
    RunningGame::Tap(*grill);
    Pass(1);
    EXPECT_TRUE(grill->Get<ProductContainer>()->IsEmpty());
    // All three uses of the bag are still there, although a burnt patty went into the bin.
    EXPECT_EQ(Level()->LevelInfo()->LevelBuffs.GetBuffByType(EffectType::NoThrowAway)->Count, 3);
}

}  // namespace
}  // namespace Game
