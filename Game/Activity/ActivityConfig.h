// The events of the game by name: where their entries stand in the town's menus, and what is written there.
#pragma once

#include <string>
#include <string_view>

#include "Game/Activity/Entity/IActivity.h"
#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct ActivityEntry : DataEntry {
    std::string ActivityName;
    int Sort = 0;           // the lowest first
    std::string DesTextId;  // stands under the entry's icon instead of the time that is left
    Game::MenuType MenuType = Game::MenuType::None;

    CLASS(ActivityEntry, DataEntry, ActivityName, Sort, DesTextId, MenuType)
};

class ActivityConfig : public DataCollection<ActivityEntry> {
public:
    std::string GetDesTextIdByActivityName(std::string_view name) const;  // empty, and logged, without a row
    MenuType GetMenuTypeByActivityName(std::string_view name) const;      // None without a row
    int GetSortPriority(std::string_view name) const;                     // 0 without a row

    CLASS(ActivityConfig, DataCollection<ActivityEntry>)

private:
    const ActivityEntry* Find(std::string_view name) const;
};

}  // namespace Game
