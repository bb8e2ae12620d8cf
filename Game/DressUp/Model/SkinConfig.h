// Everything wearable: clothes, looks and their colours, each in a table of its own.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/Prop/ItemEntry.h"

namespace Game {

struct SkinEntry : ItemEntry {
    int Rarity = 0;                                                      // to 3
    void OnRewarded(int amount, const Json& param = {}) const override;  // into the closet
    CLASS(SkinEntry, ItemEntry, Rarity)
};

struct ClothingEntry : SkinEntry {
    std::vector<int> Collection;  // the pieces of an outfit
    std::string Category;         // where it is worn: "backpart", "floating" …
    bool IsOutfit() const { return !Collection.empty(); }
    CLASS(ClothingEntry, SkinEntry, Collection, Category)
};

struct CustomizationEntry : SkinEntry {
    CLASS(CustomizationEntry, SkinEntry)
};

struct CustomizationColorEntry : ItemEntry {
    std::vector<int> Target;  // what it can colour
    int IconId = 0;           // whose icon it has; its own below 1
    int QueryIconId() const { return IconId >= 1 ? IconId : Id; }
    void OnRewarded(int amount, const Json& param = {}) const override;
    CLASS(CustomizationColorEntry, ItemEntry, Target, IconId)
};

class ClothingConfig : public DataCollection<ClothingEntry> {
    CLASS(ClothingConfig, DataCollection<ClothingEntry>)
};
class CustomizationConfig : public DataCollection<CustomizationEntry> {
    CLASS(CustomizationConfig, DataCollection<CustomizationEntry>)
};
class CustomizationColorConfig : public DataCollection<CustomizationColorEntry> {
    CLASS(CustomizationColorConfig, DataCollection<CustomizationColorEntry>)
};

}  // namespace Game
