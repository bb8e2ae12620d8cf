/*
 * Tells whether wearable things are still new, reading the closet's NewClothes afresh for each
 * question. A badge is turned into a type and group by the same table that turns a type and group
 * into a badge, so the two directions agree.
 */
#include "Game/DressUp/DressUpRedPointDataCtrl.h"

#include <algorithm>

#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventType.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/SkinConfig.h"

namespace Game {
namespace {

struct Tabs {
    DressUpTargetType Type;
    RedPointEventType First;
    int Count;
};
// Each row covers a run of consecutive event values, starting at First for group 1. The enum must
// keep these runs unbroken and apart, because both lookups below only add and subtract.
constexpr Tabs TabsWithBadges[] = {
    {DressUpTargetType::Clothing, RedPointEventType::DressUpClothingGroup_1, 8},
    {DressUpTargetType::Customization, RedPointEventType::DressUpCustomizationGroup_1, 6},
    {DressUpTargetType::PetClothing, RedPointEventType::DressUpPetClothingGroup_1, 1},
};

DressUpTargetType TypeOf(const SkinEntry& row) {
    if (row.IsClothing()) return DressUpTargetType::Clothing;
    // Whatever is neither clothing nor pet clothing counts as customization.
    return row.IsPetClothing() ? DressUpTargetType::PetClothing : DressUpTargetType::Customization;
}

}  // namespace

bool DressUpRedPointDataCtrl::QueryRedPointStatusById(int id) const {
    return std::ranges::count(Profile<ClosetProfile>()->NewClothes, id) > 0;
}

bool DressUpRedPointDataCtrl::QueryRedPointStatusByTypeAndGroup(DressUpTargetType type, int group) const {
    const std::vector<int>& news = Profile<ClosetProfile>()->NewClothes;
    if (type == DressUpTargetType::None) return !news.empty();
    return std::ranges::any_of(news, [&](int id) {
        const auto* row = PersistentObjectLocator::Get<GameConfig>().QueryById<SkinEntry>(id);
        // Ids without a row in the config are passed over.
        return row && TypeOf(*row) == type && row->Group == group;
    });
}

RedPointEventType DressUpRedPointDataCtrl::QueryRedPointEventType(DressUpTargetType type, int group) const {
    // Clothing group 3 gives DressUpClothingGroup_1 + 2; groups 0 and 9 lie outside its eight tabs
    // and give None.
    for (const Tabs& tabs : TabsWithBadges)
        if (tabs.Type == type && group >= 1 && group <= tabs.Count)
            return static_cast<RedPointEventType>(static_cast<int>(tabs.First) + group - 1);
    return RedPointEventType::None;
}

bool DressUpRedPointDataCtrl::QueryRedPointStatusByRedPointEventType(RedPointEventType eventType) const {
    for (const Tabs& tabs : TabsWithBadges) {
        const int group = static_cast<int>(eventType) - static_cast<int>(tabs.First) + 1;
        if (group >= 1 && group <= tabs.Count) return QueryRedPointStatusByTypeAndGroup(tabs.Type, group);
    }
    // An event outside the runs stands for the whole closet and is lit by anything new.
    return QueryRedPointStatusByTypeAndGroup(DressUpTargetType::None, 0);
}

}  // namespace Game
