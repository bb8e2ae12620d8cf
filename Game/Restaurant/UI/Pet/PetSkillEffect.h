// Rays of light fly from the pet to what it helps; the help itself comes with them:
//
//     ShowPetSkillEffect(place, [place] { if (place) place->SpeedUp(); });
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Engine.h"

namespace Engine {
class SceneObject;
}

namespace Game {

void ShowPetSkillEffect(const Handle<SceneObject>& target, const Callback& onArrival = {});

}  // namespace Game
