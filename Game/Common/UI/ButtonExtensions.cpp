#include "Game/Common/UI/ButtonExtensions.h"

#include "Game/Audio/SEManager.h"

namespace Game {

REGISTER_CLASS(BtnAni);

void ButtonExtensions::AddListener(EventBinding& clickedEvent, LifeId owner, Callback call, SoundEffect type) {
    clickedEvent.Add(owner, [call = std::move(call), type](const Value&) {
        call();
        PlaySound(type);
    });
}

void ButtonExtensions::AddListener(Event<const Pointer&>& triggerEvent, LifeId owner, Callback call, SoundEffect type) {
    triggerEvent.Add(owner, [call = std::move(call), type](const Pointer&) {
        call();
        PlaySound(type);
    });
}

void BtnAni::OnCreate() {
    _normalScale = GetObject().LocalScale();
    Handle<PointerTarget> finger = GetObject().GetOrAdd<PointerTarget>();
    finger->Down.Add(this, &BtnAni::OnPointerDown);
    finger->Up.Add(this, &BtnAni::OnPointerUp);
}

Tween BtnAni::ScaleTo(float share, float seconds) {
    return Tween::To<Vec3>(
        *this, [this] { return GetObject().LocalScale(); }, [this](Vec3 scale) { GetObject().SetLocalScale(scale); },
        _normalScale * share, seconds);
}

void BtnAni::OnPointerDown() {
    Tween::KillAllOf(*this);
    ScaleTo(0.9f, 0.3f);
}

void BtnAni::OnPointerUp() {
    Tween::KillAllOf(*this);
    ScaleTo(1.1f, 0.3f).OnComplete([this] { ScaleTo(1, 0.1f); });
}

}  // namespace Game
