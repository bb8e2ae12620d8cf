// A present on the check-in's bar: it waits until the guild has so many points, wobbles until it is claimed, and stays
// open then. It claims nothing itself, but asks for it.
#pragma once

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class CompProgressGiftItem : public UIComponent {
public:
    int StagePoint = 0;

    void Initialize(int stagePoint, int index, int pointMax, bool hasClaimed);  // the index counts from 0
    void SetGiftState(int checkinProgress, int index);
    void SetGiftClaimed();

private:
    void ShowBox();
    int _picture = 1;
    bool _hasClaimed = false;
};

}  // namespace Game
