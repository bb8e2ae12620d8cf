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
