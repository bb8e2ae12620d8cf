/*
 * Answers questions about restaurants by scanning the rows of one table, either by region or by
 * row id. Most methods fetch a row through FindRegion or QueryById and pass it through OrNone,
 * which turns a missing row into an empty one, so that fields can be read without a null test.
 * What a missing region gives differs by method: the first restaurant's value, a logged -1, or
 * nothing. Check holds the table to the rules that the getters and the star count of a restaurant
 * rely on.
 */
#include "Game/Restaurant/Model/RestaurantConfig.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Game/Audio/Bgm.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/CustomerConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

REGISTER_CLASS(RestaurantConfig);

namespace {

constexpr int FirstRowId = 35000;  // plus the region

// Returns -1 itself, so that a caller can log and answer in one expression.
int LogMissing(const char* sentence, int regionId) {
    Logger::Error(Format(sentence, regionId));
    return -1;
}

// A missing row and a row without a key both give an empty text, and the translation isn't asked
// for an empty key.
std::string TextOf(const RestaurantDataEntry* restaurant) {
    return restaurant && !restaurant->TextId.empty() ? StringUtils::GetLocalizedString(restaurant->TextId) : "";
}

// What callers get of a row that is missing; all lists in it are empty.
const RestaurantDataEntry& OrNone(const RestaurantDataEntry* restaurant) {
    // Static, because callers return references to the lists in it; a local row would leave them
    // dangling.
    static const RestaurantDataEntry none;
    return restaurant ? *restaurant : none;
}

}  // namespace

// The pointer leads into Entries, so it holds only as long as the table isn't changed. Null tells
// callers that the region has no row.
const RestaurantDataEntry* RestaurantConfig::FindRegion(int regionId) const {
    for (const RestaurantDataEntry& restaurant : Entries)
        if (restaurant.Region == regionId) return &restaurant;
    return nullptr;
}

// Falls back to region 1, which hides a wrong number: region 999 without a row gives the first
// restaurant's city, keys and rates.
const RestaurantDataEntry* RestaurantConfig::GetEntriesByRegionId(int regionId) const {
    const RestaurantDataEntry* restaurant = FindRegion(regionId);
    return restaurant ? restaurant : FindRegion(1);
}

int RestaurantConfig::GetUnLockKeyByRegionId(int regionId) const {
    return OrNone(GetEntriesByRegionId(regionId)).UnLockKey;
}

int RestaurantConfig::GetUnLockStarByRegionId(int regionId) const {
    return OrNone(GetEntriesByRegionId(regionId)).UnLockStar;
}

int RestaurantConfig::GetCityIdByRegionId(int regionId) const {
    return OrNone(GetEntriesByRegionId(regionId)).CityId;
}

std::vector<int> RestaurantConfig::GetGoldRangeByRegionId(int regionId) const {
    return OrNone(GetEntriesByRegionId(regionId)).GoldRange;
}

int RestaurantConfig::GetTimeExchangeRateByRegionId(int regionId) const {
    return OrNone(GetEntriesByRegionId(regionId)).TimeExchangeRate;
}

// Requirements are totals and not steps, so the highest counts and not their sum: stages at 10, 25
// and 60 stars give 60. Without stages it is 0.
int RestaurantConfig::GetMaxScoreByRegionId(int regionId) const {
    int most = 0;
    for (const StageReward& stage : OrNone(GetEntriesByRegionId(regionId)).StageRewards)
        most = std::max(most, stage.Requirement);
    return most;
}

int RestaurantConfig::GetIdByRegionId(int regionId) const {
    const RestaurantDataEntry* restaurant = FindRegion(regionId);
    return restaurant ? restaurant->Id
                      : LogMissing("[RestaurantData] GetIdByRestaurantId:{0} is not exist!!!", regionId);
}

float RestaurantConfig::GetComboTimeByRegionId(int regionId) const {
    if (const RestaurantDataEntry* restaurant = FindRegion(regionId)) return restaurant->ComboTime;
    // The -1 arrives as -1.0f, a mark for a missing row and not a duration.
    return static_cast<float>(LogMissing("[RestaurantData] GetComboTimeByRestaurantId:{0} is not exist!!!", regionId));
}

int RestaurantConfig::GetComboGoldByRegionId(int regionId, int combo) const {
    const std::vector<int>& coins = OrNone(FindRegion(regionId)).Combo;
    // A missing row and a row with no coins both end here. The test must come before the clamp,
    // whose upper bound would be -1 for an empty list.
    if (coins.empty()) {
        Log::Error(Format("[RestaurantConfig] not exist the entry that restaurant id is {0}", regionId));
        return -1;
    }
    // Index 0 belongs to a combo of 3. With coins 5, 8, 12 a combo of 4 pays 8, and one of 9 is
    // held at index 2 and pays 12. A combo below 3 gets the first entry too.
    return coins[static_cast<size_t>(std::clamp(combo - 3, 0, static_cast<int>(coins.size()) - 1))];
}

const std::vector<int>& RestaurantConfig::QueryCustomerByRegionId(int regionId) const {
    return OrNone(FindRegion(regionId)).Customer;
}

const std::vector<StageReward>& RestaurantConfig::GetStageRewardsByRegionId(int regionId) const {
    return OrNone(FindRegion(regionId)).StageRewards;
}

std::string RestaurantConfig::GetTextIdByRegionId(int regionId) const {
    return OrNone(FindRegion(regionId)).TextId;
}

std::string RestaurantConfig::GetNameByRegionId(int regionId) const {
    return TextOf(FindRegion(regionId));
}

const std::vector<std::string>& RestaurantConfig::QueryRegionMusicList(int regionId, LevelType levelType) const {
    const RestaurantDataEntry& restaurant = OrNone(FindRegion(regionId));
    // Kinds with waves have a list of their own; if it is empty, the normal one doesn't step in.
    return RulesOf(levelType).HasWaves ? restaurant.AmusementParkMusic : restaurant.RandomMusic;
}

std::string RestaurantConfig::GetMusicByRegionId(int regionId, LevelType levelType,
                                                 std::string_view lastRestaurantMusic) const {
    // A copy, because the last track is taken out of it below and the table must stay whole.
    std::vector<std::string> tracks = QueryRegionMusicList(regionId, levelType);
    // With nothing to choose from, the music that played last goes on.
    if (tracks.empty()) return std::string(lastRestaurantMusic);
    auto last = std::find(tracks.begin(), tracks.end(), lastRestaurantMusic);
    // The last track leaves the draw only if another remains. Of two tracks the other one is
    // certain; a single track repeats.
    if (tracks.size() > 1 && last != tracks.end()) tracks.erase(last);
    return Random::Shared().Pick(tracks);
}

int RestaurantConfig::GetMaxKeyByRegionId(int regionId) const {
    int keys = 0;
    // Adds up the rewards of every star, whatever the player has won. RestaurantEntry keeps the
    // sum, since this walks through all levels of the region.
    for (const LevelEntry* level : Config<LevelConfig>().GetLevelsByRegion(regionId))
        for (const LevelReward& reward : level->Rewards) keys += reward.AmountOf(CurrencyConfig::RestaurantKey);
    return keys;
}

int RestaurantConfig::GetRegionId(int id) const {
    // Here a missing id gives 0, without the step back to the first restaurant that the lookups by
    // region take.
    return OrNone(QueryById(id)).Region;
}

int RestaurantConfig::GetCityId(int id) const {
    return OrNone(QueryById(id)).CityId;
}

std::string RestaurantConfig::GetNameByRestaurantId(int restaurantId) const {
    return TextOf(QueryById(restaurantId));
}

std::vector<const RestaurantDataEntry*> RestaurantConfig::GetRestaurantsByCityId(int cityId) const {
    std::vector<const RestaurantDataEntry*> restaurants;
    for (const RestaurantDataEntry& restaurant : Entries)
        if (restaurant.CityId == cityId) restaurants.push_back(&restaurant);
    return restaurants;
}

std::vector<const RestaurantDataEntry*> RestaurantConfig::GetAllRestaurantsByCityId(int cityId,
                                                                                    bool includeCurryCity) const {
    // City ids are compared as numbers. For city 34003 without itself the last is 34002; for 34001
    // it would be 34000 and is raised to 34001, so the first city stays in.
    int last = std::max(Cities::First, includeCurryCity ? cityId : cityId - 1);
    std::vector<const RestaurantDataEntry*> restaurants;
    for (const RestaurantDataEntry& restaurant : Entries)
        if (restaurant.CityId <= last) restaurants.push_back(&restaurant);
    return restaurants;
}

int RestaurantConfig::GetMaxRegionOnCity(int cityId) const {
    int highest = -1;
    // Restaurants with an id above the unlocked limit are passed over, so a city that has only
    // such rows gives -1 as well.
    for (const RestaurantDataEntry& restaurant : Entries)
        if (restaurant.CityId == cityId && restaurant.Id <= SharedConsts::UnlockedRestaurant)
            highest = std::max(highest, restaurant.Region);
    return highest;
}

void RestaurantConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("35");
    for (const RestaurantDataEntry& restaurant : Entries) {
        check.At(restaurant);
        // Region 12 must have the id 35012. Code elsewhere computes ids from regions in the same
        // way, as Restaurants::Numbered does.
        check.That(restaurant.Id == FirstRowId + restaurant.Region, "must be 35000 and its Region");
        check.That(!restaurant.TextId.empty(), "needs the key of its name in TextId");
        check.Needs<CustomerConfig>("Customer", restaurant.Customer);
        check.Needs<RewardBundleConfig>("UnlockRewards", restaurant.UnlockRewards);
        check.That(restaurant.ComboTime > 0, "needs a ComboTime above 0");
        check.That(!restaurant.Combo.empty(), "needs the coins of combos in Combo");
        // The size is tested first, so that a short list isn't read past its end.
        check.That(restaurant.GoldRange.size() == 2 && restaurant.GoldRange[0] < restaurant.GoldRange[1],
                   "needs a lower and a higher number in GoldRange");
        check.That(restaurant.TimeExchangeRate > 0, "needs a TimeExchangeRate above 0");
        for (const auto& tracks : {restaurant.RandomMusic, restaurant.AmusementParkMusic})
            for (const std::string& track : tracks)
                check.That(EnumValue<Bgm>(track).has_value(), "plays " + track + ", which no music is called");

        // Each level gives up to 3 stars, so 20 levels make 60, and the last stage must ask for
        // just that. IsFullStar compares with this number for equality; a stage above it could
        // never be reached.
        int stars = 3 * static_cast<int>(Config<LevelConfig>().GetLevelsByRegion(restaurant.Region).size());
        const auto& stages = restaurant.StageRewards;
        for (size_t i = 0; i < stages.size(); ++i) {
            check.That(stages[i].Stage == static_cast<int>(i) + 1, "must number its StageRewards 1, 2, 3 …");
            check.That(i == 0 || stages[i].Requirement > stages[i - 1].Requirement, "needs StageRewards that rise");
            for (const Reward& reward : stages[i].RewardsList) check.NeedsItem("StageRewards", reward.Id);
        }
        // Having no stages is fine only for a restaurant without levels.
        check.That(stages.empty() ? stars == 0 : stages.back().Requirement == stars,
                   "must give its last StageReward for all of its " + std::to_string(stars) + " stars");
    }
}

}  // namespace Game
