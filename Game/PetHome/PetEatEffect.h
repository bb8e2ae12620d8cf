// Crumbs before and behind a pet that is being fed. They are made at the first meal.
//
//     _eating.Init(Need<UIGraph>("GraphPetEatEffectDown"), Need<UIGraph>("GraphPetEatEffectUp"));
//     _eating.Play(petSize).Detach();
#pragma once

#include <array>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Engine.h"

namespace Engine {
class ParticleSystem;
}

namespace Game {

class PetEatEffect : public Object {
public:
    void Init(Handle<UIGraph> down, Handle<UIGraph> up, float scale = 1) {
        _places = {down, up};
        _scale = scale;
    }
    Task<> Play(int petSize);

private:
    Task<> Load();

    std::array<Handle<UIGraph>, 2> _places;
    std::array<Handle<ParticleSystem>, 2> _particles;
    float _scale = 1;
};

}  // namespace Game
