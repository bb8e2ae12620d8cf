/*
 * Checks which skills a running challenge offers, by drawing from small pools many times and
 * comparing the kinds that turn up. The fixture starts from a live WaveLevel and then brings its
 * own skill and event tables, so the draws depend on the state of that run: skills taken, pet,
 * health and finished waves. Each test changes this state step by step and draws again, so the
 * order of its lines is part of the test.
 */
#include "Game/Activity/AmusementPark/ChallengeSkillMessages.h"
#include "Game/Restaurant/Customer/LostCustomerMessages.h"
#include "Tests/Game/Activity/AmusementPark/ChallengeWorld.h"

namespace Game {
namespace {

// What a run of two restaurants is offered, by the kinds of the skills.
class SkillOffers : public WaveLevel {
protected:
    SkillOffers() {
        Use<AmusementParkSkillConfig>(R"(
            1 BuffType=IncreaseMaxHp TriggerType=Stacking LimitTimes=2
            2 BuffType=Shield TriggerType=Stacking LimitTimes=-1
            3 BuffType=Shield
            4 BuffType=ChangePet
            5 BuffType=Rally
            6 BuffType=EnergyDrink
            7 BuffType=NoThrowAway
            8 BuffType=KindCustomers
            9 BuffType=Excited
            10 BuffType=FlashPot
            11 BuffType=DoNotServeWrong
            12 BuffType=DoNotBurnAnything
            13 BuffType=DoubleDeduction
            14 BuffType=ChangeRestaurant
            15 BuffType=DoNotLostAnyCustomer)");
        Use<AmusementParkConfig>(R"(
            480001 InitialHp=100 WaveNumber=5 Restaurants=35001,35901,35902
                GlobalSkillPool
                    2,3 10,10
                    1,2,4,5,6 0,10,10,10,10
                TemporarySkillPool
                    6,7,8,9,10 10,10,10,10,10
                DebuffPool
                    11,12,13,14 10,10,10,10
                SuperBoosterPool
                    1,2,3,4,5 10,10,10,10,10)");
    }
    // All that ever come, and how many at once.
    std::set<BuffType> Offered(SkillGroup group, size_t count, int pool = 0) {
        // Draws sixty times, checks the size and the variety of each draw, and returns the union.
        // As the draws are random, a single one could not show that a kind is left out. If four
        // kinds are equally likely and two come at once, a given kind is missed in half of the
        // draws, and in sixty in a row about once in 10^18.
        std::set<BuffType> kinds;
        for (int i = 0; i < 60; ++i) {
            std::vector<int> skills = Config<AmusementParkConfig>().GetSkillsByEventId(Event, pool, group);
            std::set<BuffType> now;
            for (int skill : skills) now.insert(Config<AmusementParkSkillConfig>().GetSkillType(skill));
            EXPECT_EQ(now.size(), skills.size()) << "never two of a kind";
            EXPECT_EQ(skills.size(), count);
            // Merging moves the new kinds out of the set, so its size has to be compared before
            // this.
            kinds.merge(now);
        }
        return kinds;
    }
    void Take(int skill) { Tell(MessageKey::Challenge_GetSkill, skill); }
    using Kinds = std::set<BuffType>;
};

TEST_F(SkillOffers, LeaveOutWhatTheRunHasNoUseFor) {
    using enum BuffType;
    // Skills 2 and 3 of the first pool are both shields, so one is the most that can come without
    // a repeated kind.
    EXPECT_EQ(Offered(SkillGroup::Growth, 1), Kinds{Shield});
    // There are two pools, and index 7 falls back to the second. Skill 1 is expected though its
    // weight there is 0, while skill 6, the energy drink, is held back.
    EXPECT_EQ(Offered(SkillGroup::Growth, 3, 7), (Kinds{IncreaseMaxHp, Shield, ChangePet, Rally})) << "the last pool";
    EXPECT_EQ(Offered(SkillGroup::Temporary, 2), (Kinds{KindCustomers, FlashPot}))
        << "the run is in good health, and only guests who leave are forbidden";
    // Taken twice, skill 1 reaches its LimitTimes=2. With the pet set as well, the second pool has
    // Shield and Rally left.
    Take(1);
    Take(1);
    Info->PetId = 26001001;
    EXPECT_EQ(Offered(SkillGroup::Growth, 2, 1), (Kinds{Shield, Rally}));
    // The five ids make four kinds, since 2 and 3 are both shields. Skill 1 comes back here though
    // its limit is reached, and ChangePet though there is a pet.
    EXPECT_EQ(Offered(SkillGroup::ExclusiveProp, 3).size(), 4u) << "powers ask for nothing";
    EXPECT_TRUE(Config<AmusementParkConfig>().GetSkillsByEventId(Event, 0, SkillGroup::None).empty());

    while (!Level->IsLessHalfBlood()) Tell(MessageKey::CustomerEntity_FailToLeave, 27000001, 1, Handle<SceneObject>());
    // Below half health the drink and Excited join the two from before. NoThrowAway stays out, as
    // low health does not change what is forbidden.
    EXPECT_EQ(Offered(SkillGroup::Temporary, 2), (Kinds{EnergyDrink, KindCustomers, Excited, FlashPot}));
}

TEST_F(SkillOffers, AnotherRestaurantIsAlwaysOfferedWhereItIsPossible) {
    using enum BuffType;
    // Skill 14, ChangeRestaurant, is in the pool too but is not possible yet, so the other three
    // fill the offer.
    EXPECT_EQ(Offered(SkillGroup::Debuff, 3), (Kinds{DoNotServeWrong, DoNotBurnAnything, DoubleDeduction}));
    // The new row allows the change at wave 2, so the first wave has to be finished before the
    // level can agree to it.
    Use<AmusementParkLevelConfig>(
        "1 EventId=480001 Region=35001 ChangeRestaurant=yes\n    WaveData WaveNum=2 WaveOrder=3");
    FinishWave();
    Pass(5);
    ASSERT_TRUE(Level->CanChangeRestaurant());
    // Repeated because the draw is random. The change must stand in the last of the three places
    // each time, and a shorter offer would make at() throw.
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(Config<AmusementParkConfig>().GetSkillsByEventId(Event, 0, SkillGroup::Debuff).at(2), 14);
}

}  // namespace
}  // namespace Game
