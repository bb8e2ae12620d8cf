/*
 * Answers how a kind of level behaves, from one table that is built at the first question and then
 * only read. RulesOf gives a row of flags, numbers, texts and function pointers; callers test the
 * flags and call the functions for a level's row, its restaurant, its title or whether its event
 * is over. Those functions ask the configs and profiles at each call, so their answers follow the
 * running event though the table stays fixed. The helpers before the table supply functions for
 * its rows and the fields that both challenges share.
 */
#include "Game/Restaurant/Model/LevelRules.h"

#include <algorithm>
#include <map>

#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/Activity/VorazFishing/VorazFishingProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"

namespace Game {

namespace {

using Row = std::shared_ptr<LevelEntry>;

// Each table makes a plain function of its own, so that its address fits FindLevel. Callers get a
// deep copy and may change it without touching the config.
template <class Table>
Row CopyFrom(int id) {
    return Config<Table>().GetDeepCopy(id);
}

// The unused number gives this the signature of IsOver, so rows can name it directly; its default
// lets HasMapClosed call it without one.
template <class Event>
bool HasEnded(int = 0) {
    // An empty EndTime counts as not ended, and the remaining time isn't even asked for then. With
    // an end set, exactly 0 left is already over.
    return !Profile<Event>()->EndTime.empty() && Profile<Event>()->GetEndRemainTime() <= 0;
}

// The feasts and the road of lanterns share a table.
bool HasMapClosed(int levelId) {
    const std::vector<ActivityLevelEntry>& levels = Config<ActivityLevelConfig>().AllEntries();
    // The id is searched through the whole table, since the caller has only the level and not its
    // city. A level without a row counts as still open.
    auto level = std::ranges::find(levels, levelId, [](const ActivityLevelEntry& row) { return row.LevelEntry.Id; });
    if (level == levels.end()) return false;
    // The row's city tells the two maps apart: 34908 asks the Christmas profile, every other city
    // the one of the mini maps.
    return level->LevelEntry.CityId == static_cast<int>(ActivityLevelType::Christmas) ? HasEnded<ChristmasMapProfile>()
                                                                                      : HasEnded<MiniMapProfile>();
}

// The caller picks the count that goes into the title. The champion rank passes the levels won
// plus one, so after 4 wins the window shows 5.
std::string Numbered(int level) {
    return StringUtils::GetLocalizedString("LEVEL_TITLE", level);
}

// Chosen anew for each run.
int RestaurantOfChallenge(const LevelInfo& level) {
    const auto& events = Config<AmusementParkConfig>();
    int restaurant = events.GetRestaurantId(events.GetEventIdByLevelType(level.LevelType), {});
    // The choice is written to the profile as well as returned, so calling this changes state.
    // Don't use it just to look up the restaurant of a run that is already going on.
    Profile<AmusementParkProfile>()->SetChallengeRestaurantIdByLevelType(level.LevelType, restaurant);
    return restaurant;
}

// Common to both challenges.
LevelRules Challenge(LevelRules rules) {
    // The rules come in by value with only what sets one challenge apart; whatever a row says
    // about the fields set here is overwritten. FindLevel stays null, because no table holds these
    // levels.
    rules.FindRestaurant = RestaurantOfChallenge;
    rules.Kitchen = KitchenLevels::Best;
    rules.HasAllDishes = rules.OnlySpecialGuestsCome = rules.HasWaves = rules.DisplayAppliesSkills = true;
    return rules;
}

}  // namespace

const LevelRules& RulesOf(LevelType kind) {
    // Built once and kept until the program ends, so the references handed out stay valid.
    // Designated initializers must follow the order of the fields in LevelRules, and a field left
    // out keeps its default from there. Functions without a capture turn into plain pointers; one
    // that captured something wouldn't compile here.
    static const std::map<LevelType, LevelRules> kinds{
        {LevelType::Normal,
         {.FindLevel = CopyFrom<LevelConfig>,
          .Title = [](const LevelInfo& level) { return Numbered(level.Lvl()); },
          .CostsHeart = true,
          .FollowsTown = true,
          .OffersUpgrades = true,
          .CanBeReplayed = true,
          .CanBeTriedAgain = true,
          .StartPage = "Normal",
          .GuestsTalk = true,
          .ShowsMusicAtGuests = true,
          .CombosPay = true,
          .ShowsGoal = true,
          .HasStars = true,
          .PaysCityCoins = true,
          .HelpsPlayer = true,
          .CountsForLevelTasks = true,
          .CountsForEvents = true,
          .FillsPiggyBank = true,
          .WinTitle = "GameWinScoreTitle"}},
        {LevelType::Extra,
         {.FindLevel = CopyFrom<ExtraLevelConfig>,
          .Title = [](const LevelInfo&) { return StringUtils::GetLocalizedString("LEVEL_EXTRA"); },
          .CostsHeart = true,
          .OffersUpgrades = true,
          .CanBeReplayed = true,
          .CanBeTriedAgain = true,
          .GuestsTalk = true,
          .ShowsMusicAtGuests = true,
          .CombosPay = true,
          .ShowsGoal = true,
          .IsDrawnForPlayer = true,
          .PaysCityCoins = true,
          .HelpsPlayer = true,
          .CountsForLevelTasks = true,
          .CountsForEvents = true,
          .FillsPiggyBank = true}},
        {LevelType::Activity,
         {.FindLevel = CopyFrom<ActivityLevelConfig>,
          .Title = [](const LevelInfo& level) { return Numbered(level.RegionLvl()); },
          .IsOver = HasMapClosed,
          .CostsHeart = true,
          .CanBeTriedAgain = true,
          .Kitchen = KitchenLevels::Recommended,
          .GuestsTalk = true,
          .CombosPay = true,
          .ShowsGoal = true,
          .CountsForLevelTasks = true,
          .CountsForEvents = true,
          .FillsPiggyBank = true,
          .LiesOnEventMap = true}},
        {LevelType::DeliveryChallenge, Challenge({.OnlyCouriersCome = true,
                                                  .FirstGuestGuide = "FirstShowDeliveryMan",
                                                  .DeedWhenPassed = Deed::PassedDelivery})},
        {LevelType::HungerChallenge,
         Challenge(
             {.GuestsStartMood = 0.5f, .FirstGuestGuide = "FirstShowHungryMan", .DeedWhenPassed = Deed::PassedHunger})},
        {LevelType::VorazFishing,
         {.FindLevel = CopyFrom<ActivityLevelConfig>,
          .FindRestaurant =
              [](const LevelInfo& level) {
                  // The restaurant comes from the activity table by the level's id, in place of
                  // the number in the level's row.
                  return Config<ActivityLevelConfig>().GetRestaurantIdByLevelId(level.LevelId());
              },
          .Title =
              [](const LevelInfo&) { return Numbered(Profile<VorazFishingProfile>()->GetCurrentActivityProcess()); },
          .IsOver = HasEnded<VorazFishingProfile>,
          .CostsHeart = true,
          .GuestsTalk = true,
          .ShowsMusicAtGuests = true,
          .CombosPay = true,
          .ShowsGoal = true,
          .CountsForLevelTasks = true,
          .CountsForEvents = true,
          .EventRewards = [] { return Profile<VorazFishingProfile>()->GetPassLevelRewards(); }}},
        {LevelType::ChampionRank,
         {.FindLevel = [](int) -> Row { return Profile<ChampionRankProfile>()->GetLevelEntry(); },
          .Title = [](const LevelInfo&) { return Numbered(Profile<ChampionRankProfile>()->PassedLevelCount() + 1); },
          .IsOver = HasEnded<ChampionRankProfile>,
          .CostsHeart = true,
          .OffersUpgrades = true,
          .CanBeReplayed = true,
          .CanBeTriedAgain = true,
          .StartPage = "ChampionRank",
          .GuestsTalk = true,
          .CombosPay = true,
          .ShowsGoal = true,
          .CountsForLevelTasks = true,
          .CountsForEvents = true,
          .FillsPiggyBank = true,
          .WinTitle = "ChampionRankSettle"}},
        {LevelType::RestaurantPK,
         {.FindLevel = [](int) -> Row { return RestaurantPKManager::Instance().GetLevelEntryDeepCopy(); },
          .OffersUpgrades = true,
          .CanBeTriedAgain = true,
          .Music = "RestaurantPK_",
          .GuestsTalk = true,
          .CombosPay = true,
          .ComboLayer = 120,  // over the duel's own display
          .ShowsGoal = true,
          .CountsForLevelTasks = true}},
    };
    // A kind without a row gets the defaults, for instance the bounds AmusementParkBegin and
    // AmusementParkEnd. All function pointers in it are null, so test them before a call.
    static const LevelRules none;
    auto found = kinds.find(kind);
    return found == kinds.end() ? none : found->second;
}

}  // namespace Game
