/*
 * Picks a task for each piece and answers what it demands and what it pays. Tasks keep only the id
 * of their row, so targets and rewards are read from here each time. Check tests the table for
 * what the draw and the counting rely on.
 */
#include "Game/Activity/Puzzle/PuzzleTaskConfig.h"

#include <algorithm>
#include <set>

#include "Engine/Core/Random.h"
#include "Game/Activity/Puzzle/PuzzleActivityProfile.h"
#include "Game/Activity/Puzzle/PuzzleTaskType.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Guild/GuildInformationProfile.h"

namespace Game {

REGISTER_CLASS(PuzzleTaskConfig);

// Only guildmates can do what is done in a guild.
static bool IsForPlayer(const PuzzleTaskEntry& row) {
    using enum PuzzleTaskType;
    // A CacheTeamId of -1 is taken as having no guild. One guild condition is then enough to rule
    // out the row, even if its others could be met.
    return Profile<GuildInformationProfile>()->CacheTeamId != -1 ||
           std::ranges::none_of(row.TaskConditions, [](const auto& condition) {
               const auto type = static_cast<PuzzleTaskType>(condition.CompleteType);
               return type == SpeechesOfTheGuild || type == HelpGuildMembers || type == DonateGoldCoinsToTheGuild;
           });
}

// Null when no row fits, which makes DrawTasks fail. The result points into Entries and is good
// only as long as they stay in place.
const PuzzleTaskEntry* PuzzleTaskConfig::GetRandomTasksByPuzzleIndex(int puzzleIndex) const {
    std::vector<const PuzzleTaskEntry*> fitting;
    for (const PuzzleTaskEntry& row : Entries)
        if (row.PuzzleIndex == puzzleIndex && row.PuzzleIndex != PuzzleTaskEntry::Off && IsForPlayer(row))
            fitting.push_back(&row);
    return fitting.empty() ? nullptr : Random::Shared().Pick(fitting);
}

int PuzzleTaskConfig::GetCompleteParamById(int taskId, PuzzleTaskType type) const {
    if (const PuzzleTaskEntry* row = QueryById(taskId))
        for (const auto& condition : row->TaskConditions)
            if (condition.CompleteType == static_cast<int>(type)) return condition.CompleteParam;
    // Reached for an unknown row as well as for a kind the row doesn't have.
    return 0;
}

std::vector<Reward> PuzzleTaskConfig::RewardsOf(int taskId) const {
    const PuzzleTaskEntry* row = QueryById(taskId);
    // Goes from the row by its RewardId to the bundle; if either is missing, the list is empty.
    const RewardBundleEntry* bundle = row ? Config<RewardBundleConfig>().QueryById(row->RewardId) : nullptr;
    return bundle ? bundle->BundledRewards : std::vector<Reward>();
}

void PuzzleTaskConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("42");
    std::set<int> pieces;
    for (const PuzzleTaskEntry& row : Entries) {
        check.At(row);
        pieces.insert(row.PuzzleIndex);
        check.Needs<RewardBundleConfig>("RewardId", row.RewardId);
        // Without a condition no report would ever find the task, since GetTaskByType looks for
        // the kind among its conditions.
        check.That(!row.TaskConditions.empty(), "needs a condition");
        // A target of 0 would be met by the first report, whatever its value.
        for (const auto& condition : row.TaskConditions)
            check.That(condition.CompleteParam > 0, "needs a CompleteParam above 0");
    }
    // An empty table is let through; one with rows has to cover all pieces from 1 to 12.
    for (int piece = 1; piece <= PuzzleActivityProfile::PuzzleCount && !Entries.empty(); ++piece)
        check.That(pieces.contains(piece), "is in a table that has no task for piece " + std::to_string(piece));
}

}  // namespace Game
