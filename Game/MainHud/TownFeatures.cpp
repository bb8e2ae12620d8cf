// What can be reached from the town.
#include "Game/Activity/AmusementPark/ActivityCenterWindow.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/DailyTasks/DailyTasksWindow.h"
#include "Game/Decoration/HomeSceneController.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/DressUpTask/UI/DressUpTaskMainWindow.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/MailBox/MailWindow.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/MainTown/HomeMessages.h"
#include "Game/PetHome/PetHomeWindow.h"
#include "Game/ServerEvent/GlobalRank/GlobalRankWindow.h"
#include "Game/WorldMap/WorldMapSceneController.h"

namespace Game {

using enum RedPointEventType;

// When CheckExtendAssetIsLackAndDownload returns true, the press ends here and the town stays;
// only false leads on to the world map.
static void OpenMap() {
    if (!AssetUpdateHelper::Instance().CheckExtendAssetIsLackAndDownload()) GoToScene(SharedConsts::SceneNameWorldMap);
}
// The town walks there.
static void GoHome() {
    // HomeBuilding answers this message: it walks the camera to its roof and then sends
    // HomeBuilding_SwitchToHomeScene, on which the scene changes. So nothing is loaded from here.
    Messages().DispatchMessage(MessageKey::HomeBuilding_MoveToHomeScene);
}
static void OpenPets() {
    UIWindowHelper::OpenPetHomeWindow();
}
static void OpenGuild() {
    UIWindowHelper::OpenGuildWindow();
}

// A row names the window or scene it leads to, then the button, a number and the function that
// opens it. The function is handed over, not called, so nothing opens while the rows register. A
// last argument, where there is one, is a RedPointEventType; the using enum above lets it stand
// without its prefix.
REGISTER(HudFeatureFor<WorldMapSceneController>("BtnMap", 401001, OpenMap));
// This row takes OpenWindowOnline where the mailbox, the shop and the daily tasks take OpenWindow.
REGISTER(HudFeatureFor<GlobalRankWindow>("BtnRank", 401021, OpenWindowOnline<GlobalRankWindow>));
REGISTER(HudFeatureFor<MailWindow>("BtnMailbox", 401025, OpenWindow<MailWindow>, MainMailBtn));
REGISTER(HudFeatureFor<DressUpShopWindow>("BtnClothingStore", 401010, OpenWindow<DressUpShopWindow>, DressUpShop));
REGISTER(HudFeatureFor<PetHomeWindow>("BtnPet", 401004, OpenPets, Main_PetBtn));
REGISTER(HudFeatureFor<GuildCenterWindow>("BtnGuild", 401007, OpenGuild, GuildEntrance));
REGISTER(HudFeatureFor<ActivityCenterWindow>("BtnAmusementPark", 401006, UIWindowHelper::OpenAmusementParkWindow,
                                             AmusementPark));
REGISTER(HudFeatureFor<DailyTasksWindow>("BtnDailyTask", 401018, OpenWindow<DailyTasksWindow>,
                                         DailyTasksAndAchievementBtn));
// The type here is a scene controller, not a window, so the generic window openers don't fit and
// GoHome stands in their place.
REGISTER(HudFeatureFor<HomeSceneController>("BtnHome", 401005, GoHome, Main_HomeBtn));
REGISTER(HudFeatureFor<DressUpTaskMainWindow>("BtnDressUpTask", 401024, UIWindowHelper::OpenDressUpTaskMainWindow));

}  // namespace Game
