// The badge that says how far a pet has come; its colour says how rare the pet is.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class PetHomeLevelItem : public UIComponent {
public:
    void SetData(int level, int rarity);
};

}  // namespace Game
