#include "Game/Common/GameComponent/HUD/CommonHudComponent.h"

#include "Engine/Motion/Tween.h"

namespace Game {
namespace {

// Towards which edges the kinds of slides lead, in the order of their names.
constexpr Vec2 Sides[] = {{0, 0}, {0, -1}, {-1, 0}, {1, 0}, {-1, -1}, {1, -1}};

// Where the slide doesn't lead, the bar stays: its window may have moved it.
Vec2 Along(Vec2 side, Vec2 moved, Vec2 place) {
    return {side.X != 0 ? moved.X : place.X, side.Y != 0 ? moved.Y : place.Y};
}

}  // namespace

Vec2 CommonHudComponent::HiddenPlace(Vec2 side) const {
    float right = Parent() ? Parent()->Width() : 0;
    return {side.X > 0 ? right + AdditionalOffset : -(Width() + AdditionalOffset), -(Height() + AdditionalOffset)};
}

void CommonHudComponent::Slide(Vec2 from, Vec2 to, float seconds, Callback complete) {
    SetPosition(from);
    Tween::FromTo<Vec2>(this, from, to, seconds, [this](Vec2 place) { SetPosition(place); })
        .OnComplete(std::move(complete));
}

void CommonHudComponent::Show(ShowAnimType type, bool showLatestData, bool resetStartPos, float animTime,
                              Callback complete) {
    Tween::KillAllOf(this);
    if (!_sourcePos) InitPos();
    if (showLatestData) ImmediatelyChangeAllDisplay();
    SetVisible(true);
    if (type == ShowAnimType::None) return SetPosition(*_sourcePos);
    Vec2 side = Sides[static_cast<int>(type)], place = Position();
    Vec2 from = resetStartPos ? Along(side, HiddenPlace(side), place) : place;
    Slide(from, Along(side, *_sourcePos, place), animTime, std::move(complete));
}

void CommonHudComponent::Hide(HideAnimType type, bool resetStartPos, float animTime, Callback complete) {
    Tween::KillAllOf(this);
    if (!_sourcePos) InitPos();
    if (type == HideAnimType::None) return SetVisible(false);
    Vec2 side = Sides[static_cast<int>(type)], place = Position();
    Vec2 from = resetStartPos ? Along(side, *_sourcePos, place) : place;
    Slide(from, Along(side, HiddenPlace(side), place), animTime, [this, complete = std::move(complete)] {
        SetVisible(false);
        if (complete) complete();
    });
}

}  // namespace Game
