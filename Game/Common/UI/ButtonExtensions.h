// Buttons on scene objects with the game's sounds and feel. A touch on a window above never reaches them.
#pragma once

#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Motion/Tween.h"
#include "Game/Audio/SoundEffect.h"
#include "Game/Engine.h"

namespace Game {

namespace ButtonExtensions {

// Both run the call and then play the sound, for as long as the owner lives.
void AddListener(EventBinding& clickedEvent, LifeId owner, Callback call, SoundEffect type);
void AddListener(Event<const Pointer&>& triggerEvent, LifeId owner, Callback call,
                 SoundEffect type = SoundEffect::None);

}  // namespace ButtonExtensions

namespace EngineEventExtensions {
// Without a sound. An absent event or call is no error.
void TryAddListener(EventBinding* event, LifeId owner, Callback call);
}  // namespace EngineEventExtensions

// Keeps its button from being used by a finger that lies on a window.
class ShieldToolkitBtn : public Component {
protected:
    void OnCreate() override;

private:
    void OnPointerDown(const Pointer& pointer);
    void OnPointerUp();
    Handle<CanvasButton> _btn;
    bool _isShielding = false;
    CLASS(ShieldToolkitBtn, Component)
};

// The button gives way under a finger and swings back.
class BtnAni : public Component {
protected:
    void OnCreate() override;

private:
    void OnPointerDown();
    void OnPointerUp();
    Tween ScaleTo(float share, float seconds);
    Vec3 _normalScale;
    CLASS(BtnAni, Component)
};

}  // namespace Game
