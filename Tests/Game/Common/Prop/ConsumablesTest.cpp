#include "Game/Common/Prop/LevelExtensionMessages.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Restaurant/LevelBoosterMessages.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

class Consumables : public EconomyWorld {
protected:
    Handle<ConsumablesProfile> Bag() { return Profile<ConsumablesProfile>(); }
    const ConsumablesConfig& Table() { return Config<ConsumablesConfig>(); }
    void AddPieces(int amount) {
        Bag()->AddConsumablesFragmentAmount(*Config<FragmentConfig>().QueryById(ChocolatePiece), amount);
    }
};

TEST_F(Consumables, UsingOneSpendsItAndTellsTheLevel) {
    std::vector<float> seconds;
    int used = 0;
    Messages().RegisterMessage(MessageKey::ConsumablesData_AddTime, &Store(), [&](float s) { seconds.push_back(s); });
    Messages().RegisterMessage(MessageKey::LevelManager_BoosterUsed, &Store(),
                               [&](int, BoosterUsedLocation) { ++used; });
    Bag()->UseConsumable(12030111);
    Bag()->AddConsumable(12030111);
    Bag()->UseConsumable(12030111, BoosterUsedLocation::LevelFail);
    Bag()->UseConsumable(12030111, BoosterUsedLocation::LevelFail);
    EXPECT_EQ(seconds, std::vector<float>{15});
    EXPECT_EQ(used, 1);
    EXPECT_EQ(Held(12030111), 0);
}

TEST_F(Consumables, APassMakesABoosterFreeForItsTime) {
    Bag()->AddConsumable(Chocolate);
    Bag()->AddConsumable(HalfHour, 2);
    EXPECT_EQ(Bag()->GetEntry(Chocolate)->GetUnlimitedUseRemainTime(), 3600);
    EXPECT_FALSE(Bag()->GetEntry(HalfHour));
    PassTime(600);
    Bag()->AddConsumable(HalfHour);
    EXPECT_EQ(Bag()->GetEntry(Chocolate)->GetUnlimitedUseRemainTime(), 3600 - 600 + 1800);
    Bag()->UseConsumable(Chocolate);
    EXPECT_EQ(Held(Chocolate), 1);
    PassTime(4800);
    Bag()->UseConsumable(Chocolate);
    EXPECT_EQ(Held(Chocolate), 0);
}

TEST_F(Consumables, PiecesBecomeBoosters) {
    AddPieces(25);
    EXPECT_EQ(Held(Chocolate), 1);
    AddPieces(15);
    EXPECT_EQ(Held(Chocolate), 2);
    EXPECT_EQ(Bag()->GetFragmentAmount(Chocolate), 0);
}

TEST_F(Consumables, RecordsStayWhereTheyAre) {
    ConsumablesItem* chocolate = Bag()->GetOrCreateEntry(Chocolate).get();
    for (int id = 12990000; id < 12990100; ++id) Bag()->AddConsumable(id);
    EXPECT_EQ(Bag()->GetEntry(Chocolate).get(), chocolate);
}

TEST_F(Consumables, ANewBoosterComesWithThree) {
    Bag()->UnlockEntry(EffectType::OrganicFood);
    EXPECT_EQ(Held(Herbs), 3);
    EXPECT_TRUE(Bag()->GetEntry(Herbs)->PlayedUnlockAnim);
    EXPECT_TRUE(Bag()->AddConsumable(12020032)->PlayedUnlockAnim) << "its next level isn't introduced again";
    EXPECT_EQ(Bag()->GetLowestAndCountGreaterThanZero(1, EffectType::OrganicFood), Herbs);
    EXPECT_EQ(Bag()->GetLowestAndCountGreaterThanZero(1, EffectType::AddTime), 1);
}

TEST_F(Consumables, DisabledLevelsTurnIntoTheFirstOneAtALoad) {
    Bag()->AddConsumable(12020033, 4);
    Bag()->AddConsumable(Herbs, 1);
    Store().SaveToCache();
    Bag()->LoadIntoFromCache();
    EXPECT_EQ(Held(Herbs), 5);
    EXPECT_EQ(Held(12020033), 0);
}

TEST_F(Consumables, LevelsOfABoosterFollowOneAnother) {
    EXPECT_EQ(Table().GetNextLvEntity(Herbs)->Id, 12020032);
    EXPECT_EQ(Table().GetNextLvEntity(12020032), nullptr) << "the third one is disabled";
    EXPECT_TRUE(Table().GetEntityIsMaxLevel(12020032));
    EXPECT_FALSE(Table().GetEntityIsMaxLevel(Herbs));
    EXPECT_EQ(Table().GetTheLowestItemId(EffectType::Alarm), -1);
    EXPECT_EQ(Table().QueryById(12020032)->UrlOfEffect(), "ui://CommonResIconPackage/icon_12020031");
    EXPECT_THROW(Table().GetPropPrice(7), std::out_of_range);
}

TEST_F(Consumables, DurationsReadLikeTime) {
    Localization::LoadTexts("English", "TIME_TIPS_D {0}d\nTIME_TIPS_HOUR {0}h\nTIME_TIPS_MINUTE {0}m\n");
    std::pair<int, const char*> cases[] = {{0, ""}, {59, "59m"}, {60, "1h"}, {1500, "1d1h"}, {1445, "1d5m"}};
    for (auto [minutes, text] : cases) EXPECT_EQ(ConsumablesEntry::DurationText(minutes), text);
}

TEST_F(Consumables, WrongRowsAreReportedWhenTheContentIsBuilt) {
    AuthoredTables tables;
    tables.Read(
        "12040401 Effect=TimeLimitProp Type=TimeEffect EffectParam=12999999 DurationTime=45\n"
        "12040402 Effect=TimeLimitProp Type=TimeEffect EffectParam=12999999 DurationTime=60\n",
        "ConsumablesConfig.txt");
    tables.Check();
    EXPECT_EQ(tables.Errors().size(), 3u);
}

}  // namespace
}  // namespace Game
