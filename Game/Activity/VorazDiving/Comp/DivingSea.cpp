/*
 * Fills the background and moves it frame by frame. Init collects the columns of the layout and
 * adds bubbles and creatures; Advance then moves them by _speed, which is positive on the way
 * down, negative on the way up and 0 at rest. The time spent sinking, _downDuration, sets the
 * darkness and the height of the gulls, so SetDepth can restore both without a dive. ScrollToTop
 * runs that time back to 0. PutInSea, which loads an animated prefab into a place, also serves the
 * windows of the event.
 */
#include "Game/Activity/VorazDiving/Comp/DivingSea.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Random.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Activity/VorazDiving/VorazDivingProfile.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

UI_CLASS(VorazDivingUICompBg);

static constexpr float SecondsToDark = 30, SecondsOfLevel = 1.5f, SpeedUp = 5, LongestWayUp = 3;

static float Between(float from, float to) {
    return Random::Shared().Range(from, to);
}

Task<Handle<SkeletalAnimation>> PutInSea(std::string prefab, Handle<UIGraph> place, float scale) {
    Handle<SceneObject> object = co_await ToolkitUtils::CreateObjectToGGraph(
        "Assets/Game/VorazDiving/Prefab/" + prefab + ".prefab", place, scale);
    Handle<SkeletalAnimation> motion = object ? object->GetInChildren<SkeletalAnimation>(true) : nullptr;
    if (motion) motion->TryPlaySkeletonAnim("idle", true);
    co_return motion;
}

static Task<> Plant(Handle<UIGraph> place) {
    auto plant = co_await PutInSea("Plant" + std::to_string(Random::Shared().Range(0, 4)), place);
    // Different tempos keep plants of the same kind from swaying in step.
    if (plant) plant->SetTimeScale(Between(0.5f, 2));
}

Task<> VorazDivingUICompBg::Init() {
    // Advance places the gulls relative to this height, so it is read before they have moved.
    _gullsY = Need("Gulls")->Y();
    std::vector<Task<>> growing;
    for (const Handle<UIObject>& column : FindNamedLike("List")) {
        // The column's data text is its share of the speed, and without one it moves at full
        // speed. With "0.5" it goes 50 units while the sea goes 100.
        _columns.push_back({column.As<UIComponent>(), column->DataText.empty() ? 1 : std::stof(column->DataText)});
        for (const Handle<UIComponent>& strip : _columns.back().Strips->ChildrenOf<UIComponent>())
            for (const Handle<UIObject>& place : strip->FindAll("Plant")) growing.push_back(Plant(place.As<UIGraph>()));
    }
    constexpr int BubblesCount = 10;
    for (int i = 0; i < BubblesCount; ++i) growing.push_back(InitBubble());
    for (const char* kind : {"Tortoise", "Fish0", "Fish1", "Tortoise", "Fish0", "Fish1"})
        growing.push_back(InitCreature(kind));
    return All(std::move(growing));
}

Handle<UIGraph> VorazDivingUICompBg::AddPlace() {
    auto place = Handle<UIGraph>(new UIGraph);
    place->SetTouchable(false);
    Add(place);
    return place;
}

Task<> VorazDivingUICompBg::InitBubble() {
    Handle<UIGraph> place = AddPlace();
    _bubbles.push_back(place);
    place->SetScale(Between(0.5f, 1));
    place->SetPosition({Between(0, Width()), Between(-200, Height() + 200)});
    if (auto bubble = co_await PutInSea("Bubble0", place)) bubble->SetTimeScale(Between(0.5f, 2));
}

Task<> VorazDivingUICompBg::InitCreature(std::string kind) {
    Handle<UIGraph> place = AddPlace();
    // Out of sight above the sea and with no direction yet, a creature waits for Swim to let it
    // in. The random wait of up to two seconds spreads the first entrances.
    place->SetVisible(false);
    place->SetY(-Height());
    _creatures.push_back({.Place = place, .Wait = Between(0, 2), .DirY = Between(-1, 1)});
    co_await PutInSea(std::move(kind), place);
}

// Up while Voraz sinks

void VorazDivingUICompBg::Advance(float seconds) {
    UIComponent::Advance(seconds);
    const float way = _speed * seconds;
    if (_speed > 0) _downDuration += seconds;
    if (_speed < 0) _downDuration = std::max(0.0f, _downDuration - _rise * seconds);
    // After 15 seconds of sinking this is 0.5, which gives the night an alpha of 0.2; from 30
    // seconds on it stays at 1.
    const float dark = std::min(1.0f, _downDuration / SecondsToDark);
    Need("LoaderBg1")->SetAlpha(dark);
    Need("Night")->SetAlpha(0.4f * dark);
    Need("Gulls")->SetY(_gullsY - _downDuration * ScrollSpeed / 2);
    if (way != 0) {
        MoveColumns(way);
        MoveBubbles(way);
    }
    for (Creature& creature : _creatures) Swim(creature, seconds, way);
}

// A strip that has left at one end comes in again at the other.
void VorazDivingUICompBg::MoveColumns(float way) {
    for (const auto& [strips, share] : _columns) {
        const float strip = strips->ChildAt(0)->Height(), whole = strip * static_cast<float>(strips->ChildCount());
        for (const Handle<UIObject>& part : strips->Children()) {
            // Adding one strip before the remainder and taking it off afterwards keeps y from
            // -strip up to whole - strip, in both directions. With three strips of 1000, one at
            // -900 that moves up by 200 gets fmod(-100, 3000) = -100, then 2900, and lands at
            // 1900, right below the one at 900. This relies on strips of equal height.
            const float y = std::fmod(part->Y() - way * share + strip, whole);
            part->SetY((y < 0 ? y + whole : y) - strip);
        }
    }
}

void VorazDivingUICompBg::MoveBubbles(float way) {
    for (const Handle<UIGraph>& bubble : _bubbles) {
        const float y = bubble->Y() - way;
        bubble->SetPosition(y < -200 ? Vec2{Between(0, Width()), Height()} : Vec2{bubble->X(), y});
    }
}

bool VorazDivingUICompBg::IsInView(const UIObject& creature) const {
    constexpr float Reach = 175;
    return creature.X() > -Reach && creature.X() < Width() + Reach && creature.Y() > -Reach &&
           creature.Y() < Height() + Reach;
}

// Each swims across, drifts up or down a little, and comes in again some time after it has left.
void VorazDivingUICompBg::Swim(Creature& creature, float seconds, float way) {
    UIGraph& place = *creature.Place;
    creature.Wait -= seconds;
    if (!IsInView(place) && creature.Wait <= 0) {
        constexpr float Pause = 4;
        // The wait runs from the entrance, not from the exit. One that the scrolling sweeps away
        // after a second stays out for three more.
        creature.Wait = Pause;
        creature.DirX = Random::Shared().Coin() ? 1.0f : -1.0f;
        place.SetScale({-creature.DirX, 1});  // as drawn they look to the left
        place.SetPosition({creature.DirX > 0 ? -0.05f * Width() : 1.05f * Width(), Between(0, Height())});
        place.SetVisible(true);
    }
    // ChangeY grows by 0.2 a second, so every five seconds a new drift is drawn; starting again
    // from 0 lets it set in gently.
    if (creature.ChangeY >= 1) {
        creature.DirY = Between(-1, 1);
        creature.ChangeY = 0;
    }
    const Vec2 course{creature.DirX, creature.DirY * creature.ChangeY};
    creature.ChangeY += 0.2f * seconds;
    // Before its first entrance a creature has no course at all, and a length of 0 would turn its
    // position into NaN.
    const float length = std::max(1.0f, std::hypot(course.X, course.Y));
    place.SetPosition(place.Position() + course * (Width() / 10 * seconds / length) - Vec2{0, way});
}

// The way back

Task<> VorazDivingUICompBg::ScrollToTop() {
    // Ten seconds of sinking take two to undo, with _rise at 5; sixty are capped at three seconds,
    // with _rise at 20. At the surface there is nothing to undo, and returning early avoids 0 / 0.
    const float seconds = std::min(_downDuration / SpeedUp, LongestWayUp);
    if (seconds <= 0) co_return;
    for (const auto& bubble : _bubbles) bubble->SetVisible(false);
    _rise = _downDuration / seconds;
    _speed = -ScrollSpeed * SpeedUp;
    co_await Seconds(seconds);
    // Frames don't add up to exactly the time waited, so the rest of the depth is cleared by hand.
    _speed = _downDuration = 0;
    for (const auto& bubble : _bubbles) bubble->SetVisible(true);
}

void VorazDivingUICompBg::SetDepth(int level) {
    _downDuration = SecondsOfLevel * static_cast<float>(level);
}

}  // namespace Game
