// What lies over the town while the player looks around: his money, the menus, the button to the next level. The town
// opens it when the player has arrived, and waits for it before it shows anything else. Whoever draws it derives from
// ITownDisplay and joins with one line:
//
//     REGISTER(TownDisplayDoor{[]() -> Task<Handle<ITownDisplay>> { co_return co_await Windows().Open<MainMapWindow>();
//     }});
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Engine.h"

namespace Game {

class ITownDisplay {
public:
    virtual ~ITownDisplay() = default;
    virtual bool HasShown() const { return true; }  // it has come in, and nothing on it still moves
    virtual void HideByDialogue() {}                // for a story; it stays open
    virtual void ShowAfterDialogue() {}
    virtual Task<> CheckUnlockSystemButton() { return {}; }  // ends when the new features have shown themselves
    virtual void CheckShowActivityGetScore() {}              // what the last level earned in events
};

struct TownDisplayDoor {
    Task<Handle<ITownDisplay>> (*Open)();
};

// A newly earned key flies to the restaurant that it will open, or to the map.
struct KeyFlightDoor {
    Task<> (*Fly)();  // ends when it has landed
};

}  // namespace Game
