// What a figure wears while it is being dressed, and what it remembers: things that another choice has pushed out and
// that come back when their place is free again. Each list holds at most one thing of a category, the latest last.
#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "Game/DressUp/Model/WornItems.h"

namespace Game {

template <class Item>
class WornList {
public:
    const std::vector<Item>& Items() const { return _items; }
    void Set(std::vector<Item> items) { _items = std::move(items); }
    void Clear() { _items.clear(); }

    const Item* Get(const std::string& category) const {
        auto found = Find(category);
        return found == _items.end() ? nullptr : &*found;
    }
    void Put(const Item& item) {  // in place of whatever that category had
        Remove(item.QueryCategory());
        _items.push_back(item);
    }
    void Remove(const std::string& category) {
        std::erase_if(_items, [&](const Item& item) { return item.QueryCategory() == category; });
    }
    std::optional<Item> Take(const std::string& category) {
        auto found = Find(category);
        if (found == _items.end()) return std::nullopt;
        Item item = *found;
        _items.erase(found);
        return item;
    }

private:
    auto Find(const std::string& category) const {
        return std::ranges::find_if(_items, [&](const Item& item) { return item.QueryCategory() == category; });
    }
    std::vector<Item> _items;
};

struct DressUpData {
    WornList<ClothingItem> InUseClothingItems, StagedClothingItems;
    WornList<PetClothingItem> InUsePetClothingItems, StagedPetClothingItems;
    WornList<CustomizationItem> InUseCustomizationItems, StagedCustomizationItems;
};

}  // namespace Game
