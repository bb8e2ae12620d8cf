// How a daily contest dresses its client: everything that the shop sells is put together into candidates (a dress, a
// top with trousers, a pair of shoes …), one style is chosen that enough of them follow, and the client gets clothes
// from the part of the price list that the difficulty allows.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Game/DressUpTask/DressUpTaskConfig.h"

namespace Game::DailyContest {

ENUM(RandomClassification, Main, Shoes, Other)

class ClothingRandomData {
public:
    std::vector<const ClothingEntry*> Clothings;  // one or two
    RandomClassification Classification = RandomClassification::Main;

    const std::string& Category() const { return Clothings.front()->Category; }
    int QueryScore(SkinStyle style) const;  // remembered: candidates are sorted by it
    bool IsAllUnlock(int levelId) const;
    bool IsAllMatchingStyle(SkinStyle style) const;
    bool IsAnyMatchingStyle(SkinStyle style) const;
    bool IsAnyOppositionStyle(SkinStyle style) const;

private:
    mutable std::map<SkinStyle, int> _scores;
};
using Candidates = std::vector<const ClothingRandomData*>;

std::vector<ClothingRandomData> GetAllClothingRandomData(DailyTaskDifficulty difficulty);
SkinStyle RandomTaskSkinStyle(DailyTaskDifficulty difficulty, const Candidates& candidates);
// At most count candidates, each of another category. Both lists are sorted by their score for the style.
Candidates RandomClothings(DailyTaskDifficulty difficulty, SkinStyle style, int count, const Candidates& sorted,
                           const Candidates& unlockedSorted);

}  // namespace Game::DailyContest
