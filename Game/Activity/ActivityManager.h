// All events of the game. An event joins from its own file:
//
//     REGISTER(GameActivity{[] { return Profile<SailingProfile>(); }});
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Stage/DataObject.h"
#include "Game/Activity/Entity/IActivity.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Engine.h"

namespace Game {

class IActivityScore;
class IActivityScoreInLevel;
struct GetInGameEventRequest;
struct InGameEvent;

struct GameActivity {
    std::function<Handle<IActivity>()> Get;
};

class ActivityManager : public DataObject {
public:
    void Init();  // at the boot
    // Asks the event server about everything that wants to know. Ends with the answer, or after two seconds without
    // one; a late answer still counts.
    Task<> GetAllServerActivityData();

    std::vector<Handle<IActivity>> Activities() const;  // by priority
    template <class T>
    Handle<T> GetActivity(std::string_view name = {}) const {  // the first one of the class, and of the name if given
        for (const Handle<IActivity>& activity : Activities())
            if (name.empty() || activity->GetActivityName() == name)
                if (Handle<T> found = activity.template As<T>()) return found;
        return nullptr;
    }
    // Those that have something to show in the town's side menus now.
    std::vector<Handle<IActivity>> GetAllCanShowEnterRightMenuActivity() const { return Shown(MenuType::Right); }
    std::vector<Handle<IActivity>> GetAllCanShowEnterDownMenuActivity() const { return Shown(MenuType::Down); }

    // The event that shows a score of its own in levels; absent when none does.
    Handle<IActivityScoreInLevel> GetShowInGameActivity() const;
    // Those that have earned a score in this level and show it when the level is won.
    std::vector<Handle<IActivityScore>> GetAllShowInGameWinActivity() const;

    CLASS(ActivityManager, DataObject)

private:
    using Events = std::vector<Handle<IActivity>>;
    static Task<> AskAbout(Events asking, GetInGameEventRequest request);
    static void TakeOver(const Events& asking, const std::vector<InGameEvent>& events);
    static void FetchAssets(const Events& asking, const std::vector<InGameEvent>& events);
    Events Shown(MenuType menu) const;
};

}  // namespace Game
