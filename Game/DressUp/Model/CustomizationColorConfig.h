// The colours that hair, eyes, skin and make-up come in. They are owned like clothes, and only owned ones are offered.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Math.h"
#include "Game/Common/Prop/ItemEntry.h"

namespace Game {

struct CustomizationEntry;

struct CustomizationColorEntry : ItemEntry {
    int Flag = 0;  // -1: not offered any more
    std::string Category;
    int ColorIndex = 0;       // within the category; what a worn item remembers
    std::string ColorStr;     // of the art, as #rrggbb
    std::string UIColorStr;   // in the wardrobe
    std::vector<int> Target;  // the items that it is for; none: common to the category
    int DisplayOrder = 0;
    bool InitializeOwn = false;
    int IconId = 0;           // whose icon it has; its own below 1
    int HomeHairColorId = 0;  // the colour of her hair at home; this one at 0

    Engine::Color Color() const { return TryParseColorString(ColorStr); }
    Engine::Color UIColor() const { return TryParseColorString(UIColorStr); }
    static Engine::Color TryParseColorString(const std::string& colorStr);  // white, and logged, when it is none
    int QueryIconId() const { return IconId >= 1 ? IconId : Id; }
    std::string IconUrl() const override;
    std::string QueryIconPath() const { return IconUrl(); }
    void OnRewarded(int amount = 1, const Json& param = {}) const override;  // into the closet, never as new
    bool IsFor(const CustomizationEntry& item) const;                        // its category aside

    CLASS(CustomizationColorEntry, ItemEntry, Flag, Category, ColorIndex, ColorStr, UIColorStr, Target, DisplayOrder,
          InitializeOwn, IconId, HomeHairColorId)
};

class CustomizationColorConfig : public DataCollection<CustomizationColorEntry> {
public:
    const CustomizationColorEntry* QueryEntryByCategoryAndColorIndex(const std::string& category, int colorIndex) const;
    // White when there is no such colour.
    Color QueryColorByCategoryAndColorIndex(const std::string& category, int colorIndex) const;
    Color QueryHomeHairColorByCategoryAndColorIndex(const std::string& category, int colorIndex) const;
    std::vector<const CustomizationColorEntry*> QueryEntriesByCustomizationId(int customizationId) const;
    // The same index if the item offers it, else the item's first one, else 0. -1, no colour at all, stays.
    int CheckColorIndex(int customizationId, int sourceColorIndex) const;
    void Check(TableCheck& check) const override;
    CLASS(CustomizationColorConfig, DataCollection<CustomizationColorEntry>)
};

}  // namespace Game
