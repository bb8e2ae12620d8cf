/*
 * Describes the colours for face and body items: which item may use which colour, and what is
 * shown for a category and colour index. Lookups go through the table's rows in order and take the
 * first match. Whatever can't be found or read ends as white, so callers always get a colour to
 * draw with.
 */
#include "Game/DressUp/Model/CustomizationColorConfig.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/Colors.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/SkinConfig.h"

namespace Game {

REGISTER_CLASS(CustomizationColorConfig);

Engine::Color CustomizationColorEntry::TryParseColorString(const std::string& colorStr) {
    if (auto color = ReadColor(colorStr)) return *color;
    Log::Error("\"" + colorStr + "\" is no colour such as #9a4f2b; white is shown");
    return White;
}
std::string CustomizationColorEntry::IconUrl() const {
    return IconLoadHelper::QueryUrl(QueryIconId());
}
// Added without the mark for new items, and saved at once.
void CustomizationColorEntry::OnRewarded(int, const Json&) const {
    Profile<ClosetProfile>()->AddItem(Id, false, true);
}
// An empty Target fits every item with UseCommonColor and no other. A Target of 5 and 8 fits just
// those two, whatever their UseCommonColor says.
bool CustomizationColorEntry::IsFor(const CustomizationEntry& item) const {
    return (item.UseCommonColor && Target.empty()) || std::ranges::count(Target, item.Id) > 0;
}

const CustomizationColorEntry* CustomizationColorConfig::QueryEntryByCategoryAndColorIndex(const std::string& category,
                                                                                           int colorIndex) const {
    for (const CustomizationColorEntry& row : Entries)
        if (row.Category == category && row.ColorIndex == colorIndex) return &row;
    return nullptr;
}

Color CustomizationColorConfig::QueryColorByCategoryAndColorIndex(const std::string& category, int colorIndex) const {
    const CustomizationColorEntry* row = QueryEntryByCategoryAndColorIndex(category, colorIndex);
    return row ? row->Color() : White;
}

Color CustomizationColorConfig::QueryHomeHairColorByCategoryAndColorIndex(const std::string& category,
                                                                          int colorIndex) const {
    const CustomizationColorEntry* row = QueryEntryByCategoryAndColorIndex(category, colorIndex);
    // A row may name another one for the hair at home. If that id isn't in the table the result is
    // white, not the row's own colour.
    if (row && row->HomeHairColorId > 0) row = QueryById(row->HomeHairColorId);
    return row ? row->Color() : White;
}

std::vector<const CustomizationColorEntry*> CustomizationColorConfig::QueryEntriesByCustomizationId(
    int customizationId) const {
    std::vector<const CustomizationColorEntry*> colors;
    const CustomizationEntry* item = Config<CustomizationConfig>().QueryById(customizationId);
    // An unknown id is logged once and gives an empty list, as the loop then skips each row.
    if (!item) Log::Error("There is no face or body item " + std::to_string(customizationId));
    for (const CustomizationColorEntry& row : Entries)
        if (item && row.IsFor(*item)) colors.push_back(&row);
    return colors;
}

// -1 passes through unchecked. For an item with the colours 2 and 5, an index of 5 stays 5, while
// 7 becomes 2, the first in the table. An item without colours gets 0.
int CustomizationColorConfig::CheckColorIndex(int customizationId, int sourceColorIndex) const {
    if (sourceColorIndex == -1) return -1;
    auto colors = QueryEntriesByCustomizationId(customizationId);
    if (std::ranges::count(colors, sourceColorIndex, &CustomizationColorEntry::ColorIndex)) return sourceColorIndex;
    return colors.empty() ? 0 : colors.front()->ColorIndex;
}

void CustomizationColorConfig::Check(TableCheck& check) const {
    for (const CustomizationColorEntry& row : Entries) {
        check.At(row);
        check.Needs<CustomizationConfig>("Target", row.Target);
        // Checked with the table, since at run time an unreadable colour would only be logged and
        // turn white.
        check.That(ReadColor(row.ColorStr) && ReadColor(row.UIColorStr), "needs two colours such as #9a4f2b");
    }
}

}  // namespace Game
