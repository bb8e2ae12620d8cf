// The people who appear in the home's cut-scenes.
#pragma once

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class HomeRud : public Component {  // the heroine
public:
    int CurrentHairId() const { return -1; }  // none is built yet
    CLASS(HomeRud, Component)
};

class HomeNpcController : public Component {
public:
    Handle<HomeRud> QueryHomeRud() const;  // absent when she isn't among them
    CLASS(HomeNpcController, Component)
};

}  // namespace Game
