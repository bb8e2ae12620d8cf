// Pictures that exist only in the game, for a layout's loaders: icon=heroine://bust asks whoever has registered
//
//     REGISTER(LoaderPictures{"heroine://", PortraitOfHeroine});
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Engine.h"

namespace Engine {
class Sprite;
}

namespace Game {

struct LoaderPictures {
    std::string Prefix;
    std::function<Task<std::shared_ptr<Sprite>>(std::string url)> Find;
};

}  // namespace Game
