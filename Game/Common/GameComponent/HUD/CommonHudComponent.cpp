/*
 * Slides bars in and out and, in each late update, hides those covered by a bar of the same class
 * in a higher window. A bar enters a shared list when it is constructed; HideCovered drops dead
 * handles from it, gathers the bars that are seen and sets their alpha. Show and Hide end the
 * running slide, settle the resting place if there is none yet, then move the bar along the axes
 * that the kind of slide names. The slides switch visibility and the covering switches alpha, so
 * neither overwrites the other.
 */
#include "Game/Common/GameComponent/HUD/CommonHudComponent.h"

#include <algorithm>
#include <typeinfo>
#include <vector>

#include "Engine/Core/Frame.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIRoot.h"

namespace Game {
namespace {

// Towards which edges the kinds of slides lead, in the order of their names.
constexpr Vec2 Sides[] = {{0, 0}, {0, -1}, {-1, 0}, {1, 0}, {-1, -1}, {1, -1}};

// Where the slide doesn't lead, the bar stays: its window may have moved it.
Vec2 Along(Vec2 side, Vec2 moved, Vec2 place) {
    // For TopEntry the side is {0, -1}: Y comes from moved, while X keeps its value from place.
    return {side.X != 0 ? moved.X : place.X, side.Y != 0 ? moved.Y : place.Y};
}

std::vector<Handle<CommonHudComponent>>& AllBars() {
    static std::vector<Handle<CommonHudComponent>> bars;
    return bars;
}

}  // namespace

// Which of them is seen

CommonHudComponent::CommonHudComponent() {
    AllBars().push_back(this);
}

bool CommonHudComponent::IsSeen() const {
    // A bar that has slid up by its full height counts as unseen, so it can't cover another one.
    if (!IsOnStage() || !IsShown() || Position().Y <= -Height()) return false;
    for (Handle<UIComponent> parent = Parent(); parent; parent = parent->Parent())
        if (!parent->IsShown()) return false;
    return true;
}

int CommonHudComponent::Layer() const {
    // Climbs to the ancestor directly beneath the root, whose index there gives the order of the
    // windows.
    const UIObject* window = this;
    while (window->Parent() && window->Parent() != &UIRoot::Get()) window = window->Parent().Get();
    return UIRoot::Get().IndexOf(*window);
}

void CommonHudComponent::HideCovered() {
    // Dead handles must go first, since the loop below dereferences each one.
    std::erase_if(AllBars(), [](const auto& bar) { return !bar; });
    std::vector<std::pair<CommonHudComponent*, int>> seen;
    for (const auto& bar : AllBars())
        if (bar->IsSeen()) seen.emplace_back(bar.Get(), bar->Layer());
    for (auto [bar, layer] : seen) {
        const bool isCovered = std::ranges::any_of(seen, [&, bar = bar, layer = layer](const auto& other) {
            // This compares the actual classes, so a bar of a derived class doesn't cover one of
            // its base class.
            return other.second > layer && typeid(*other.first) == typeid(*bar);
        });
        if (bar->Alpha() != (isCovered ? 0.0f : 1.0f)) bar->SetAlpha(isCovered ? 0 : 1);
    }
}
static const PhaseHook g_covering(Phase::LateUpdate, [] { CommonHudComponent::HideCovered(); });

// Its slides

Vec2 CommonHudComponent::HiddenPlace(Vec2 side) const {
    float right = Parent() ? Parent()->Width() : 0;
    // A bar 200 wide waits at X -210 on the left. Y always lies above the upper edge; for purely
    // sideways slides Along ignores it.
    return {side.X > 0 ? right + AdditionalOffset : -(Width() + AdditionalOffset), -(Height() + AdditionalOffset)};
}

void CommonHudComponent::Slide(Vec2 from, Vec2 to, float seconds, Callback complete) {
    SetPosition(from);
    Tween::FromTo<Vec2>(this, from, to, seconds, [this](Vec2 place) {
        SetPosition(place);
    }).OnComplete(std::move(complete));
}

void CommonHudComponent::Show(ShowAnimType type, bool showLatestData, bool resetStartPos, float animTime,
                              Callback complete) {
    // A hide still under way would go on moving the bar and make it invisible at its end.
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
        // Comes before complete, so a callback that shows the bar again isn't undone.
        SetVisible(false);
        if (complete) complete();
    });
}

}  // namespace Game
