#include "Game/Activity/ActivityManager.h"

#include <algorithm>

#include "Game/Activity/Entity/IActivityScore.h"
#include "Game/Activity/Entity/IActivityScoreInLevel.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(ActivityManager);

void ActivityManager::Init() {
    NotBuilt("ActivityManager::Init");
}

// Two of the same priority go by name, since files register in no certain order.
std::vector<Handle<IActivity>> ActivityManager::Activities() const {
    std::vector<Handle<IActivity>> activities;
    for (const GameActivity& registered : Registered<GameActivity>::All())
        if (Handle<IActivity> activity = registered.Get()) activities.push_back(activity);
    std::ranges::sort(activities, {}, [](const Handle<IActivity>& activity) {
        return std::pair(activity->GetMenuPriority(), activity->GetActivityName());
    });
    return activities;
}

std::vector<Handle<IActivity>> ActivityManager::Shown(MenuType menu) const {
    std::vector<Handle<IActivity>> shown = Activities();
    std::erase_if(shown, [menu](const Handle<IActivity>& activity) {
        return activity->GetMenuType() != menu || !activity->CanDisplayMenu();
    });
    return shown;
}

Handle<IActivityScoreInLevel> ActivityManager::GetShowInGameActivity() const {
    NotBuilt("ActivityManager::GetShowInGameActivity");
    return nullptr;
}

std::vector<Handle<IActivityScore>> ActivityManager::GetAllShowInGameWinActivity() const {
    NotBuilt("ActivityManager::GetAllShowInGameWinActivity");
    return {};
}

}  // namespace Game
