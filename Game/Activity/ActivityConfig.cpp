#include "Game/Activity/ActivityConfig.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"

namespace Game {

REGISTER_CLASS(ActivityConfig);

const ActivityEntry* ActivityConfig::Find(std::string_view name) const {
    for (const ActivityEntry& entry : Entries)
        if (entry.ActivityName == name) return &entry;
    return nullptr;
}

std::string ActivityConfig::GetDesTextIdByActivityName(std::string_view name) const {
    if (const ActivityEntry* entry = Find(name)) return entry->DesTextId;
    Log::Error(Format("[ActivityConfig GetDesTextIdByActivityName] activityName:{0} is not exist!!!", name));
    return "";
}

MenuType ActivityConfig::GetMenuTypeByActivityName(std::string_view name) const {
    const ActivityEntry* entry = Find(name);
    return entry ? entry->MenuType : MenuType::None;
}

int ActivityConfig::GetSortPriority(std::string_view name) const {
    const ActivityEntry* entry = Find(name);
    return entry ? entry->Sort : 0;
}

}  // namespace Game
