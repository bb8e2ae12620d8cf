/*
 * Walks over the restaurants, towns, pets, boosters and languages in the game's own tables and
 * checks that each has what the others have. Most tests collect the ids of one kind and hand them
 * to ExpectAll with a list of questions, each a description, a test for one id and the ids
 * excepted from it. Restaurants and Presents gather what several tests need. The language test
 * goes its own way, because it looks at files and settings. Paths are relative, so the tests must
 * start in the folder that holds Content and GameServer.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <functional>
#include <map>
#include <set>

#include "Engine/Data/TextTree.h"
#include "Game/Achievement/AchievementsConfig.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/ExchangeShopConfig.h"
#include "Game/Common/Avatar/AvatarConfig.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/FragmentConfig.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/UI/TroubleTexts.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Shop/ClothingShopConfig.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/ServerEvent/ChampionRank/ChampionGuestConfig.h"
#include "Game/WorldMap/CityConfig.h"
#include "Tests/Game/RunningGame.h"

namespace Game {
namespace {

// Whatever is told of restaurants, towns, pets, boosters or languages is told of all of them. Who adds the next one finds
// here where it still lacks something; what is left out on purpose stands beside its line with the reason.
class EveryTable : public testing::Test, protected RunningGame {
protected:
    // One question asked of each id. What names the thing in a failure, Has answers for one id,
    // and Without lists the ids that are expected to lack it.
    struct Table {
        const char* What;
        std::function<bool(int)> Has;
        std::set<int> Without = {};
    };
    static void ExpectAll(const std::vector<int>& ids, const std::vector<Table>& tables) {
        // Without ids the loops below would pass without checking anything.
        ASSERT_FALSE(ids.empty());
        // Exactly one of the two must hold: the id has the thing, or it is listed in Without. An
        // id that is listed but has the thing after all gives true against true and fails, so
        // exceptions that are no longer needed come to light.
        for (const Table& table : tables)
            for (int id : ids) EXPECT_NE(table.Has(id), table.Without.contains(id)) << table.What << ": " << id;
    }

    // Goes by town, so a restaurant whose town isn't in CityConfig is left out. The pointers lead
    // into the configuration and last only as long as its tables.
    static std::vector<const RestaurantDataEntry*> Restaurants() {
        std::vector<const RestaurantDataEntry*> all;
        for (const CityEntry& town : Config<CityConfig>().AllEntries())
            for (const auto* restaurant : Config<RestaurantConfig>().GetRestaurantsByCityId(town.Id))
                all.push_back(restaurant);
        return all;
    }

    // What cooks get by playing alone, with what boxes hold.
    static std::set<int> Presents() {
        std::set<int> all;
        // Adds the id and, if it is a bundle, the ids inside it. It goes one level deep: a bundle
        // within a bundle is added but not opened.
        auto add = [&all](int id) {
            all.insert(id);
            if (const RewardBundleEntry* bundle = Config<RewardBundleConfig>().QueryById(id))
                for (const Reward& reward : bundle->BundledRewards) all.insert(reward.Id);
        };
        // Four sources count: a restaurant's unlock rewards, the rewards of its stages,
        // achievements and daily tasks. Things that can only be bought are not in the set unless
        // one of these gives them too.
        for (const auto* restaurant : Restaurants()) {
            for (int id : restaurant->UnlockRewards) add(id);
            for (const StageReward& stage : restaurant->StageRewards)
                for (const Reward& reward : stage.RewardsList) add(reward.Id);
        }
        for (const AchievementsEntry& row : Config<AchievementsConfig>().AllEntries()) add(row.AchievementRewards.ItemId);
        for (const DailyTaskEntry& row : Config<DailyTaskConfig>().AllEntries()) add(row.RewardId);
        return all;
    }
};

TEST_F(EveryTable, SpeaksOfAllRestaurants) {
    Engine::TextTree duels = Engine::TextTree::Load("GameServer/Duels.txt");
    std::set<int> inDuels;
    // One line may name several regions, and each of them counts as having a duel.
    for (const Engine::TextLine& line : duels.Lines())
        for (const int region : line["Region"].AsInts()) inDuels.insert(region);
    // Counts each time a portrait is given, over all restaurants, so a portrait that one
    // restaurant gives twice stands at 2 and is no longer the only one.
    std::map<int, int> givers;  // of portraits
    for (const auto* restaurant : Restaurants())
        for (const StageReward& stage : restaurant->StageRewards)
            for (const Reward& reward : stage.RewardsList)
                if (Config<AvatarConfig>().QueryById(reward.Id)) ++givers[reward.Id];

    std::vector<int> regions;
    for (const auto* restaurant : Restaurants()) regions.push_back(restaurant->Region);
    ExpectAll(
        regions,
        {{"levels for champions, one of them the last of a round",
          [](int region) {
              const auto levels = Config<LevelConfig>().GetLevelsByRegion(region);
              // Makes a test for levels with at least this FailureRate and with champion guests
              // for their goal. The number is copied into the inner lambda, which outlives the
              // call that made it.
              auto isFor = [](int least) {
                  return [least](const LevelEntry* level) {
                      return level->FailureRate >= least &&
                             !Config<ChampionGuestConfig>().GuestsFor(level->LevelGoal()).empty();
                  };
              };
              // A level of 55 also counts among the four of 35 or more, so three of 35 and one of
              // 55 are enough.
              return std::ranges::count_if(levels, isFor(35)) >= 4 && std::ranges::any_of(levels, isFor(55));
          }},
         {"fishing levels of each difficulty",
          [](int region) {
              std::set<int> difficulties;
              for (const LevelEntry* level : Config<ActivityLevelConfig>().GetLevelsByRegion(region))
                  if (level->LevelType == LevelType::VorazFishing) difficulties.insert(level->DiffControl);
              // Compares the whole set: a missing difficulty fails, and so does one outside 1 to
              // 5. Several levels of the same difficulty count once.
              return difficulties == std::set{1, 2, 3, 4, 5};
          }},
         {"a duel", [&](int region) { return inDuels.contains(region); }},
         {"an achievement for its stars",
          [](int region) {
              // What stands before :: is looked up among types and namespaces only, so the
              // fixture's function Restaurants() doesn't get in the way.
              return !Config<AchievementsConfig>().GetAchievementsByCondition(Restaurants::Numbered(region)).empty();
          }},
         {"wave challenges",
          [](int region) {
              // Each challenge must name the restaurant exactly once, so a double entry fails like
              // a missing one.
              return std::ranges::all_of(Config<AmusementParkConfig>().AllEntries(), [region](const auto& challenge) {
                  return std::ranges::count(challenge.Restaurants, Restaurants::Numbered(region)) == 1;
              });
          }},
         {"a portrait that only this one gives", [&](int region) {
              for (const StageReward& stage : Config<RestaurantConfig>().GetStageRewardsByRegionId(region))
                  for (const Reward& reward : stage.RewardsList)
                      if (givers.contains(reward.Id) && givers[reward.Id] == 1) return true;
              return false;
          }}});
}

TEST_F(EveryTable, SpeaksOfAllTowns) {
    std::vector<int> towns;
    for (const CityEntry& town : Config<CityConfig>().AllEntries()) towns.push_back(town.Id);
    ExpectAll(towns,
              {{"a trader who comes when it opens",
                [](int town) {
                    // Counts the rows whose Group equals the town's id; the last argument picks
                    // the field to compare.
                    return std::ranges::count(Config<ExchangeShopConfig>().AllEntries(), town, &ExchangeEntry::Group) > 0;
                },
                {Cities::First}},  // open from the start
               {"clothes that its shop is known for",
                [](int town) { return Config<ClothingShopConfig>().QueryClothingShopGoodsByCityId(town) != nullptr; }},
               {"a home", [](int town) {
                    return std::ranges::count(Config<DecorationTaskConfig>().AllEntries(), town,
                                              &DecorationTaskEntry::CityId) > 0;
                }}});
}

TEST_F(EveryTable, SpeaksOfAllPets) {
    // Gathered once here and captured by reference; the questions are all asked before this test
    // ends, so the set is still there.
    const std::set<int> presents = Presents();
    std::vector<int> pets;
    for (const PetEntry* pet : Config<PetConfig>().QueryAllPets()) pets.push_back(pet->Id);
    ExpectAll(pets, {{"pieces to be had by playing",
                      [&](int pet) {
                          for (const FragmentEntry& piece : Config<FragmentConfig>().AllEntries()) {
                              // The first fragment that belongs to the pet decides, and later ones
                              // aren't looked at. A pet without any fragment falls through to
                              // false.
                              if (piece.ConsumablesId != pet) continue;
                              const auto* box = Config<ConsumablesConfig>().GetFirstEntryByEffectAndEffectParam(
                                  EffectType::PetFragment, piece.Quality);
                              // The piece may be a present itself or come out of a box for pieces
                              // of its Quality. There may be no such box, so the pointer is
                              // checked before its id is read.
                              return presents.contains(piece.Id) || (box && presents.contains(box->Id));
                          }
                          return false;
                      }},
                     {"something to wear",
                      [](int pet) {
                          // More than 3 means at least four pieces of clothing for this pet.
                          return std::ranges::count(Config<PetClothingConfig>().AllEntries(), pet,
                                                    &PetClothingEntry::PetId) > 3;
                      }},
                     {"a better skill at each level, in any restaurant", [](int pet) {
                          std::set<int> levels;
                          // Only skills without a LevelLimit count, and two effects are left out.
                          // The set holds each level once, so a pet with MaxLevel 5 needs skills
                          // at five different levels; two at the same level don't make up for a
                          // gap.
                          for (const PetSkillEntry& skill : Config<PetSkillConfig>().AllEntries())
                              if (skill.PetId == pet && skill.LevelLimit.empty() &&
                                  skill.Effect != PetSkillType::DecreaseThiefProbability &&
                                  skill.Effect != PetSkillType::RestoreEnergyWhenPlayAtDifficult)
                                  levels.insert(skill.PetLevel);
                          return std::ssize(levels) == Config<PetConfig>().QueryById(pet)->MaxLevel;
                      }}});
}

TEST_F(EveryTable, SpeaksOfAllBoosters) {
    const std::set<int> presents = Presents();
    std::vector<int> boosters;
    // Boosters are told by their Lv of 1, so a new row with that level is asked the questions
    // below without being listed here.
    for (const ConsumablesEntry& item : Config<ConsumablesConfig>().AllEntries())
        if (item.Lv == 1) boosters.push_back(item.Id);
    ExpectAll(boosters, {{"a present", [&](int booster) { return presents.contains(booster); }},
                         {"a price in the shop",
                          [](int booster) {
                              // Looks for a shop row that sells the booster itself. The one
                              // excepted below must not have such a row, or ExpectAll fails.
                              return std::ranges::any_of(Config<ShopConfig>().AllEntries(), [booster](const auto& row) {
                                  return row.Product.Reward.Id == booster;
                              });
                          },
                          {Boosters::SecondChance}}});  // sold where a level is lost
}

TEST_F(EveryTable, SpeaksOfAllLanguages) {
    const Engine::TextTree texts = Engine::TextTree::Load("Content/Assets/Game/Localisation/Common.txt");
    // The line below reads the first entry, which must exist. Its children are the languages, one
    // to a line.
    ASSERT_FALSE(texts.Lines().empty());
    for (const Engine::TextLine& spoken : texts.Lines()[0].Children) {
        const std::string& language = spoken.Word(0);
        const auto number = EnumValue<LanguageType>(language);
        // Ends the whole test, not just this round, because the number is needed for the file
        // names that follow.
        ASSERT_TRUE(number) << language << " can't be chosen";
        // The files are named by the language's number in LanguageType, not by its name, so
        // changing the order of that enum would call for other files.
        for (const std::string text : {"PrivacyPolicy_", "TermsOfService_"})
            EXPECT_TRUE(std::filesystem::exists("Content/Assets/Game/PrivacyPolicy/" + text +
                                                std::to_string(static_cast<int>(*number)) + ".txt"))
                << text << language;
        // Gives both English and the language a text to hold, so neither is empty when the
        // language is chosen.
        for (const std::string& known : {std::string("English"), language})
            Localization::LoadTexts(known, "SOUP \"?\"");
        Profile<GameSettingProfile>()->SetCurLanguage(language);
        // The texts for troubles must follow the player's setting as soon as it changes, with no
        // time passing in between.
        EXPECT_EQ(TroubleTexts::Now().Language, language);
    }
}

}  // namespace
}  // namespace Game
