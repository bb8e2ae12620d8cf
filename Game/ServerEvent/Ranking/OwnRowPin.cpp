#include "Game/ServerEvent/Ranking/OwnRowPin.h"

#include <algorithm>

#include "Game/ServerEvent/Ranking/RankRow.h"

namespace Game {

float OwnRowPin::Top() const {
    return _list->ToOther(Vec2{}, *_copy->Parent()).Y;
}
float OwnRowPin::Bottom() const {
    return Top() + _list->Height() - _copy->Height();
}

OwnRowPin::Spot OwnRowPin::SpotOf(int rank) const {
    bool isAbove = false;
    for (const Handle<RankRow>& row : _list->ChildrenOf<RankRow>()) {
        if (!row->IsVisible()) continue;
        isAbove |= row->Rank() > rank;
        if (row->Rank() != rank) continue;
        const float y = row->ToOther(Vec2{}, *_copy->Parent()).Y;
        return {std::clamp(y, Top(), Bottom()), y >= Top() && y <= Bottom()};
    }
    return {isAbove ? Top() : Bottom(), false};
}

OwnRowPin::Spot OwnRowPin::Place(int rank) const {
    const Spot spot = SpotOf(rank);
    _copy->SetY(spot.Y);
    _copy->SetTouchable(!spot.IsInView);
    return spot;
}

}  // namespace Game
