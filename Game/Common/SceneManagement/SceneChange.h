// What features have to do while one scene gives way to another:
//
//     REGISTER(SceneChange{SceneChange::Leaving, PutHeroineAway});
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Engine.h"

namespace Game {

struct SceneChange {
    enum Moment {
        Start,  // a scene that no other one led to; the game is ready and nothing is built yet
        BeforeLoadingScreen,
        Leaving
    };
    Moment At;
    Task<> (*Act)();

    static Task<> Run(Moment moment);  // all of them, one after the other
};

}  // namespace Game
