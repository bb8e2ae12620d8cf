#include "Game/Activity/ChristmasMap/ChristmasMapPreviewWindow.h"
#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/SeasonalEvents.h"
#include "Game/Server/EventKind.h"

namespace Game {

static void GoToHolidayMap() {
    Profile<ChristmasMapProfile>()->FromCityId = Profile<RestaurantProfile>()->CurCityId();
    GoToScene(SharedConsts::SceneNameChristmasMap);
}
REGISTER(EventKind::Of<ChristmasMapProfile, ChristmasMapConfig>());
REGISTER(EventWindow::Of<ChristmasMapProfile>(GoToHolidayMap));
REGISTER(EventWindow::Of<ChristmasMapProfile>(OpenWindow<ChristmasMapPreviewWindow>, EventWindow::Preview));

}  // namespace Game
