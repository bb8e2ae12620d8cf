// How well clothes suit a task. What was dear, rare and in the wanted style scores high; labels add a little. The sums
// are made in single precision and in this order: goals that players have seen depend on the last digit.
#pragma once

#include <string>
#include <vector>

#include "Game/DressUp/Model/SkinConfig.h"

namespace Game {

struct ClothingItem;
struct DressUpTaskData;

ENUM(ScoreExhibitionPartType, Head, Clothing, Shoes, Other, All = 10)

namespace DressUpTaskHelper {

std::vector<std::string> QueryCategoriesByExhibitionPart(ScoreExhibitionPartType part);

// One part of an outfit. Each piece counts once, also when it came with an outfit and by itself.
int QueryScore(const std::vector<ClothingItem>& worn, ScoreExhibitionPartType part,
               const std::vector<SkinStyle>& styles, const std::vector<SkinLable>& labels);
int QueryScore(const std::vector<int>& clothingIds, ScoreExhibitionPartType part, const std::vector<SkinStyle>& styles,
               const std::vector<SkinLable>& labels);
int QueryScore(const std::vector<int>& clothingIds, const std::vector<SkinStyle>& styles,
               const std::vector<SkinLable>& labels);
int QueryScore(int clothingId, const std::vector<SkinStyle>& styles, const std::vector<SkinLable>& labels);

// The one piece that would raise the score most: of a wanted style, allowed by the task, and in her closet or in the
// shop. None: better can't be had.
const ClothingEntry* QueryMostHelpfulPiece(const std::vector<int>& clothingIds, const DressUpTaskData& task);

std::string GetStyleLanguage(SkinStyle style);
std::string CategoryConversion(const std::string& category);  // a "handbag" is a "bag"

}  // namespace DressUpTaskHelper
}  // namespace Game
