// The clothing shop.
#pragma once

#include <string>

#include "Engine/Core/Fields.h"
#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

ENUM(OpenDressUpShopWindowType, None, DressUpTask)

struct DressUpShopWindowData {
    bool IsInitShowCharacter = true;  // else the heroine stays hidden until a story has ended
    std::string DefaultDisplayGroup;  // name of a DressUpShopSkinGroup; empty: the first
    bool ImmediateUseChooseSkin = false;
    bool IsGuideOpen_3220238 = false;
    Game::OpenDressUpShopWindowType OpenDressUpShopWindowType = Game::OpenDressUpShopWindowType::None;
};

class DressUpShopWindow : public UnbuiltWindow<DressUpShopWindowData> {
    WINDOW(DressUpShopWindow)
};

}  // namespace Game
