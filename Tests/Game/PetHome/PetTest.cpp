/*
 * Tests the rules behind the pets without their windows: levels from fragments, energy and food,
 * skills, names, order in the list and the repair of saves. The fixture fills the configs with a
 * few small rows, and the expected numbers follow from those rows, so changing a row means
 * recalculating the tests. Owned is the pet profile, which holds the state; PetInfoController and
 * the configs answer questions about it. A test changes the profile first and then checks what
 * both sides report.
 */
#include "Game/Achievement/AchievementType.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/PetHome/PetInfoController.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

class Pets : public EconomyWorld {
protected:
    static constexpr int Dog = 26001001, Cat = 26001002, Pig = 26002001, Biscuit = 12050151;

    Pets() {
        // The dog's steps of 10, 20 and 30 put its levels at 10, 30 and 60 fragments in total.
        // Some values are odd on purpose: sizes 9 and 0 lie outside the range that is reported,
        // Nonsense is no known sound, the cat's row comes after the pig's, and the last pet has
        // Flag=-1.
        Use<PetConfig>(R"(
            26001001 Rarity=1 MaxLevel=3 UpgradeConsume=10,20,30 Energy=50,70,100 EnergyConsumption=15 Size=9 \
                TextId=DOG Sound=Corgi_Happy,Nonsense Trigger=Dish
            26002001 Rarity=2 MaxLevel=1 UpgradeConsume=5 Energy=20 TextId=PIG Size=0
            26001002 Rarity=1 MaxLevel=1 UpgradeConsume=5 Energy=20 TextId=CAT
            26003001 Rarity=3 MaxLevel=1 UpgradeConsume=9 Flag=-1)");
        // Skills 1 and 3 share an effect, as do 2 and 4, so the later one takes the place of the
        // earlier as the level rises. Skill 4 asks for level 4, one more than the dog can reach.
        Use<PetSkillConfig>(R"(
            1 PetId=26001001 Effect=AddTips PetLevel=1 TriggerParam=8 EffectParams=10
            2 PetId=26001001 Effect=AddCustomerWaitTime PetLevel=2 EffectParams=1
            3 PetId=26001001 Effect=AddTips PetLevel=3 TriggerParam=6 EffectParams=20
            4 PetId=26001001 Effect=AddCustomerWaitTime PetLevel=4 EffectParams=2
            5 PetId=26001001 Effect=GetExtraGoal PetLevel=1 EffectParams=1)");
        // Only the first of the three foods is offered for feeding; the rows with Flag 0 and -1
        // are left out.
        Use<ConsumablesConfig>(R"(
            12050151 Effect=PetFood EffectParam=30 Price=3 Flag=1
            12050152 Effect=PetFood EffectParam=30 Flag=0
            12050153 Effect=PetFood EffectParam=30 Flag=-1)");
    }
    // A null row becomes 0, so that gaps in a list can be compared like ids.
    static std::vector<int> Ids(const auto& rows) {
        std::vector<int> ids;
        for (const auto* row : rows) ids.push_back(row ? row->Id : 0);
        return ids;
    }
    Handle<PetProfile> Owned = Profile<PetProfile>();
};

TEST_F(Pets, GrowWithTheirFragments) {
    struct Case {
        int Fragments, Level, Within, Step;
    };
    PetItem dog;
    dog.Id = Dog;
    // With 25 fragments, 10 are spent on level 1, which leaves 15 towards the next step of 20. At
    // the top the last step stays full: 60 and 99 fragments both give level 3 with 30 of 30.
    for (auto [fragments, level, within, step] :
         {Case{0, 0, 0, 10}, Case{9, 0, 9, 10}, Case{10, 1, 0, 20}, Case{25, 1, 15, 20}, Case{30, 2, 0, 30},
          Case{60, 3, 30, 30}, Case{99, 3, 30, 30}}) {
        EXPECT_EQ(dog.GetLevelByFragmentCount(fragments), level) << fragments;
        EXPECT_EQ(dog.GetCurrentLevelHaveFragmentCountByFragmentCount(fragments), within) << fragments;
        EXPECT_EQ(dog.GetLevelUpgradeConsumeByLevel(level), step) << fragments;
    }
}

TEST_F(Pets, AreUnlockedAndFilledWithEnergyByGrowing) {
    int upgrades = 0;
    Messages().RegisterMessage(
        MessageKey::DailyTaskWindow_CheckTask, LifeId(*Owned),
        [&](DailyTaskType type, int, SetValueMethod) { upgrades += type == DailyTaskType::ETT_UpgradePet; });
    PetRef dog = Owned->AddFragment(Dog, 9);
    EXPECT_FALSE(dog->Unlocked);
    EXPECT_EQ(Owned->GetPetsOwned(), "");
    // 9 + 21 = 30 fragments, which is 10 + 20 and so level 2. The energy is filled to that level's
    // 70, and the task message comes once although two levels were gained.
    Owned->AddFragment(Dog, 21);
    EXPECT_TRUE(dog->Unlocked);
    EXPECT_EQ(dog->Level, 2);
    EXPECT_EQ(dog->Energy, 70);
    EXPECT_EQ(upgrades, 1) << "two levels at once are one step";
    // The dog needs 60 - 30 = 30 more. The pig is not owned yet, so its whole cost of 5 is still
    // open.
    EXPECT_EQ(Owned->QueryPetToMaxLevelFragmentConsume(Dog), 30);
    EXPECT_EQ(Owned->QueryPetToMaxLevelFragmentConsume(Pig), 5);

    // Fragments beyond the last level are dropped, so the count stops at 60 however many come.
    Owned->AddFragment(Dog, 500);
    EXPECT_EQ(dog->FragmentCount, 60);
    EXPECT_EQ(dog->Level, 3);
    EXPECT_EQ(Owned->QueryPetToMaxLevelFragmentConsume(Dog), 0);
    Owned->AddFragment(Dog, 1);
    EXPECT_EQ(dog->FragmentCount, 60);

    Owned->AddFragment(Pig, 5);
    EXPECT_EQ(Owned->GetPetsOwned(), "26001001,26002001");
    Start();  // as after a restart
    // The profile is fetched anew, because Owned was taken before the restart.
    EXPECT_EQ(Profile<PetProfile>()->Pets.size(), 0u) << "nothing was written to the disk";
}

TEST_F(Pets, EatAndGoToWork) {
    PetInfoController pets;
    EXPECT_EQ(pets.PetFeedProps, std::vector{Biscuit});
    Owned->AddFragment(Dog, 10);
    // The dog is full and there is no biscuit yet, so nothing can be fed.
    EXPECT_FALSE(pets.UseFeedProp(Dog, Biscuit));
    PetPropPurchaseController().PurchaseProp(Biscuit, 2);
    EXPECT_EQ(PetPropPurchaseController().GetPropPrize(Biscuit, 2), 6);
    // One outing costs 15, so 50 becomes 35. A biscuit gives 30, and the 65 is cut to the 50 that
    // level 1 can hold.
    pets.ConsumePetEnergy(Dog);
    EXPECT_EQ(pets.QueryCurrentEnergyById(Dog), 35);
    EXPECT_TRUE(pets.UseFeedProp(Dog, Biscuit));
    EXPECT_TRUE(pets.IsEnergyFull(Dog));
    EXPECT_EQ(pets.QueryCurrentEnergyById(Dog), 50) << "no more than it can hold";
    EXPECT_FALSE(pets.UseFeedProp(Dog, Biscuit));
    EXPECT_EQ(Held(Biscuit), 1) << "a full pet leaves its food";
    // 10 is less than the 15 an outing costs. The check says no, but consuming all the same stops
    // at 0 instead of going below it.
    Owned->SetPetEnergy(Dog, 10);
    EXPECT_FALSE(Owned->QueryPetItemById(Dog)->CheckEnergyEnoughOneTimeConsumption());
    pets.ConsumePetEnergy(Dog);
    EXPECT_EQ(pets.QueryCurrentEnergyById(Dog), 0);
}

TEST_F(Pets, SkillsGrowWithThem) {
    const auto& skills = Config<PetSkillConfig>();
    EXPECT_TRUE(skills.QueryPetSkills(Dog, 0).empty());
    // For each effect the highest skill within the level counts: at level 2 that is 1 for tips, 2
    // for waiting and 5 for the goal. At level 4, 3 and 4 have replaced 1 and 2.
    EXPECT_EQ(Ids(skills.QueryPetSkills(Dog, 2)), (std::vector{1, 2, 5}));
    EXPECT_EQ(Ids(skills.QueryPetSkills(Dog, 4)), (std::vector{3, 4, 5}));
    EXPECT_EQ(skills.GetPetActiveSkill(Dog, 3)->Id, 3);
    EXPECT_EQ(Ids(skills.GetPetPassiveSkills(Dog, 3)), (std::vector{2, 5}));

    PetInfoController pets;
    // For display a skill that is still locked fills the place of its effect: skill 2 needs level
    // 2 but is listed at level 1. An active skill is likewise shown at level 0.
    EXPECT_EQ(Ids(pets.QueryPetHomeDisplayPassiveSkill(Dog, 1)), (std::vector{2, 5})) << "locked ones are shown, too";
    EXPECT_EQ(Ids(pets.QueryPetHomeDisplayPassiveSkill(Dog, 4)), (std::vector{4, 5}));
    EXPECT_EQ(pets.QueryPetHomeDisplayActiveSkill(Dog, 0)->Id, 1);
    EXPECT_EQ(pets.QueryPetHomeDisplayActiveSkill(Pig, 1), nullptr);
    EXPECT_EQ(Config<PetConfig>().QueryActiveSkillByPetId(7, false), nullptr);
    EXPECT_EQ(Log.Count(LogLevel::Error), 1u);
}

TEST_F(Pets, StandInOrderBeforeALevel) {
    PetInfoController pets;
    Owned->AddFragment(Dog, 10);
    // The locked cat and pig come first, the unlocked dog after them, with an empty place at
    // either end. The pet with Flag=-1 is missing.
    EXPECT_EQ(Ids(pets.QueryLevelSelectPanelPetInfo()), (std::vector{0, Cat, Pig, Dog, 0}));
    EXPECT_TRUE(pets.QueryIsUnLockById(Dog));
    // A pet on this list reads as locked although its fragments are there.
    pets.WaitingUnlockPetIds = {Dog};
    EXPECT_FALSE(pets.QueryIsUnLockById(Dog)) << "until the player has seen it";
    // Sizes are held between 1 and 5, so 9 becomes 5 and 0 becomes 1.
    EXPECT_EQ(pets.QueryPetSizeById(Dog), 5);
    EXPECT_EQ(pets.QueryPetSizeById(Pig), 1);
    // A pet that was not given any fragments still has an item, at level 0, and not null.
    EXPECT_EQ(pets.QueryPetItemById(Cat)->Level, 0);

    const PetEntry& dog = *pets.QueryPetEntryById(Dog);
    EXPECT_EQ(dog.HappySount(), SoundEffect::Corgi_Happy);
    // The second name in the row is unknown and the third is absent; both give None. A level past
    // the end of the energy list, such as 9, gets its last value.
    EXPECT_EQ(dog.HungerSount(), SoundEffect::None);
    EXPECT_EQ(dog.EatSount(), SoundEffect::None);
    EXPECT_EQ(dog.QueryEnergyByLevel(9), 100);
    EXPECT_EQ(Config<PetConfig>().GetFragmentCountByRarity(2), 5);
    EXPECT_EQ(Config<PetConfig>().GetFragmentCountByRarity(7), -1);
}

TEST_F(Pets, NoTwoHaveTheSameName) {
    PetInfoController pets;
    Owned->AddFragment(Dog, 10);
    pets.UpdatePetName(Cat, "Mia");
    EXPECT_EQ(pets.QueryPetNameById(Cat), "Mia");
    // A name is refused if another pet bears it, but a pet may keep its own. Upper and lower case
    // make different names.
    EXPECT_FALSE(Owned->CheckPetNameIsCanUse(Dog, "Mia"));
    EXPECT_TRUE(Owned->CheckPetNameIsCanUse(Cat, "Mia"));
    EXPECT_TRUE(Owned->CheckPetNameIsCanUse(Dog, "mia"));
    EXPECT_FALSE(Owned->CheckPetNameIsCanUse(Cat, pets.QueryPetNameById(Dog))) << "its first name counts as well";
}

TEST_F(Pets, OldSavesAreRepaired) {
    PetRef dog = Owned->AddFragment(Dog, 10);
    dog->Unlocked = false;
    dog->Energy = 3;
    // Marks the save as one whose energy has not been restored. The first call refills it to 50
    // and unlocks the dog, which has the fragments for it. The second call must leave the 3 alone,
    // or a pet would be fed for nothing at each repair.
    Owned->IsRestoreDavuzEnergy = false;
    Owned->FixErrorData();
    EXPECT_TRUE(dog->Unlocked);
    EXPECT_EQ(dog->Energy, 50);
    dog->Energy = 3;
    Owned->FixErrorData();
    EXPECT_EQ(dog->Energy, 3) << "only once";
}

}  // namespace
}  // namespace Game
