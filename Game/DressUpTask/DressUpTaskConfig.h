// Who comes to be styled, what they want and what they pay. A story task is a row; its client is a person of the
// stories or one of the styling clients (59001 to 59999), who have looks of their own. What daily tasks may ask for,
// and how a show is applauded, stands in DressUpTaskCustomizeConfig.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Model/WornItems.h"

namespace Game {

struct RoleEntry;

ENUM(DressUpTaskType, Single = 1, PK, DailySingle, DailyPK)
ENUM(DialogueType, Video = 1, Text)
ENUM(DailyTaskDifficulty, Easy, Ordinary, Difficult)
ENUM(DUTaskLikesType, Like, Dislike)

struct DialogueText {
    DialogueType Type = DialogueType::Text;
    std::string Text;  // the key of a sentence, or the id of the story to play
    RECORD(DialogueText, Type, Text)
};

// What must be worn, in any colour or in one.
struct MandatoryPart {
    std::string Category;
    SkinColor Value = SkinColor::Any;

    MandatoryPart() = default;
    MandatoryPart(const std::string& category, SkinColor value);  // "bag" for a handbag

    bool IsAny() const { return Value == SkinColor::Any; }
    std::string CategoryIcon() const;
    std::string ColorIcon() const;
    RECORD(MandatoryPart, Category, Value)
};

struct GoalReward {
    std::vector<int> Ids, Amounts;
    std::vector<Game::Reward> Reward() const;
    RECORD(GoalReward, Ids, Amounts)
};

// What somebody wears and looks like.
struct ClientLook {
    std::vector<ClothingItem> Clothing;
    std::vector<CustomizationItem> Customization;
};

struct DressUpTaskNpcEntry : DataEntry {
    std::string Name;
    std::vector<CustomizationItem> CustomizationItems;
    std::vector<ClothingItem> ClothingItems;

    std::string AvatarUrl() const;
    std::vector<CustomizationItem> QueryCustomizationItems() const { return CustomizationItems; }
    std::vector<ClothingItem> QueryClothingItems() const { return ClothingItems; }

    CLASS(DressUpTaskNpcEntry, DataEntry, Name, CustomizationItems, ClothingItems)
};

struct DressUpTaskEntry : DataEntry {
    int Flag = 0;  // -1: disabled
    DressUpTaskType Type = DressUpTaskType::Single;
    bool ShowImmediately = false;  // comes as soon as its predecessor is passed
    int Predecessors = 0;
    int UnlockLv = 0;  // a level's id
    std::vector<SkinStyle> StyleRequirements;
    std::vector<SkinLable> LabelRequirements;
    std::vector<MandatoryPart> MandatoryParts;
    std::vector<int> GoalValue;  // the score of each stage, ascending
    std::vector<GoalReward> GoalRewards;
    std::vector<Reward> FirstPassRewards;
    std::vector<DialogueText> StartDialogueTexts, EndDialogueTexts;
    int NpcId = 0;
    std::string NpcAsset;          // of a person of the stories
    std::vector<int> NpcClothing;  // in a contest: clothes, outfits, looks and their colours
    std::string BackgroundAssetName;
    std::string TitleText;
    int DisplayOrder = 0;

    int GoalStageCount() const { return static_cast<int>(GoalValue.size()); }
    bool IsStageGoal() const { return GoalStageCount() > 1; }
    int MaxGoalScore() const { return GoalValue.empty() ? 0 : GoalValue.back(); }
    int QueryGoalValueByStage(int stage) const;  // the first stage is 1
    std::vector<Reward> QueryGoalRewardByStage(int stage) const;

    const Game::RoleEntry* RoleEntry() const;
    bool IsRole() const { return RoleEntry(); }
    const DressUpTaskNpcEntry* DUTaskNpcEntry() const;
    bool IsDUTaskNpcEntry() const { return DUTaskNpcEntry(); }
    std::string RoleName() const;
    std::string NpcAvatarUrl() const;
    ClientLook QueryDUTaskNpcDressUpData() const;  // in a contest

    CLASS(DressUpTaskEntry, DataEntry, Flag, Type, ShowImmediately, Predecessors, UnlockLv, StyleRequirements,
          LabelRequirements, MandatoryParts, GoalValue, GoalRewards, FirstPassRewards, StartDialogueTexts,
          EndDialogueTexts, NpcId, NpcAsset, NpcClothing, BackgroundAssetName, TitleText, DisplayOrder)
};

class DressUpTaskConfig : public DataCollection<DressUpTaskEntry> {
public:
    std::vector<const DressUpTaskEntry*> QueryUnlockTaskEntries() const;
    std::vector<const DressUpTaskEntry*> QueryUnlockTaskEntriesByPredecessors(const DressUpTaskEntry& before) const;
    std::vector<int> QueryAllUsedNpcId() const;  // styling clients only
    void Check(TableCheck& check) const override;
    CLASS(DressUpTaskConfig, DataCollection<DressUpTaskEntry>)
};

// The styling panel of developers changes this table while the game runs.
class DressUpTaskNpcConfig : public DataCollection<DressUpTaskNpcEntry> {
public:
    static constexpr int NpcOriginId = 59000, LastNpcId = 59999;

    std::vector<int> QueryAllNpcId() const;
    int QueryAvailableNewNpcId() const;
    // What went wrong, or nothing.
    std::string AddNpcData(DressUpTaskNpcEntry entry);
    std::string RemoveNpcData(int npcId);
    const DressUpTaskNpcEntry* QueryFirstNpcData() const { return Entries.empty() ? nullptr : &Entries.front(); }
    const DressUpTaskNpcEntry* QueryLastNpcData(int npcId) const;  // the one before, in a circle
    const DressUpTaskNpcEntry* QueryNextNpcData(int npcId) const;
    int QueryNpcIdWithName(const std::string& name) const;  // -1: nobody
    int QueryNpcIdByUseCustomizationItems(const std::vector<CustomizationItem>& items) const;

    std::string IdPrefix() const override { return "DressUpTaskNpcConfig"; }
    void Check(TableCheck& check) const override;
    CLASS(DressUpTaskNpcConfig, DataCollection<DressUpTaskNpcEntry>)

private:
    const DressUpTaskNpcEntry* Neighbour(int npcId, size_t steps) const;
};

struct DUDailyTaskCanUseCategoryEntry {
    std::string Category;
    std::vector<DailyTaskDifficulty> DisabledDifficulty;
    RECORD(DUDailyTaskCanUseCategoryEntry, Category, DisabledDifficulty)
};

struct DUDailyTaskRewardEntry {
    DailyTaskDifficulty Difficulty = DailyTaskDifficulty::Easy;
    std::vector<int> RewardBundleIds;
    RECORD(DUDailyTaskRewardEntry, Difficulty, RewardBundleIds)
};

// A bubble of the audience. Percentages are of the show's lowest goal.
struct DUTaskLikesEntry {
    DUTaskLikesType Type = DUTaskLikesType::Like;
    int IconIndex = 0;        // equal ones in a row are a combo
    int MaxDisplayCount = 0;  // exactly so often on each side; below 1 it fills what is left
    float MinScorePercentage = 0, MaxScorePercentage = 0;
    float FlyTime = 0;  // seconds
    float ButtonScale = 1;
    float ComboAddition = 0;

    float RandomValue() const;
    RECORD(DUTaskLikesEntry, Type, IconIndex, MaxDisplayCount, MinScorePercentage, MaxScorePercentage, FlyTime,
           ButtonScale, ComboAddition)
};

class DressUpTaskCustomizeConfig : public DataCollection<DataEntry> {
public:
    std::vector<DUDailyTaskCanUseCategoryEntry> DUDailyTaskCanUseCategoryEntries;
    std::vector<DUDailyTaskRewardEntry> DUDailyTaskRewardEntries;
    std::vector<DUTaskLikesEntry> LikesEntries;
    int LikesBubbleMaxAmount = 0;  // on each side
    float LikesBubbleCreateInterval = 0;

    std::vector<std::string> QueryDUDailyTaskCanUseCategory(DailyTaskDifficulty difficulty) const;
    std::vector<Reward> RandomDailyTaskReward(DailyTaskDifficulty difficulty) const;
    std::vector<DUTaskLikesEntry> QueryLikesBubbleData(bool isSelf) const;  // drawn anew each time

    std::string IdPrefix() const override { return "DressUpTaskCustomizeConfig"; }
    void Check(TableCheck& check) const override;
    CLASS(DressUpTaskCustomizeConfig, DataCollection<DataEntry>, DUDailyTaskCanUseCategoryEntries,
          DUDailyTaskRewardEntries, LikesEntries, LikesBubbleMaxAmount, LikesBubbleCreateInterval)
};

}  // namespace Game
