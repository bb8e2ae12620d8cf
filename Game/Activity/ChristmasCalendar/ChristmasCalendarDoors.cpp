#include "Game/Activity/ChristmasCalendar/ChristmasCalendarProfile.h"
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarWindow.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Server/DataModels/SeasonalEvents.h"
#include "Game/Server/EventKind.h"

namespace Game {

static void OpenCalendar() {
    bool hasData = IsServerInReach() && Profile<ChristmasCalendarProfile>()->IsSuccessfullyFetchedData;
    OpenUnlessOffline(hasData, OpenWindow<ChristmasCalendarWindow>);
}
REGISTER(EventKind::Of<ChristmasCalendarProfile, AdventCalendarConfig>());
REGISTER(EventWindow::Of<ChristmasCalendarProfile>(OpenCalendar));

}  // namespace Game
