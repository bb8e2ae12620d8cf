/*
 * Puts together a daily styling contest: a style, an outfit for the rival, and the labels, parts
 * and score the player has to meet. The clothes on sale become candidates, from which a style is
 * chosen by how many unlocked ones match it; those that suit it are sorted by score. The rival's
 * outfit may include locked clothes, but the scores it is drawn by, and the pieces demanded of the
 * player, come from unlocked ones. Candidates are pointers into the vector from
 * GetAllClothingRandomData, which has to outlive them and must not grow meanwhile.
 */
#include "Game/DressUpTask/DailyContest.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Random.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/DressUpTask/DressUpDailyTaskController.h"
#include "Game/DressUpTask/DressUpTaskHelper.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

namespace DailyContest {

// Adds up the pieces' scores for one style, without labels, and remembers the sum, since sorting
// and drawing ask for it again and again. A new entry starts at 0, so the loop can add to it
// straight away.
int ClothingRandomData::QueryScore(SkinStyle style) const {
    auto [score, isNew] = _scores.try_emplace(style);
    if (isNew)
        for (const ClothingEntry* piece : Clothings)
            score->second += DressUpTaskHelper::QueryScore(piece->Id, {style}, {});
    return score->second;
}
bool ClothingRandomData::IsAllUnlock(int levelId) const {
    // A top with trousers counts as unlocked only when both pieces are.
    return std::ranges::all_of(Clothings, [&](const ClothingEntry* piece) { return piece->UnlockLvAtShop <= levelId; });
}
bool ClothingRandomData::IsAllMatchingStyle(SkinStyle style) const {
    return std::ranges::all_of(Clothings, [&](const ClothingEntry* piece) { return piece->MainStyle() == style; });
}
bool ClothingRandomData::IsAnyMatchingStyle(SkinStyle style) const {
    return std::ranges::any_of(Clothings, [&](const ClothingEntry* piece) { return piece->MainStyle() == style; });
}
bool ClothingRandomData::IsAnyOppositionStyle(SkinStyle style) const {
    // A single piece with a value below 1 for the style is enough to rule out the whole candidate.
    return std::ranges::any_of(Clothings, [&](const ClothingEntry* piece) {
        return piece->QueryAttributeValueByStyle(static_cast<int>(style)) < 1;
    });
}

std::vector<ClothingRandomData> GetAllClothingRandomData(DailyTaskDifficulty difficulty) {
    const auto source = Config<ClothingConfig>().QueryAllSaleSingleClothingEntries();
    const auto usable = Config<DressUpTaskCustomizeConfig>().QueryDUDailyTaskCanUseCategory(difficulty);
    auto groupOf = [](const ClothingEntry* piece) { return static_cast<ClothingSkinGroup>(piece->Group); };

    std::vector<ClothingRandomData> all;
    auto add = [&](RandomClassification kind, std::vector<const ClothingEntry*> pieces) {
        ClothingRandomData& candidate = all.emplace_back();
        candidate.Classification = kind;
        candidate.Clothings = std::move(pieces);
    };
    for (const ClothingEntry* piece : source) {
        switch (groupOf(piece)) {
            case ClothingSkinGroup::Pants: break;  // comes with the tops
            case ClothingSkinGroup::Top:
            case ClothingSkinGroup::Coat:
                // Each top or coat is paired with each pair of trousers, so 3 tops and 4 trousers
                // make 12 main candidates. The top comes first in the pair.
                for (const ClothingEntry* partner : source)
                    if (groupOf(partner) == ClothingSkinGroup::Pants) add(RandomClassification::Main, {piece, partner});
                break;
            case ClothingSkinGroup::Dress: add(RandomClassification::Main, {piece}); break;
            case ClothingSkinGroup::Shoes: add(RandomClassification::Shoes, {piece}); break;
            default:
                // Accessories and the like take part only if their category is allowed at this
                // difficulty; main clothes and shoes always do.
                if (std::ranges::find(usable, piece->Category) != usable.end())
                    add(RandomClassification::Other, {piece});
        }
    }
    Logger::Info(Format("换装每日PK任务 InitClothingRandomData allClothingRandomData.Count = {0}", all.size()));
    return all;
}

namespace {

struct StyleRandomData {
    Game::SkinStyle SkinStyle;
    int MatchingCount_Main = 0;
    int MatchingCount_Shoes = 0;
    bool IsAvailable = false;
};

StyleRandomData CountMatching(const Candidates& unlocked, SkinStyle style) {
    int counts[3] = {};
    for (const ClothingRandomData* candidate : unlocked)
        if (candidate->IsAllMatchingStyle(style)) ++counts[static_cast<int>(candidate->Classification)];
    // A style needs 3 main candidates, 1 pair of shoes and 3 others that match entirely. Pairs are
    // counted, not pieces: one matching top with three matching trousers already gives the 3.
    return {style, counts[0], counts[1], counts[0] >= 3 && counts[1] >= 1 && counts[2] >= 3};
}

// Nothing fits well: the style with the most clothes to wear at all.
SkinStyle FallbackStyle(const std::vector<StyleRandomData>& styles) {
    const StyleRandomData* best = nullptr;
    // Shoes and a main piece are the least a style must have. The comparison is strict, so among
    // equals the earlier style stays.
    for (const StyleRandomData& each : styles)
        if (each.MatchingCount_Main >= 1 && each.MatchingCount_Shoes >= 1 &&
            (!best || each.MatchingCount_Main > best->MatchingCount_Main))
            best = &each;
    if (!best) {
        Logger::Error("换装每日PK任务 RandomSkinStyle 没有找到主题 返回 None");
        return SkinStyle::None;
    }
    Logger::Error(
        Format("换装每日PK任务 RandomSkinStyle 没有找到符合要求的主题 返回主服装符合要求数量最多的风格 "
               "SkinStyle = {0}, Count_Main = {1}",
               EnumName(best->SkinStyle), best->MatchingCount_Main));
    return best->SkinStyle;
}

// Works on its own copy and keeps the order, so a sorted list is still sorted afterwards.
Candidates UnlockedOf(Candidates candidates) {
    const int level = Profile<RestaurantProfile>()->LevelId;
    std::erase_if(candidates, [&](const ClothingRandomData* candidate) { return !candidate->IsAllUnlock(level); });
    return candidates;
}

}  // namespace

SkinStyle RandomTaskSkinStyle(DailyTaskDifficulty difficulty, const Candidates& candidates) {
    const Candidates unlocked = UnlockedOf(candidates);
    std::vector<StyleRandomData> styles;
    for (int style = 1; style <= static_cast<int>(SkinStyle::Refreshing); ++style)
        styles.push_back(CountMatching(unlocked, static_cast<SkinStyle>(style)));
    if (std::ranges::none_of(styles, &StyleRandomData::IsAvailable)) return FallbackStyle(styles);

    std::erase_if(styles, [](const StyleRandomData& each) { return !each.IsAvailable; });
    // From the fewest main candidates to the most: a difficult task takes the style with the least
    // choice, an easy one that with the most.
    std::ranges::stable_sort(styles, {}, &StyleRandomData::MatchingCount_Main);
    if (difficulty == DailyTaskDifficulty::Difficult) return styles.front().SkinStyle;
    if (difficulty == DailyTaskDifficulty::Easy) return styles.back().SkinStyle;
    if (styles.size() < 3) return styles.front().SkinStyle;
    // An ordinary task with three or more styles skips index 0, which is left to the difficult
    // one.
    return styles[static_cast<size_t>(Random::Shared().Range(1, static_cast<int>(styles.size()) - 1))].SkinStyle;
}

// The unlocked candidates set a range of scores, and the draw is then made from the whole sorted
// list within it. Both lists must be in ascending order of score. If either is empty nothing is
// drawn, which can happen for the other pieces.
Candidates RandomClothings(DailyTaskDifficulty difficulty, SkinStyle style, int count, const Candidates& sorted,
                           const Candidates& unlockedSorted) {
    Candidates drawn;
    if (sorted.empty() || unlockedSorted.empty()) return drawn;
    const float from = difficulty == DailyTaskDifficulty::Easy       ? 0
                       : difficulty == DailyTaskDifficulty::Ordinary ? 0.25f
                                                                     : 0.5f;
    const int size = static_cast<int>(unlockedSorted.size());
    const int low = std::clamp(static_cast<int>(std::floor(from * static_cast<float>(size))), 0, size - 1);
    // Picks a quarter of the list by difficulty. With 8 unlocked candidates an ordinary task gets
    // low = 2 and high = 3, an easy one 0 and 1, a difficult one 4 and 5.
    const int high =
        std::clamp(static_cast<int>(std::ceil((from + 0.25f) * static_cast<float>(size))) - 1, low, size - 1);
    auto scoreAt = [&](int index) { return unlockedSorted[static_cast<size_t>(index)]->QueryScore(style); };
    const int upper = scoreAt(high);
    int lower = difficulty == DailyTaskDifficulty::Easy ? 0 : scoreAt(low);
    // The lower score is excluded below, so equal bounds would admit nothing. With 4 candidates in
    // an ordinary task low and high are both 1; the score at 0 then becomes the lower bound.
    if (difficulty != DailyTaskDifficulty::Easy && lower == upper) lower = high > 0 ? scoreAt(high - 1) : 0;

    Candidates eligible;
    for (const ClothingRandomData* candidate : sorted)
        if (int score = candidate->QueryScore(style); score > lower && score <= upper) eligible.push_back(candidate);
    // Can still be empty when neighbouring scores are equal; the candidate with the lowest score
    // then stands in.
    if (eligible.empty()) eligible = {sorted.front()};
    while (count-- > 0 && !eligible.empty()) {
        drawn.push_back(Random::Shared().Pick(eligible));
        // Removing the drawn category keeps the outfit from having two pieces of one kind. Fewer
        // than count may come back when the categories run out.
        std::erase_if(eligible, [category = drawn.back()->Category()](const ClothingRandomData* candidate) {
            return candidate->Category() == category;
        });
    }
    return drawn;
}

}  // namespace DailyContest

using namespace DailyContest;

namespace {

// A stretch of the sorted, unlocked candidates: cheap ones for easy tasks. Ends are included.
struct Band {
    int Low, High;
    // Needs a count of at least 1, because clamp must not get an upper bound below its lower one;
    // callers rule out empty lists first. With 8 candidates an ordinary task gets 4 to 6, and a
    // difficult one 6 to 7, where the end is cut off.
    Band(DailyTaskDifficulty difficulty, size_t count) {
        const float from = difficulty == DailyTaskDifficulty::Easy       ? 0.25f
                           : difficulty == DailyTaskDifficulty::Ordinary ? 0.5f
                                                                         : 0.75f;
        const int size = static_cast<int>(count);
        auto at = [&](float part) { return static_cast<int>(std::nearbyint(part * static_cast<float>(size))); };
        Low = std::clamp(at(from), 0, size - 1);
        High = std::clamp(at(from + 0.25f), Low, size - 1);
    }
};

void AddNew(std::vector<SkinLable>& labels, const std::vector<SkinLable>& more) {
    for (SkinLable label : more)
        if (std::ranges::find(labels, label) == labels.end()) labels.push_back(label);
}
// Removes what it picks, so the same label can't come twice from one list. The list must not be
// empty.
SkinLable Take(std::vector<SkinLable>& labels) {
    SkinLable label = Random::Shared().Pick(labels);
    std::erase(labels, label);
    return label;
}

// The more difficult the task, the further the labels lie from the reference. An easy one takes up
// to two from it, an ordinary one mixes one from outside with one from it, and a difficult one
// prefers two from outside. Fewer come back when there aren't enough.
std::vector<SkinLable> DrawLabels(DailyTaskDifficulty difficulty, std::vector<SkinLable> all,
                                  std::vector<SkinLable> reference) {
    std::vector<SkinLable> others = all;
    std::erase_if(others, [&](SkinLable label) { return std::ranges::find(reference, label) != reference.end(); });
    std::vector<SkinLable> required;
    switch (difficulty) {
        case DailyTaskDifficulty::Easy:
            while (required.size() < 2 && !reference.empty()) required.push_back(Take(reference));
            break;
        case DailyTaskDifficulty::Ordinary:
            if (others.empty()) {
                if (!all.empty()) required.push_back(Take(all));
            } else {
                required.push_back(Take(others));
                if (!reference.empty()) required.push_back(Take(reference));
            }
            break;
        case DailyTaskDifficulty::Difficult:
            while (required.size() < 2 && !all.empty()) {
                required.push_back(Take(others.empty() ? all : others));
                // The label may have come from others, so it has to leave this list too; otherwise
                // it could be drawn again once others is empty.
                std::erase(all, required.back());
            }
            break;
    }
    return required;
}

// What the player must wear too: one piece of the reference, and from an ordinary task on shoes or something else.
std::vector<MandatoryPart> DrawParts(DailyTaskDifficulty difficulty, const ClothingEntry& main, const Candidates& shoes,
                                     const Candidates& others) {
    if (difficulty == DailyTaskDifficulty::Easy) return {MandatoryPart(main.Category, SkinColor::Any)};
    std::vector<const ClothingEntry*> pool;
    for (const Candidates* list : {&shoes, &others}) {
        // Band can't be built for an empty list. The caller makes sure there are unlocked shoes,
        // so the pool has something to pick from below.
        if (list->empty()) continue;
        Band band(difficulty, list->size());
        for (int i = band.Low; i <= band.High; ++i) pool.push_back((*list)[static_cast<size_t>(i)]->Clothings.front());
    }
    const std::vector<const ClothingEntry*> pieces = {&main, Random::Shared().Pick(pool)};
    const ClothingEntry* colored = nullptr;  // the one whose colour counts; each of them in a difficult task
    if (difficulty == DailyTaskDifficulty::Ordinary) {
        // In an ordinary task the shoes' colour counts if shoes were drawn, otherwise that of
        // either piece at random.
        auto pair = std::ranges::find(pieces, "shoes", &ClothingEntry::Category);
        colored = pair != pieces.end() ? *pair : Random::Shared().Pick(pieces);
    }
    std::vector<MandatoryPart> parts;
    for (const ClothingEntry* piece : pieces) {
        // In a difficult task colored stays null, so both pieces keep a colour of their own; a
        // piece without colour labels accepts any.
        const bool isAny = (colored && piece != colored) || piece->ColorLabels.empty();
        parts.emplace_back(piece->Category, isAny ? SkinColor::Any : Random::Shared().Pick(piece->ColorLabels));
    }
    return parts;
}

}  // namespace

// Returns false, with the task untouched, when no style is found or when main clothes or shoes are
// lacking; the task is written only after those checks.
bool DressUpDailyTaskController::TryRandomPKTaskData(DressUpDailyTaskData& task) const {
    const DailyTaskDifficulty difficulty = task.Difficulty;
    const std::vector<ClothingRandomData> all = GetAllClothingRandomData(difficulty);
    Candidates candidates;
    for (const ClothingRandomData& candidate : all) candidates.push_back(&candidate);
    const SkinStyle style = RandomTaskSkinStyle(difficulty, candidates);

    Candidates sorted[3], unlocked[3];  // by classification
    if (style != SkinStyle::None)
        for (const ClothingRandomData* candidate : candidates)
            if (candidate->IsAnyMatchingStyle(style) && !candidate->IsAnyOppositionStyle(style))
                sorted[static_cast<int>(candidate->Classification)].push_back(candidate);
    const Candidates &main = sorted[0], &shoes = sorted[1];
    if (main.empty() || shoes.empty()) {
        Logger::Error(
            Format("换装每日PK任务 随机服装失败 没有找到可以随机的必穿服装 Main.Count = {0}, Shoes.Count = {1}, "
                   "skinStyle = {2}, difficulty = {3}",
                   main.size(), shoes.size(), EnumName(style), EnumName(difficulty)));
        return false;
    }
    for (int kind = 0; kind < 3; ++kind) {
        std::ranges::stable_sort(sorted[kind], {}, [&](const auto* candidate) { return candidate->QueryScore(style); });
        unlocked[kind] = UnlockedOf(sorted[kind]);
        // Only main clothes and shoes are indispensable; without unlocked other pieces the task
        // goes on.
        if (!unlocked[kind].empty() || kind == 2) continue;
        Logger::Error(Format(kind == 0
                                 ? "换装每日PK任务 随机服装失败 没有找到可以随机的已解锁的主服装 skinStyle = {0}, "
                                   "difficulty = {1}"
                                 : "换装每日PK任务 随机服装失败 没有找到可以随机的已解锁的鞋子 skinStyle = {0}, "
                                   "difficulty = {1}",
                             EnumName(style), EnumName(difficulty)));
        return false;
    }

    task.StyleRequirements = {style};
    std::vector<SkinLable> labels;
    const int counts[3] = {1, 1, 1 + std::clamp(static_cast<int>(difficulty), 0, 2)};
    for (int kind = 0; kind < 3; ++kind)
        for (const auto* candidate : RandomClothings(difficulty, style, counts[kind], sorted[kind], unlocked[kind]))
            for (const ClothingEntry* piece : candidate->Clothings) {
                task.NpcClothingIds.push_back(piece->Id);
                AddNew(labels, piece->Labels);
            }

    Band band(difficulty, unlocked[0].size());
    const int index = Random::Shared().Range(band.Low, band.High);
    std::vector<const ClothingEntry*> reference = unlocked[0][static_cast<size_t>(index)]->Clothings;
    // Leaves out the half of a pair that belongs to another style. At least one piece remains,
    // because the candidates were chosen for having one.
    std::erase_if(reference, [&](const ClothingEntry* piece) { return piece->MainStyle() != style; });
    std::vector<SkinLable> referenceLabels;
    for (const ClothingEntry* piece : reference) AddNew(referenceLabels, piece->Labels);
    task.LabelRequirements = DrawLabels(difficulty, std::move(labels), std::move(referenceLabels));
    task.MandatoryParts = DrawParts(difficulty, *Random::Shared().Pick(reference), unlocked[1], unlocked[2]);
    // The rival's own score under the finished requirements becomes the goal, so it has to be
    // worked out after the labels are set.
    task.GoalValue = DressUpTaskHelper::QueryScore(task.NpcClothingIds, ScoreExhibitionPartType::All,
                                                   task.StyleRequirements, task.LabelRequirements);
    return true;
}

}  // namespace Game
