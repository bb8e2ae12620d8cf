#include "Game/Common/Prop/ItemEntry.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

std::string ItemEntry::IconUrlOf(int id) {
    return "ui://CommonResIconPackage/icon_" + std::to_string(id);
}
std::string ItemEntry::IconUrl() const {
    return IconUrlOf(Id);
}
std::string ItemEntry::NameText() const {
    return StringUtils::GetLocalizedText(TextId);
}
std::string ItemEntry::Describe() const {
    return StringUtils::GetLocalizedText(DescriptionId);
}

Reward::Reward(const Game::ItemEntry& item, int amount) : Id(item.Id), Amount(amount) {}

const Game::ItemEntry* Reward::ItemEntry() const {
    return PersistentObjectLocator::Get<GameConfig>().QueryById<Game::ItemEntry>(Id);
}
std::string Reward::ImageUrl() const {
    const Game::ItemEntry* item = ItemEntry();
    return item ? item->IconUrl() : "";
}
bool Reward::IsCurrency() const {
    return dynamic_cast<const CurrencyEntry*>(ItemEntry()) != nullptr;
}

void TableCheck::NeedsItem(std::string_view field, int id) {
    if (!PersistentObjectLocator::Get<GameConfig>().QueryById<ItemEntry>(id))
        ReportUnknown(field, id, "no table of items");
}

}  // namespace Game
