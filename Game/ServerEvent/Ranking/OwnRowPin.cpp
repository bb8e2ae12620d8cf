/*
 * Works out where the copy of a row must lie: over the row itself, or at the edge of the list
 * beyond which the row is. SpotOf only computes, Place also moves the copy, and TravelTo animates
 * it to a new rank, scrolling the list first if need be. All heights are in the space of the
 * copy's parent; ranks count from 1, items of the list from 0.
 */
#include "Game/ServerEvent/Ranking/OwnRowPin.h"

#include <algorithm>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"

namespace Game {

float OwnRowPin::Top() const {
    return _list->ToOther(Vec2{}, *_copy->Parent()).Y;
}
// The lowest place at which the copy still fits: a list at 100 that is 600 high, with a copy of
// 80, gives 620.
float OwnRowPin::Bottom() const {
    return Top() + _list->Height() - _copy->Height();
}

static constexpr float Gap = 3;  // of a row's own picture, through which the one behind would be seen at the edges

OwnRowPin::Spot OwnRowPin::SpotOf(int rank) const {
    if (Handle<UIObject> row = _list->ItemAt(rank - 1)) {
        const float y = row->ToOther(Vec2{}, *_copy->Parent()).Y;
        // With Top 100 and Bottom 620, a row at 40 puts the copy at 97, and one at 700 at 623;
        // neither is in view.
        return {std::clamp(y, Top() - Gap, Bottom() + Gap), y >= Top() && y <= Bottom()};
    }
    bool isAbove = false;
    // The row has no object now, so the items that have one tell the side. For rank 4, which is
    // item 3, a child showing item 10 means that his row lies above. With no children it counts as
    // below.
    for (int i = 0; i < _list->ChildCount(); ++i) isAbove |= _list->ChildToItem(i) >= rank;
    return {isAbove ? Top() - Gap : Bottom() + Gap, false};
}

OwnRowPin::Spot OwnRowPin::Place(int rank) const {
    const Spot spot = SpotOf(rank);
    _copy->SetY(spot.Y);
    _copy->SetTouchable(!spot.IsInView);
    return spot;
}

Task<> TravelTo(OwnRowPin pin, int rank, Callback arrives) {
    Handle<UIComponent> copy = pin._copy;
    co_await Seconds(0.3f);
    // The window may have closed during a wait, so the copy is checked after each one before it is
    // used again.
    if (!copy) co_return;
    OwnRowPin::Spot target = pin.SpotOf(rank);
    PlaySound(SoundEffect::RankMoversIn);
    copy->Transition("ChangeRankStart").Play();
    // A target at the edge or beyond it is scrolled into view first. That moves the rows, so the
    // spot is computed again afterwards.
    if (!target.IsInView || target.Y <= pin.Top() || target.Y >= pin.Bottom()) {
        pin._list->ScrollToItem(rank - 1, true);
        co_await Seconds(0.5f);
        if (!copy) co_return;
        target = pin.SpotOf(rank);
    }
    Tween::FromTo<float>(copy.Life(), copy->Y(), target.Y, 0.5f, [copy](float y) { copy->SetY(y); });
    co_await Seconds(0.5f);
    if (!copy) co_return;
    arrives();
    copy->Transition("ChangeRankEnd").Play();
    co_await Seconds(0.3f);
    PlaySound(SoundEffect::BrickDown);
    co_await Seconds(0.2f);
}

}  // namespace Game
