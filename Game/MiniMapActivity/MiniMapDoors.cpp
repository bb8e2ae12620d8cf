#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MiniMapActivity/MiniMapMainWindow.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"

namespace Game {

static void OpenEventRestaurants() {
    if (!Profile<MiniMapProfile>()->EventConfig) return OpenUnlessOffline(false, OpenWindow<MiniMapMainWindow>);
    OpenAfterStory("ClickMiniMapButton", OpenWindow<MiniMapMainWindow>);
}
REGISTER(EventWindow{"food_festival", OpenEventRestaurants});

}  // namespace Game
