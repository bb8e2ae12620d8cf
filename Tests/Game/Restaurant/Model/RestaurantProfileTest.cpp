/*
 * Checks the player's progress: passed levels, stars and keys, the way to the next city, upgrades
 * with their deliveries, extra levels, and the repair of saved data. Nearly everything goes
 * through Save, the restaurant profile, which reads the tables to judge what is stored. The tables
 * must therefore be filled before the profile is loaded. Passing levels also changes the city
 * profile, and upgrades send messages that tests count.
 */
#include "Game/Restaurant/Model/RestaurantProfile.h"

#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/UpgradeEntityIdAssociationConfig.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"
#include "Tests/Game/Restaurant/Model/TableWorld.h"

namespace Game {
namespace {

// Two restaurants of two levels in the first city, one of one level in the next.
class Progress : public TableWorld {
protected:
    Progress() {
        Start();
        SetTables();
    }
    // Restart needs the same tables again, so they are filled here and not in the constructor.
    // Save is fetched last, when they are all in place.
    void SetTables() {
        Rows<LevelConfig>(R"(
each CityId=34001 Region=1 Goal=Gold
21001001 RegionLvl=1 CityLvl=1 TotalLvl=1
    Goal Value=100,200,300
    Rewards
        1100300 5
        1101800 2
        1100300 5
21001002 RegionLvl=2 CityLvl=2 TotalLvl=2
each CityId=34001 Region=2 Goal=Dish
21002001 RegionLvl=1 CityLvl=3 TotalLvl=3
21002002 RegionLvl=2 CityLvl=4 TotalLvl=4
each CityId=34002 Region=3
21003001 RegionLvl=1 CityLvl=1 TotalLvl=5
)");
        Rows<RestaurantConfig>(R"(
each CityId=34001 TextId=NAME
35001 Region=1
    StageRewards
        1 6
35002 Region=2
    StageRewards
        1 6
35003 Region=3 CityId=34002
)");
        Rows<CityConfig>("34001 NextId=34002 Restaurant=1,2\n34002 PreId=34001 Restaurant=3 UnLockKey=2");
        // UpgradeTime 0,300,0 makes the first upgrade immediate and the second a delivery of 300
        // seconds. Device 22000103 has 120 instead, so even its first upgrade has to be delivered.
        Rows<DeviceConfig>(R"(
each Region=1 MinLevel=21001001 MaxLevel=4 UpgradeGold=10,20,30 UpgradeTime=0,300,0 RecomLevels=21001002,21002001,21002002
22000101
22000102 MinLevel=21001002
22000103 MinLevel=21001002 UpgradeTime=120
22000201 Region=2 MinLevel=21002001
)");
        Rows<IngredientConfig>(R"(
each Region=1 MinLevel=21001001 MaxLevel=3 Gold=1,2,3 UpgradeGold=10,20
23000101
23000102
23000106
23000201 Region=2
)");
        Save = Profile<RestaurantProfile>();
    }
    // As after a new start of the game.
    void Restart() {
        // The file is written before the old world goes, or the progress would be lost. The tables
        // come before Initialize, since loading repairs the progress by them. The handle is
        // fetched anew because the old one belongs to the profile from before.
        Store().SaveFile();
        Begin();
        SetTables();
        Store().Initialize();
        Save = Profile<RestaurantProfile>();
    }
    Handle<RestaurantProfile> Save;
};

TEST_F(Progress, BeginsAtTheFirstLevelAndLeadsToTheNextCity) {
    EXPECT_EQ(Save->CurCityId(), 34001);
    EXPECT_EQ(Save->GetNextLevelId(false), 21001001);
    EXPECT_EQ(Save->CurRegionId(), 1);
    EXPECT_EQ(Save->GetMaxPassedRegion(), 0);
    auto progress = Count(MessageKey::RestaurantProfile_UpdatePassedLevel);
    // The arguments are the level, its stars, the value reached for the goal, and the longest
    // combo.
    Save->UpdatePassedLevel(21001001, 2, 250, 5);
    EXPECT_EQ(Save->GetNextLevelId(true), 21001002);
    EXPECT_TRUE(Save->CheckLevelUnLocked(21001002));
    // One of the restaurant's two levels isn't enough, and it counts as passed only after the
    // second.
    EXPECT_EQ(Save->GetMaxPassedRegion(), 0);
    Save->UpdatePassedLevel(21001002, 1, 0, 0);
    EXPECT_EQ(Save->GetMaxPassedRegion(), 1);
    EXPECT_FALSE(Save->CheckRestaurantUnlock(35002));
    EXPECT_TRUE(Save->CheckRestaurantUnlock(35901)) << "events open theirs by themselves";
    Save->UpdatePassedLevel(21002001, 1, 0, 0);
    EXPECT_EQ(*progress, 3);
    // The two stars on the first level have already brought both keys, but the city stays locked
    // until the last level of the city before it is passed.
    EXPECT_EQ(Profile<CityProfile>()->GetCityEntityById(34002)->State, CityState::Lock);
    Save->UpdatePassedLevel(21002002, 1, 0, 0);
    EXPECT_TRUE(Save->IsPassedAllLevelOnCurrentCity());
    EXPECT_EQ(Profile<CityProfile>()->GetCityEntityById(34002)->State, CityState::WaitUnlock)
        << "its two keys are there";
    // With true the search goes on into the next city, while with false it stays in the current
    // one and ends at its last level.
    EXPECT_EQ(Save->GetNextLevelId(true), 21003001);
    EXPECT_EQ(Save->GetNextLevelId(false), 21002002) << "the next level lies in another city";
    Save->SetLastLevelId(21001001);
    EXPECT_EQ(Save->GetNextLevelId(false), 21001002) << "the last one of the restaurant played last";
}

TEST_F(Progress, KeepsTheBestOfEachLevel) {
    Save->UpdatePassedLevel(21001001, 2, 250, 5);
    auto progress = Count(MessageKey::RestaurantProfile_UpdatePassedLevel);
    // Stars, goal value and combo are each kept at their own best: 2 stars and a combo of 5 remain
    // from the first try, and 300 comes from this one.
    Save->UpdatePassedLevel(21001001, 1, 300, 3);
    EXPECT_EQ(*progress, 0) << "fewer stars are no progress";
    EXPECT_EQ(Save->GetLevelScore(21001001), 2);
    EXPECT_EQ(Save->GetLevelGoal(21001001), 300);
    EXPECT_EQ(Save->GetLevelCombo(21001001), 5);
    Save->UpdatePassedLevel(21001001, 1, 120, 0);
    EXPECT_EQ(Save->GetLevelGoal(21001001), 300) << "a worse result is no record";
    EXPECT_EQ(Save->GetLevelScore(21001002), 0);
    Restart();
    EXPECT_EQ(Save->GetLevelGoal(21001001), 300);
    EXPECT_EQ(Save->PassLevelId(), 21001001);
}

TEST_F(Progress, ForgetsAResultThatCountedSomethingElseButNotTheNextOne) {
    Save->UpdatePassedLevel(21001001, 2, 250, 5);
    // The level now counts likes instead of gold, so the stored 250 means nothing any more. Two
    // stars are kept, and the second threshold, 10, stands in for the result.
    Rows<LevelConfig>("21001001 Region=1 RegionLvl=1 CityId=34001 Goal=Like\n    Goal Value=5,10,15");
    EXPECT_EQ(Save->GetLevelGoal(21001001), 10) << "what its two stars took at least";
    Save->UpdatePassedLevel(21001001, 2, 12, 0);
    EXPECT_EQ(Save->GetLevelGoal(21001001), 12);
    // Asking twice matters: the first read must not leave the new result marked as old, or the
    // second would fall back to 10.
    EXPECT_EQ(Save->GetLevelGoal(21001001), 12);
}

TEST_F(Progress, CountsStarsAndKeys) {
    // The keys belong to the second star, so one star brings none and this level is named as a
    // place to get them.
    Save->UpdatePassedLevel(21001001, 1, 0, 0);
    EXPECT_EQ(Save->QueryKeyCountByRegionId(1), 0);
    EXPECT_EQ(Save->GetCanGetKeyLevelId(2), (std::pair{35001, 21001001}));
    Save->UpdatePassedLevel(21001001, 3, 0, 0);
    EXPECT_EQ(Save->QueryKeyCountByCityId(34001), 2);
    EXPECT_EQ(Save->GetLackKeyRegionId(2, true), -1);
    EXPECT_EQ(Save->GetShowComplateRestaurantId(), -1);
    // Three stars on both levels make 6, the highest stage of the restaurant, so it can now be
    // shown as complete.
    Save->UpdatePassedLevel(21001002, 3, 0, 0);
    EXPECT_EQ(Save->GetSumStarByCityId(34001), 6);
    EXPECT_EQ(Save->GetPreSumStarByRegionId(2), 6);
    EXPECT_EQ(Save->GetLackStarRegionId(2), -1);
    EXPECT_EQ(Save->GetShowComplateRestaurantId(), 35001) << "all stars are there";
    Save->SetCelebrated(35001);
    EXPECT_EQ(Save->GetShowComplateRestaurantId(), -1) << "and told once";
}

TEST_F(Progress, ReturnsFromTheHolidayMapToTheCityBeforeIt) {
    // City 34908 isn't kept as the current city. The one remembered here takes its place, so it
    // has to be set first. Another event city, 34909, is kept as it is.
    Profile<ChristmasMapProfile>()->FromCityId = 34002;
    Save->SetCurCityId(34908);
    EXPECT_EQ(Save->CurCityId(), 34002);
    Save->SetCurCityId(34909);
    EXPECT_EQ(Save->CurCityId(), 34909);
}

TEST_F(Progress, OffersExtraLevelsThatSuitThePlayer) {
    Rows<ExtraLevelConfig>(R"(
1
    LevelEntry Id=21901001 Region=1 DiffControl=1
2
    LevelEntry Id=21901002 Region=1 DiffControl=3
3
    LevelEntry Id=21901003 Region=1 DiffControl=6
4
    LevelEntry Id=21902001 Region=2 DiffControl=6
)");
    auto restaurant = Save->GetRestaurantEntryByRegionId(1);
    // No level has the id 0, so the first draw is free. After that only 21901001 and 21901002 suit
    // the player, and as none may come twice running, they alternate.
    int before = 0;
    for (int i = 0; i < 30; ++i) {
        Save->ReRandomExtraLevel(1);
        EXPECT_NE(restaurant->ExtraLevelId, before);
        EXPECT_NE(restaurant->ExtraLevelId, 21901003) << "too hard";
        before = restaurant->ExtraLevelId;
    }
    // This level is as hard as the one left out above, but a restaurant with a single extra level
    // offers it all the same.
    EXPECT_EQ(Save->GetExtraLevelOnRegion(2), 21902001);
    Save->ReRandomExtraLevel(2);
    EXPECT_EQ(Save->GetExtraLevelOnRegion(2), 21902001) << "the only one there is";
    EXPECT_EQ(Save->GetExtraLevelOnRegion(3), -1);

    Save->OnExtraLevelWin(1);
    Save->OnExtraLevelFail(1);
    Save->OnExtraLevelWin(1);
    EXPECT_EQ(restaurant->CurDiffLimit, 4);
    // The limit is already at its lowest, so three failures leave it at 1, but they still set the
    // count of failures back to 0.
    restaurant->CurDiffLimit = 1;
    for (int i = 0; i < 3; ++i) Save->OnExtraLevelFail(1);
    EXPECT_EQ(restaurant->CurDiffLimit, 1);
    EXPECT_EQ(restaurant->FailTimes, 0);
}

TEST_F(Progress, IsRepairedWhenTheTablesHaveChanged) {
    auto first = Save->GetRestaurantEntryByRegionId(1);
    // Each value here contradicts the tables: nine passed levels where there are two, a device
    // without a row, an ingredient above its MaxLevel of 3, and a level that doesn't exist.
    first->PassedLv = 9;
    first->GetOrCreateDeviceEntity(22000199);
    first->GetOrCreateIngredientEntity(23000101);
    first->GetOrCreateIngredientEntity(23000106)->Level = 8;
    Save->LevelId = 21001007;
    Restart();
    // The pointer from before the restart still shows the old, unrepaired entry, so it has to be
    // fetched again.
    first = Save->GetRestaurantEntryByRegionId(1);
    EXPECT_EQ(first->PassedLv, 2);
    EXPECT_EQ(first->GetSumScore(), 6) << "three stars for each level that was passed";
    EXPECT_EQ(first->QueryDeviceEntity(22000199), nullptr);
    EXPECT_NE(first->QueryIngredientEntity(23000101), nullptr);
    EXPECT_EQ(first->QueryIngredientEntity(23000106)->Level, 3);
    // The unknown level is replaced by the last one passed, the second of the first restaurant.
    EXPECT_EQ(Save->LevelId, 21001002);
}

TEST_F(Progress, RepairsADownloadedCopyWithoutTouchingThePlayersOwn) {
    RestaurantProfile cloud;
    cloud.LevelId = 21002002;
    cloud.Restaurants.push_back(std::make_shared<RestaurantEntry>(1));
    // Two levels are passed but no stars are stored, so the repair has something to add: three for
    // each, 6 in all.
    cloud.Restaurants[0]->PassedLv = 2;
    Save->UpdatePassedLevel(21001001, 1, 0, 0);
    std::string own = *DataSaver::CacheOf("Save").Find("RestaurantProfile");
    auto& store = PersistentObjectLocator::Get<GameSave>();
    store.SaveToCache();
    // The server's save starts as a full copy of the local one, and then only its restaurant part
    // is exchanged. The reverse order would overwrite the prepared profile.
    DataSaver::SaveRawWithCache(GameSave::LoadRawBytesFromCache(), "ServerSave");
    DataSaver::SaveToCache("RestaurantProfile", cloud, "ServerSave");
    ASSERT_TRUE(store.TryLoadServerData(DataSaver::LoadRawBytesFromCache("ServerSave")));
    EXPECT_EQ(store.GetServer<RestaurantProfile>()->Restaurants[0]->GetSumScore(), 6);
    // The stored text is compared whole, so any change to the player's own profile would show, not
    // only one to its stars.
    EXPECT_EQ(*DataSaver::CacheOf("Save").Find("RestaurantProfile"), own);
}

TEST_F(Progress, RaisesAnEntityAtOnceOrByADelivery) {
    EXPECT_TRUE(Save->UpdateRestaurantEntity(22000101)) << "no record yet, no time to wait";
    auto pan = Save->GetUpgradableEntryById(22000101);
    EXPECT_EQ(pan->Level, 2);
    // From level 2 the upgrade takes 300 seconds, so the call starts a delivery and returns false.
    // The level rises only when the delivery is received.
    EXPECT_FALSE(Save->UpdateRestaurantEntity(22000101));
    EXPECT_FALSE(Save->UpdateRestaurantEntity(22000101)) << "it is on its way already";
    EXPECT_TRUE(Save->CheckNeedEnableTimer());
    Pass(299);
    EXPECT_FALSE(pan->CheckCanReceive());
    // One second is still missing, so receiving does nothing. After three more seconds the same
    // call raises the level and asks for the animation.
    pan->Receiving(true);
    EXPECT_FALSE(pan->IsNeedPlayUpgradeAnim);
    Pass(3);
    EXPECT_EQ(Save->TryGetReceivingItemsByCurCityId(), std::vector{pan});
    pan->Receiving(true);
    EXPECT_EQ(pan->Level, 3);
    EXPECT_TRUE(pan->IsNeedPlayUpgradeAnim);

    EXPECT_FALSE(Save->UpdateRestaurantEntity(22000103)) << "a first upgrade that is delivered";
    EXPECT_EQ(Save->GetEntityLevel(22000103), 1);
    // A delivery under way is part of the save and goes on after a restart.
    Restart();
    EXPECT_TRUE(Save->GetUpgradableEntryById(22000103)->IsUpgrading);
}

TEST_F(Progress, SpeedsDeliveriesUp) {
    auto pan = Save->GetUpgradableEntryById(22000101);
    pan->TryUpdateEntity(1000);
    // The 900 asked for isn't taken off in full: about 500 of the 1000 seconds remain, and a
    // second call is needed to end the wait and return true.
    EXPECT_FALSE(pan->SpeedUpReduceTime(900));
    EXPECT_NEAR(pan->GetUpdateLeftTime(), 500, 2);
    EXPECT_TRUE(pan->SpeedUpReduceTime(900));
    EXPECT_TRUE(pan->CheckCanReceive()) << "at once";
    // Counting unreadable text as past keeps a delivery from being stuck for good.
    pan->LeftTime = "soon";
    EXPECT_TRUE(pan->CheckCanReceive()) << "a time that can't be read is past";
}

TEST_F(Progress, RaisesWhatBelongsTogether) {
    // The groups form a chain: 22000101 raises 22000102, which in turn raises 22000103. Ingredient
    // 23000201 is set to its MaxLevel of 3 beforehand, so it has to stay there.
    Rows<UpgradeEntityIdAssociationConfig>("AssociationGroups\n    22000101 22000102,23000201\n    22000102 22000103");
    Save->GetUpgradableEntryById(23000201)->Level = 3;
    auto upgrades = Count(MessageKey::DailyTaskWindow_CheckTask);
    EXPECT_TRUE(Save->GetUpgradableEntryById(22000101)->TryUpdateEntity(0));
    EXPECT_EQ(Save->GetEntityLevel(22000102), 2);
    EXPECT_EQ(Save->GetEntityLevel(22000103), 2);
    EXPECT_EQ(Save->GetEntityLevel(23000201), 3) << "it is at its highest level";
    // Three devices went up, but those raised along with the first send no messages of their own.
    EXPECT_EQ(*upgrades, 2) << "one upgrade, for two kinds of tasks";
}

TEST_F(Progress, DeliversAtOnceAsLongAsTheBoosterLasts) {
    Rows<ConsumablesConfig>("12180361 Effect=InstantDelivery DurationTime=30\n12010011 Effect=RecoverCustomer");
    auto pan = Save->GetUpgradableEntryById(22000101);
    pan->TryUpdateEntity(1000);
    // This booster has another effect, so using it here must not start the time of instant
    // delivery.
    Save->UseInstantDeliveryProp(12010011, 1);
    EXPECT_FALSE(Save->CheckIsInstantDelivery());
    int64_t now = TimeKit::GetServerUnixTime();
    Save->UseInstantDeliveryProp(12180361, 2);
    // DurationTime is in minutes: 2 * 30 * 60 = 3600 seconds. One more, used while they last, is
    // added to the end and not to the present time, which makes 5400.
    EXPECT_EQ(Save->InstantDeliveryEndTime, now + 3600);
    EXPECT_TRUE(pan->CheckCanReceive());
    Save->UseInstantDeliveryProp(12180361, 1);
    EXPECT_EQ(Save->InstantDeliveryEndTime, now + 5400);
}

TEST_F(Progress, AnnouncesNewThingsOnceAndOnlyInTheirLevel) {
    EXPECT_FALSE(Save->IsNewLockedItem(22000101, 21001001, true)) << "it was there from the start";
    // With true a thing is new only in the level that unlocks it, here 21001002. With false it
    // stays new in later levels until it has been told.
    EXPECT_TRUE(Save->IsNewLockedItem(22000102, 21001002, true));
    EXPECT_FALSE(Save->IsNewLockedItem(22000102, 21002001, true));
    EXPECT_TRUE(Save->IsNewLockedItem(22000102, 21002001, false));
    // What has been told is remembered separately for true and false, so this mark leaves the
    // other one open.
    Save->AddUnLockedItem(22000102, true);
    EXPECT_FALSE(Save->IsNewLockedItem(22000102, 21001002, true));
    EXPECT_TRUE(Save->IsNewLockedItem(22000102, 21002001, false)) << "the upgrade window has not told it yet";
}

TEST_F(Progress, RecommendsTheLowestEntityFirst) {
    auto restaurant = Save->GetRestaurantEntryByRegionId(1);
    // All devices are at level 1, and the two others unlock only at 21001002, so the first is
    // left.
    EXPECT_EQ(restaurant->GetRecDevice(21001001), 22000101);
    restaurant->GetOrCreateDeviceEntity(22000101)->Level = 2;
    EXPECT_EQ(restaurant->GetRecDevice(21001001), 22000101) << "the others aren't unlocked yet";
    EXPECT_EQ(restaurant->GetRecDevice(21001002), 22000102);
    // A device on its way to a higher level is passed over, and the next one at level 1 takes its
    // place.
    restaurant->GetOrCreateDeviceEntity(22000102)->IsUpgrading = true;
    EXPECT_EQ(restaurant->GetRecDevice(21001002), 22000103);
    // Level 0 lies before the first level of every ingredient, so there is none to recommend.
    EXPECT_EQ(restaurant->GetRecItem(SlotType::Ingredient, 0), -1);

    // At this level 22000101 is the only device unlocked, so the lower levels of the two others
    // don't count in the comparison.
    Save->LevelId = 21001001;
    EXPECT_EQ(Save->GetLowestLevelTypeInRestaurant(1), SlotType::Ingredient) << "ingredients are at 1, the pan at 2";
    // Now both kinds are at level 1, and a tie goes to the devices.
    restaurant->GetOrCreateDeviceEntity(22000101)->Level = 1;
    EXPECT_EQ(Save->GetLowestLevelTypeInRestaurant(1), SlotType::Device);
}

}  // namespace
}  // namespace Game
