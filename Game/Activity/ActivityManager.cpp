#include "Game/Activity/ActivityManager.h"

#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Game/Activity/BaseActivity.h"
#include "Game/Activity/Entity/IActivityScore.h"
#include "Game/Activity/Entity/IActivityScoreInLevel.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/NotBuilt.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/InGameEvent.h"

namespace Game {

REGISTER_CLASS(ActivityManager);

void ActivityManager::Init() {
    NotBuilt("ActivityManager::Init");
}

Task<> ActivityManager::GetAllServerActivityData() {
    constexpr double PatienceSeconds = 2;
    GetInGameEventRequest request;
    std::vector<Handle<ServerActivity>> asking;
    for (const Handle<IActivity>& activity : Activities()) {
        auto scheduled = activity.As<ServerActivity>();
        if (!scheduled || !scheduled->NeedUpdateData()) continue;
        asking.push_back(scheduled);
        request.QueryEvents[scheduled->GetActivityName()] = -1;
    }
    if (asking.empty() || !ServerExchange::HasServer()) co_return;
    request.UserId = LoginUtils::GetBackendId();
    request.LevelPlayed = Profile<RestaurantProfile>()->MaxPassLvl();

    auto isAnswered = std::make_shared<bool>(false);
    ServerHttpApi::GetInGameEvents(
        request,
        [asking, isAnswered](const std::optional<GetInGameEventsResult>& result) {
            *isAnswered = true;
            if (!result) return;
            for (const Handle<ServerActivity>& activity : asking) {
                if (!activity) continue;
                auto event =
                    std::ranges::find(result->InGameEvents, activity->GetActivityName(), &InGameEvent::ActivityName);
                Guarded("taking over an event", [&] {
                    activity->OnServerDataFetched(event == result->InGameEvents.end() ? nullptr : &*event);
                });
            }
        },
        [isAnswered](const ResultError& error) {
            Log::Warn("[Events] " + error.ErrorMessage);
            *isAnswered = true;
        });
    const double end = Clock::Time() + PatienceSeconds;
    co_await Until([isAnswered, end] { return *isAnswered || Clock::Time() >= end; });
}

static Task<> AskForEvents() {
    return PersistentObjectLocator::Get<ActivityManager>().GetAllServerActivityData();
}
REGISTER(TownVisit{TownVisit::Building, AskForEvents});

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
