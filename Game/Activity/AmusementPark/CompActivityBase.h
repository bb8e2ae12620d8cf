// A card of the activity centre. It looks at the clock each second, so it is right also when something begins or ends
// while the player reads it.
#pragma once

#include <string>

#include "Engine/Data/DateTime.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class CompActivityBase : public UIComponent {
public:
    static constexpr float Pause = 0.05f;  // between two cards that come or go

    void Show(float delay);
    void Hide(float delay);
    virtual void CheckGuide() {}
    virtual void RefreshUI() = 0;

protected:
    void Begin();  // unseen until it is shown
    // "Ends in 2h 5m"; the last second counts as one.
    static std::string Countdown(const char* key, double seconds);
};

}  // namespace Game
