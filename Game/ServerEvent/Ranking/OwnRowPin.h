// Keeps the player's own row in view: a copy of it lies over the list, where his row is, or at the edge behind which it
// is.
#pragma once

#include "Engine/Toolkit/UIList.h"
#include "Game/Engine.h"

namespace Game {

class RankRow;

class OwnRowPin {
public:
    struct Spot {
        float Y = 0;  // beside the copy
        bool IsInView = false;
    };

    OwnRowPin() = default;
    OwnRowPin(Handle<UIList> list, Handle<RankRow> copy) : _list(list), _copy(copy) {}

    Spot SpotOf(int rank) const;
    Spot Place(int rank) const;  // puts the copy there; it takes touches only while the row itself can't
    float Top() const;
    float Bottom() const;

private:
    Handle<UIList> _list;
    Handle<RankRow> _copy;
};

}  // namespace Game
