#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class UIObject;
}

namespace Game {

enum class DressUpShopSkinGroup : int;
struct SkinEntry;

namespace MessageKey {
NUMBERED_MESSAGE(174, DressUp_EnlargeCharacter, float)  // how large, 1 is all of her
NUMBERED_MESSAGE(175, DressUp_NarrowCharacter, float)  // how large, 1 is all of her
NUMBERED_MESSAGE(176, DressUp_ShowPutOnEffect, const SkinEntry*)
NUMBERED_MESSAGE(177, DressUpWindow_ShowSkinLockTips)
NUMBERED_MESSAGE(178, DressUpShop_OnClose)
NUMBERED_MESSAGE(179, DressUpShop_OnShow)
NUMBERED_MESSAGE(180, DressUpShop_ShowSkinLockTips, const SkinEntry*, Handle<UIObject>)
}  // namespace MessageKey

}  // namespace Game
