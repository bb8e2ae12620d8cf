// All rows of the game's real tables that can be given to a player, and every sentence that stands beside them.
#include <set>

#include "Engine/Data/Records.h"
#include "Game/Achievement/AchievementsConfig.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/Puzzle/PuzzleTaskConfig.h"
#include "Game/Common/Avatar/AvatarConfig.h"
#include "Game/Common/Energy/EnergyProfile.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/FragmentConfig.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/CustomizationColorConfig.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/Guild/EmojiConfig.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/AmusementPark/SkillDescription.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class EveryItem : public testing::Test, public GameWindows {
protected:
    // Where the player finds it.
    static std::string Shelf(const CurrencyEntry& money) {
        const bool isOfTown = money.Id == CurrencyConfig::Gold;
        const int id = isOfTown ? Config<CurrencyConfig>().MaxUnlockedCityCoin() : money.Id;
        return std::to_string(Profile<CurrencyProfile>()->GetCurrencyNumById(id));
    }
    static std::string Shelf(const FragmentEntry& piece) {
        return piece.Type == FragmentType::Pet
                   ? Pets()
                   : ToJsonText(*Profile<ConsumablesProfile>()->GetOrCreateEntry(piece.ConsumablesId));
    }
    static std::string Shelf(const ConsumablesEntry& item) {
        switch (item.Effect) {
            case EffectType::PetFragment: return Pets();
            case EffectType::InfiniteEnergy: return ToJsonText(*Profile<EnergyProfile>());
            case EffectType::InstantDelivery: return ToJsonText(*Profile<RestaurantProfile>());
            case EffectType::RandomPropFragment:
            case EffectType::TimeLimitProp: return ToJsonText(*Profile<ConsumablesProfile>());
            default: return std::to_string(Profile<ConsumablesProfile>()->GetCount(item.Id));
        }
    }
    static std::string Shelf(const SkinEntry& skin) { return skin.CheckIsOwned() ? "owned" : ""; }
    static std::string Shelf(const CustomizationColorEntry& color) {
        return Profile<ClosetProfile>()->HasItem(color.Id) ? "owned" : "";
    }
    static std::string Shelf(const AvatarEntry& portrait) {
        return Profile<AvatarProfile>()->HasItem(portrait.Id) ? "owned" : "";
    }
    static std::string Shelf(const EmojiEntry& emoji) {
        return Profile<GuildChatEmojiProfile>()->CanSend(emoji) ? "owned" : "";
    }
    static std::string Pets() {
        int pieces = 0;
        for (const PetRef& pet : Profile<PetProfile>()->Pets) pieces += pet->FragmentCount;
        return std::to_string(pieces);
    }

    // By a guild, a season and each restaurant's record.
    static constexpr int CountedElsewhere[] = {Boosters::GuildExperience, CurrencyConfig::SeasonPassPoints,
                                               CurrencyConfig::RestaurantKey};

    template <class Table>
    static void ExpectToArrive() {
        for (const auto& row : Config<Table>().AllEntries()) {
            const std::string before = Shelf(row);
            if (before == "owned" || std::ranges::count(CountedElsewhere, row.Id) > 0) continue;
            const Granted granted = RewardHelper::Grant({{row.Id, 1}}, "Test");
            EXPECT_NE(Shelf(row), before) << row.Id << " was given and is nowhere";
            EXPECT_FALSE(granted.Rows().empty()) << row.Id;
        }
    }

    static void ExpectPlain(int id, const std::string& text) {
        EXPECT_FALSE(text.empty()) << id;
        EXPECT_EQ(text.find_first_of("{}"), std::string::npos) << id << ": " << text;
    }
};

TEST_F(EveryItem, ArrivesWhereThePlayerFindsIt) {
    ExpectToArrive<CurrencyConfig>();
    ExpectToArrive<ConsumablesConfig>();
    ExpectToArrive<FragmentConfig>();
    ExpectToArrive<CustomizationConfig>();
    ExpectToArrive<CustomizationColorConfig>();
    ExpectToArrive<ClothingConfig>();
    ExpectToArrive<PetClothingConfig>();
    ExpectToArrive<AvatarConfig>();
    ExpectToArrive<EmojiConfig>();
}

// Some rows are only there for players who have them from before.
TEST_F(EveryItem, ThatIsGivenAwayDoesSomething) {
    auto hasUse = [](const ConsumablesEntry& item) {
        switch (item.Type) {
            case ConsumableType::ShortcutTool:
            case ConsumableType::RestaurantTool:
            case ConsumableType::OneMoreChance:
            case ConsumableType::TimeEffect:
            case ConsumableType::PetFood:
            case ConsumableType::RandowFragment:
            case ConsumableType::SpecialAvatarFrame:
            case ConsumableType::InstantDelivery: return true;
            default:
                return item.Effect == EffectType::InfiniteEnergy || item.Id == Boosters::ChallengeToken ||
                       item.Id == Boosters::AdTicket || item.Id == Boosters::GuildExperience;
        }
    };
    std::string presents =
        *ReadFile(BuiltContent() + "/../Calendar.txt") + *ReadFile(BuiltContent() + "/../Campaigns.txt");
    for (const RewardBundleEntry& bundle : Config<RewardBundleConfig>().AllEntries())
        for (const Reward& reward : bundle.BundledRewards) presents += ' ' + std::to_string(reward.Id);
    for (const ConsumablesEntry& item : Config<ConsumablesConfig>().AllEntries())
        if (presents.find(std::to_string(item.Id)) != std::string::npos) EXPECT_TRUE(hasUse(item)) << item.Id;
}

TEST_F(EveryItem, IsDescribedInPlainWords) {
    for (const char* language : {"English", "German", "French", "Spanish", "Portuguese", "Italian", "Japanese",
                                 "Korean", "Chinese", "TraditionalChinese"}) {
        SCOPED_TRACE(language);
        Speak(language);
        for (const ConsumablesEntry& item : Config<ConsumablesConfig>().AllEntries())
            for (const std::string& text : {item.NameText(), item.Describe(), item.GetDescribe(1), item.GetDescribe(3)})
                ExpectPlain(item.Id, text);
        for (const CurrencyEntry& money : Config<CurrencyConfig>().AllEntries())
            ExpectPlain(money.Id, money.Describe());
        for (const FragmentEntry& piece : Config<FragmentConfig>().AllEntries())
            ExpectPlain(piece.Id, piece.Describe());
        for (const PetSkillEntry& skill : Config<PetSkillConfig>().AllEntries())
            ExpectPlain(skill.Id, skill.GetSkillExplain());
        std::set<std::string> told;
        for (const AchievementsEntry& tier : Config<AchievementsConfig>().AllEntries()) {
            ExpectPlain(tier.Id, tier.Description());
            EXPECT_TRUE(told.insert(tier.Description()).second) << "two tiers ask for " << tier.Description();
        }
        for (const AmusementParkSkillEntry& skill : Config<AmusementParkSkillConfig>().AllEntries())
            ExpectPlain(skill.Id, SkillDescription::Of(skill, skill.BuffValue, skill.BuffValue2));
        for (const DailyTaskEntry& task : Config<DailyTaskConfig>().AllEntries())
            if (!task.DesTextId.empty()) ExpectPlain(task.Id, task.Description());
        for (const PuzzleTaskEntry& task : Config<PuzzleTaskConfig>().AllEntries())
            for (const auto& wanted : task.TaskConditions)
                ExpectPlain(task.Id, StringUtils::GetLocalizedString(wanted.DesTextId, wanted.CompleteParam));
    }
    Localization::SetLanguage("English");
}

}  // namespace
}  // namespace Game
