#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/WorldMap/WorldMapSceneController.h"

namespace Game {

REGISTER(HudFeature{"BtnMap", Systems::WorldMap, [] {
                        if (!AssetUpdateHelper::Instance().CheckExtendAssetIsLackAndDownload())
                            GoToScene(SharedConsts::SceneNameWorldMap);
                    }});

}  // namespace Game
