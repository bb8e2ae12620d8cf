// The player's heroine where a template wants her, as she looks now. She is a clone, so nobody has to give her back:
//
//     object Woman position=9,-7
//         HeroineFigure Animation=surprised
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class HeroineFigure : public Component {
public:
    std::string Animation = "idle";  // without the name of her pose
    bool IsFlipX = false;            // she looks to the left

protected:
    void OnStart() override;

private:
    Task<> Come();

    CLASS(HeroineFigure, Component, Animation, IsFlipX)
};

}  // namespace Game
