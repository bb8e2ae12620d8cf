/*
 * Hooks the calendar into the game: its event configuration, its activity, the way it is opened
 * and its popup in town. Entry and popup both read the shared profile and want its data fetched
 * first.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarProfile.h"
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarWindow.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Server/DataModels/SeasonalEvents.h"
#include "Game/Server/EventKind.h"

namespace Game {

static void OpenCalendar() {
    bool hasData = IsServerInReach() && Profile<ChristmasCalendarProfile>()->IsSuccessfullyFetchedData;
    OpenUnlessOffline(hasData, OpenWindow<ChristmasCalendarWindow>);
}
REGISTER(EventKind::Of<ChristmasCalendarProfile, AdventCalendarConfig>());
REGISTER(GameActivity{[] { return Profile<ChristmasCalendarProfile>(); }});
REGISTER(EventWindow::Of<ChristmasCalendarProfile>(OpenCalendar));

// It shows itself once in each run; later its badge tells of waiting windows.
REGISTER(TownPopup::When<ChristmasCalendarWindow>([] {
    Handle<ChristmasCalendarProfile> calendar = Profile<ChristmasCalendarProfile>();
    // The window sets IsJoined when it is first shown while the event is active, and from then on
    // this condition fails.
    return calendar->GetStatus() == ActivityStatus::IsActive && calendar->IsSuccessfullyFetchedData &&
           !calendar->IsJoined;
}));

}  // namespace Game
