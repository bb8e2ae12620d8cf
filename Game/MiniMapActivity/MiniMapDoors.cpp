#include <algorithm>

#include "Game/Activity/EventWindow.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MiniMapActivity/MiniMapMainWindow.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/Server/DataModels/SeasonalEvents.h"
#include "Game/Server/EventKind.h"

namespace Game {

static void OpenEventRestaurants() {
    if (!Profile<MiniMapProfile>()->EventConfig) return OpenUnlessOffline(false, OpenWindow<MiniMapMainWindow>);
    OpenAfterStory("ClickMiniMapButton", OpenWindow<MiniMapMainWindow>);
}
REGISTER(EventKind::Of<MiniMapProfile, MiniMapConfig>());
REGISTER(EventWindow::Of<MiniMapProfile>(OpenEventRestaurants));

static void WalkOnWithWins(Deed deed, const DeedDetails&) {
    if (deed != Deed::WonLevel || !Level()->Rules().LiesOnEventMap || !Level()->LevelInfo()->CheckIsMiniMap()) return;
    Handle<MiniMapProfile> map = Profile<MiniMapProfile>();
    int region = Level()->LevelInfo()->Region();
    std::vector<int> restaurants = map->GetFestivalRestaurants();
    if (map->GetStatus() != ActivityStatus::Unavailable && std::ranges::find(restaurants, region) != restaurants.end())
        map->AddProgress(region);
}
REGISTER(DeedCounter{5, WalkOnWithWins});

}  // namespace Game
