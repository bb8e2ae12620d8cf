/*
 * Connects calls and sounds to button events, and adds two components that follow a finger going
 * down and up. ShieldToolkitBtn switches its button off for the length of such a touch, and BtnAni
 * scales its object.
 */
#include "Game/Common/UI/ButtonExtensions.h"

#include "Engine/Toolkit/UIRoot.h"
#include "Game/Audio/SEManager.h"

namespace Game {

REGISTER_CLASS(ShieldToolkitBtn);
REGISTER_CLASS(BtnAni);

void ButtonExtensions::AddListener(EventBinding& clickedEvent, LifeId owner, Callback call, SoundEffect type) {
    clickedEvent.Add(owner, [call = std::move(call), type](const Value&) {
        call();
        PlaySound(type, {.AutoPause = false});  // what it opens may stop the level
    });
}

void ButtonExtensions::AddListener(Event<const Pointer&>& triggerEvent, LifeId owner, Callback call, SoundEffect type) {
    triggerEvent.Add(owner, [call = std::move(call), type](const Pointer&) {
        call();
        PlaySound(type);
    });
}

void EngineEventExtensions::TryAddListener(EventBinding* event, LifeId owner, Callback call) {
    // Both are tested before the call is moved into the listener, so nothing is registered for an
    // empty one.
    if (event && call) event->Add(owner, [call = std::move(call)](const Value&) { call(); });
}

void ShieldToolkitBtn::OnCreate() {
    _btn = GetObject().Get<CanvasButton>();
    Handle<PointerTarget> finger = GetObject().GetOrAdd<PointerTarget>();
    finger->Down.Add(this, &ShieldToolkitBtn::OnPointerDown);
    finger->Up.Add(this, &ShieldToolkitBtn::OnPointerUp);
}

void ShieldToolkitBtn::OnPointerDown(const Pointer& pointer) {
    // A button already off returns here with _isShielding still false, which is how OnPointerUp
    // knows to leave it alone.
    if (!_btn || !_btn->Interactable || !UIRoot::Get().IsOverToolkit(pointer.Screen)) return;
    _btn->Interactable = false;
    _isShielding = true;
}

// A button that somebody else has switched off stays off.
void ShieldToolkitBtn::OnPointerUp() {
    if (std::exchange(_isShielding, false) && _btn) _btn->Interactable = true;
}

void BtnAni::OnCreate() {
    // The scale at creation is the resting size for good. An object of scale 2 shrinks to 1.8,
    // swings to 2.2 and settles at 2.
    _normalScale = GetObject().LocalScale();
    Handle<PointerTarget> finger = GetObject().GetOrAdd<PointerTarget>();
    finger->Down.Add(this, &BtnAni::OnPointerDown);
    finger->Up.Add(this, &BtnAni::OnPointerUp);
}

Tween BtnAni::ScaleTo(float share, float seconds) {
    // The start value is read from the object, so a new touch goes on from whatever size an
    // interrupted movement has reached.
    return Tween::To<Vec3>(
        *this, [this] { return GetObject().LocalScale(); }, [this](Vec3 scale) { GetObject().SetLocalScale(scale); },
        _normalScale * share, seconds);
}

void BtnAni::OnPointerDown() {
    // Two running tweens would both write the scale, so the earlier one has to end first.
    Tween::KillAllOf(*this);
    ScaleTo(0.9f, 0.3f);
}

void BtnAni::OnPointerUp() {
    Tween::KillAllOf(*this);
    ScaleTo(1.1f, 0.3f).OnComplete([this] { ScaleTo(1, 0.1f); });
}

}  // namespace Game
