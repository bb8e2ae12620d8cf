// Everybody who appears in the home. They stand below it, so cut-scenes find them at "Root/Home/People/Rosa".
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class HomeNpc;

class HomeNpcController : public Component {
public:
    std::string Party = "Assets/Game/Decoration/Effects/Party.prefab";  // over them when the home is done

    void Init();
    void MoveIn();                 // to the room that is seen now
    Task<> Celebrate(Vec3 place);  // all who are here, side by side, under fireworks

private:
    std::vector<Handle<HomeNpc>> _people;
    CLASS(HomeNpcController, Component, Party)
};

}  // namespace Game
