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
    std::string Party = "Assets/Game/Decoration/Effects/Party.prefab";  // over them when something is done
    std::string Feast;                                                  // the table for the end of it all

    void Init();
    void MoveIn();                 // to the room that is seen now
    Task<> Cheer(Vec3 place);      // all who are here are glad about a room
    Task<> Celebrate(Vec3 place);  // all who can come sit down at a laid table; it stays until EndFeast
    void EndFeast();

private:
    Task<> LightFireworks(Vec3 place);
    Task<> LayTable(Vec3 place, std::vector<float> seats);

    std::vector<Handle<HomeNpc>> _people;
    Handle<SceneObject> _feast;
    CLASS(HomeNpcController, Component, Party, Feast)
};

}  // namespace Game
