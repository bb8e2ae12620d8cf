// The bar of a loading screen with its percentage. It glides where it grows by much and jumps where it doesn't.
#pragma once

#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Motion/Tween.h"
#include "Game/Engine.h"

namespace Game {

class LoadingBar {
public:
    // It glides where it grows by more than `smallRise`.
    explicit LoadingBar(float smallRise) : _smallRise(smallRise) {}
    void Attach(Handle<CanvasSlider> slider, Handle<CanvasText> percentText);

    // From 0 to 1. Forced it is there at once. What was asked for last is not asked for again.
    void Update(float value, bool isForce);

private:
    static void Show(Handle<CanvasSlider> slider, Handle<CanvasText> percentText, float value);

    Handle<CanvasSlider> _slider;
    Handle<CanvasText> _percentText;
    Tween _progressTween;
    float _lastTargetLoadProgress = 0;
    float _smallRise;
};

}  // namespace Game
