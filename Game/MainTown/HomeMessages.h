// From the town to the home and back.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Game {

// Declared only, since the message below carries no more than a handle to it.
class ThePop;

namespace MessageKey {
// Number, name and, where a message carries something, its type. HomeBuilding_MoveToHomeScene asks
// for the walk to the house; HomeBuilding_SwitchToHomeScene follows when that is over.
NUMBERED_MESSAGE(4, Mian_Initialized)
NUMBERED_MESSAGE(29, ScenesBridge_Show)
NUMBERED_MESSAGE(30, ScenesBridge_Hide)
NUMBERED_MESSAGE(31, ScenesBridge_HomeRootShowd)
NUMBERED_MESSAGE(40, HomeBuilding_BackToTownCity)
NUMBERED_MESSAGE(41, HomeBuilding_SwitchToHomeScene)
NUMBERED_MESSAGE(42, HomeBuilding_BackToHomeRoot)
NUMBERED_MESSAGE(43, HomeBuilding_MoveToHomeScene)
NUMBERED_MESSAGE(44, MainTown_ClickBuilding)
NUMBERED_MESSAGE(45, MainTown_Ads_RemoveLiveAdPopsGoList, Handle<ThePop>)
NUMBERED_MESSAGE(46, MainTown_Ads_RefreshAdPopsGoList)
}  // namespace MessageKey

}  // namespace Game
