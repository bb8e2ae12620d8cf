// The time in which the game knows one player. It begins by itself with the boot. Choosing the cloud's progress or
// another account ends it and begins the next one from the start screen, in the same process; what any feature has in
// memory of the old player goes with it.
//
// Singletons and persistent objects belong to the session by themselves. A static that remembers the player says how it
// forgets:
//
//     REGISTER(SessionEnd{[] { g_lastGuest = 0; }});
#pragma once

#include <functional>

#include "Game/Common/Utilities/Registered.h"

namespace Game {

struct SessionEnd {
    void (*Forget)();
};

class Session {
public:
    // Saves, and starts over when this frame has ended.
    static void BeginAnew();
    // At once and without saving, as if the process had been killed. Nothing of the game may be running on the stack.
    static void End();

    // For what is made at its first use: undone at the end, the newest first.
    static void OnEnd(std::function<void()> undo);
};

}  // namespace Game
