/*
 * Scores clothes against wanted styles and labels, and finds the single piece that would raise
 * such a score most. The QueryScore overloads feed one another: worn items become ids, ids are
 * narrowed to one part with outfits opened into their pieces, and the pieces are scored one by one
 * and added up. A piece's score is its fit to the request times its worth by price and rarity, cut
 * to a whole number before the sum. The search for a better piece uses the same scoring, so its
 * advice agrees with the result.
 */
#include "Game/DressUpTask/DressUpTaskHelper.h"

#include <algorithm>
#include <cmath>

#include "Engine/Data/Utf8.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/Model/WornItems.h"
#include "Game/DressUpTask/DressUpTaskData.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game::DressUpTaskHelper {

namespace {

const std::vector<std::string> HeadParts = {"hat", "earrings", "eyeglasses", "facepaint"};
const std::vector<std::string> ClothingParts = {"top", "pants", "dress", "coat"};
const std::vector<std::string> ShoesParts = {"socks", "shoes"};
// Indexed by Rarity, which QueryScore clamps to 0 to 3; a further rarity needs both an entry here
// and a wider clamp.
constexpr float QualityCoefficient[] = {0.65f, 0.75f, 0.9f, 1.05f};
constexpr float LableCoefficient = 2.5f;
constexpr float DressCoinToScoreExchangeRatio = 0.125f;
constexpr float CoinsForAGem = 15;

bool Contains(const auto& list, const auto& value) {
    return std::ranges::find(list, value) != std::ranges::end(list);
}

// With no wanted style the piece's strongest attribute counts; otherwise the values of all wanted
// styles are added. The test for an empty list is needed because the maximum of an empty range is
// undefined.
float StyleValue(const ClothingEntry& row, const std::vector<SkinStyle>& styles) {
    if (styles.empty())
        return row.AttributeValues.empty() ? 0 : static_cast<float>(std::ranges::max(row.AttributeValues));
    float value = 0;
    for (SkinStyle style : styles) value += row.QueryAttributeValueByStyle(static_cast<int>(style));
    return value;
}

// The share of wanted labels that the piece carries, scaled: one fitting label of two wanted gives
// 1 * 2.5 / 2 = 1.25. The early return also keeps the division from meeting zero.
float LabelValue(const ClothingEntry& row, const std::vector<SkinLable>& labels) {
    if (labels.empty()) return 0;
    auto fitting = std::ranges::count_if(row.Labels, [&](SkinLable label) { return Contains(labels, label); });
    return static_cast<float>(fitting) * LableCoefficient / static_cast<float>(labels.size());
}

}  // namespace

std::vector<std::string> QueryCategoriesByExhibitionPart(ScoreExhibitionPartType part) {
    switch (part) {
        case ScoreExhibitionPartType::Head: return HeadParts;
        case ScoreExhibitionPartType::Clothing: return ClothingParts;
        case ScoreExhibitionPartType::Shoes: return ShoesParts;
        case ScoreExhibitionPartType::All: return Config<ClothingConfig>().QueryAllCategories(false);
        // Whatever the three named groups leave over, so a category newly added to the
        // configuration lands here until it is put in one of those lists.
        case ScoreExhibitionPartType::Other: {
            std::vector<std::string> others = Config<ClothingConfig>().QueryAllCategories(false);
            std::erase_if(others, [](const std::string& category) {
                return Contains(HeadParts, category) || Contains(ClothingParts, category) ||
                       Contains(ShoesParts, category);
            });
            return others;
        }
    }
    return {};
}

int QueryScore(const std::vector<ClothingItem>& worn, ScoreExhibitionPartType part,
               const std::vector<SkinStyle>& styles, const std::vector<SkinLable>& labels) {
    std::vector<int> ids;
    for (const ClothingItem& item : worn) ids.push_back(item.Id);
    return QueryScore(ids, part, styles, labels);
}

int QueryScore(const std::vector<int>& clothingIds, ScoreExhibitionPartType part, const std::vector<SkinStyle>& styles,
               const std::vector<SkinLable>& labels) {
    const std::vector<std::string> categories = QueryCategoriesByExhibitionPart(part);
    const GameConfig& tables = PersistentObjectLocator::Get<GameConfig>();
    std::vector<int> pieces;
    // Pieces from an outfit and single ids pass the same filter. An id without a SkinEntry, or of
    // another part, is dropped without a log entry.
    auto add = [&](int id) {
        const auto* row = tables.QueryById<SkinEntry>(id);
        if (row && Contains(categories, row->Category) && !Contains(pieces, id)) pieces.push_back(id);
    };
    for (int id : clothingIds) {
        const auto* clothing = tables.QueryById<ClothingEntry>(id);
        if (clothing && clothing->IsOutfit())
            std::ranges::for_each(clothing->Collection, add);
        else
            add(id);
    }
    return QueryScore(pieces, styles, labels);
}

// Adds the ids as they come: a repeated id counts twice and an outfit is scored by its own row.
// Opening outfits and dropping duplicates is done by the overload that takes a part.
int QueryScore(const std::vector<int>& clothingIds, const std::vector<SkinStyle>& styles,
               const std::vector<SkinLable>& labels) {
    int sum = 0;
    for (int id : clothingIds) sum += QueryScore(id, styles, labels);
    return sum;
}

int QueryScore(int clothingId, const std::vector<SkinStyle>& styles, const std::vector<SkinLable>& labels) {
    if (Contains(BlankDefaultClothing, clothingId)) return 0;
    const ClothingEntry* row = Config<ClothingConfig>().QueryById(clothingId);
    if (!row) {
        Logger::Error(Format("查询服装分数时 未找到服装对象 ClothingId = {0}", clothingId));
        return 0;
    }
    // Gem prices are brought to the coin scale first: 10 gems count as 150 coins.
    int price = row->QueryPrice();
    if (Config<CurrencyConfig>().GetCurrencyType(row->CurrencyId) == CurrencyType::Gem)
        price = static_cast<int>(std::ceil(static_cast<float>(price) * CoinsForAGem));
    // With rarity 2 and 150 coins, worth is 0.9 * 150 = 135. A fit of 4 + 1.25 = 5.25 then gives
    // 135 * 5.25 * 0.125 = 88.59, returned as 88.
    const float worth = QualityCoefficient[std::clamp(row->Rarity, 0, 3)] * static_cast<float>(price);
    const float fit = StyleValue(*row, styles) + LabelValue(*row, labels);
    return static_cast<int>(fit * worth * DressCoinToScoreExchangeRatio);
}

// Refuses a piece that would shut out a category the task demands, or that is of a demanded
// category but lacks the demanded color label. A part that accepts anything sets no color
// condition.
static bool AllowsBeside(const ClothingEntry& piece, const std::vector<MandatoryPart>& parts) {
    const std::vector<std::string> exclusive = piece.ExclusiveCategories();
    return std::ranges::none_of(parts, [&](const MandatoryPart& part) {
        const bool isThat = CategoryConversion(part.Category) == CategoryConversion(piece.Category);
        return Contains(exclusive, part.Category) ||
               (isThat && !part.IsAny() && !Contains(piece.ColorLabels, part.Value));
    });
}

const ClothingEntry* QueryMostHelpfulPiece(const std::vector<int>& clothingIds, const DressUpTaskData& task) {
    const std::vector<SkinStyle> styles = task.Styles();
    const std::vector<SkinLable> labels = task.Labels();
    const std::vector<MandatoryPart> parts = task.Parts();
    const int level = Profile<RestaurantProfile>()->LevelId;
    // The piece's own score less that of the worn pieces it would push out, by sharing its
    // category or being excluded by it: 90 in place of 60 gains 30. A piece already worn subtracts
    // itself and so brings no gain.
    auto gain = [&](const ClothingEntry& piece) {
        int change = QueryScore(piece.Id, styles, labels);
        const std::vector<std::string> exclusive = piece.ExclusiveCategories();
        for (int id : clothingIds)
            if (const ClothingEntry* worn = Config<ClothingConfig>().QueryById(id);
                worn && (worn->Category == piece.Category || Contains(exclusive, worn->Category)))
                change -= QueryScore(id, styles, labels);
        return change;
    };
    const ClothingEntry* best = nullptr;
    // Starting at zero means a piece without a real gain is never chosen, and null is returned if
    // none has one. On a tie the earlier entry stays.
    int most = 0;
    for (const ClothingEntry& piece : Config<ClothingConfig>().AllEntries()) {
        if (piece.IsOutfit() || piece.IsBlankDefaultClothing()) continue;
        if (!styles.empty() && !Contains(styles, piece.MainStyle())) continue;
        const bool isOwned = piece.CheckIsOwned();
        // A piece she doesn't own must be on sale in the shop and unlocked at her level or below.
        if (!isOwned && (piece.Flag == -1 || !piece.IsSaleObtain() || piece.UnlockLvAtShop > level)) continue;
        // An owned piece that gains 30 weighs 60, so one from the shop must gain at least 61 to
        // replace it. From here on, most holds this weighted value and not score points.
        const int worth = gain(piece) * (isOwned ? 2 : 1);  // what costs nothing more may do a little less
        if (worth <= most || !AllowsBeside(piece, parts)) continue;
        best = &piece;
        most = worth;
    }
    return best;
}

std::string GetStyleLanguage(SkinStyle style) {
    // The text key is built from the enum name, so renaming a SkinStyle value changes which text
    // is looked up.
    return StringUtils::GetLocalizedString("CHARM_ATTRIBURE_" + ToUpper(EnumName(style)));
}

std::string CategoryConversion(const std::string& category) {
    return category == "handbag" ? "bag" : category;
}

}  // namespace Game::DressUpTaskHelper
