// What features do each time the player comes to the town. Windows that open by themselves have a queue of their own:
// TownPopups.h.
//
//     REGISTER(TownVisit{TownVisit::Arrived, CountPuzzleLogin});
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Common/Utilities/Registered.h"
#include "Game/Engine.h"

namespace Game {

struct TownVisit {
    enum Moment {
        Building,  // behind the loading picture
        Arrived,   // the town is there and nothing has opened yet
        Lessons,   // whoever still has a guide to offer
        Settled    // everything else is over; the player looks around
    };
    Moment At;
    Task<> (*Act)();

    static Task<> Run(Moment moment);  // all of them, one after the other; an error ends only its own
};

}  // namespace Game
