// Keeps the player's own row in view: a copy of it lies over the list, where his row is, or at the edge behind which it
// is. When he has climbed, the copy travels:
//
//     co_await TravelTo(_pin, rank, [this] { ShowNewPlace(); });
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Engine.h"

namespace Game {

class OwnRowPin {
public:
    struct Spot {
        float Y = 0;  // beside the copy
        bool IsInView = false;
    };

    OwnRowPin() = default;
    OwnRowPin(Handle<UIList> list, Handle<UIComponent> copy) : _list(list), _copy(copy) {}

    Spot SpotOf(int rank) const;
    Spot Place(int rank) const;  // puts the copy there; it takes touches only while the row itself can't
    float Top() const;
    float Bottom() const;

    // The copy has the transitions ChangeRankStart and ChangeRankEnd. It arrives when it lies over its new place.
    friend Task<> TravelTo(OwnRowPin pin, int rank, Callback arrives);

private:
    Handle<UIList> _list;
    Handle<UIComponent> _copy;
};
Task<> TravelTo(OwnRowPin pin, int rank, Callback arrives);

}  // namespace Game
