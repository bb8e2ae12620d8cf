#include "Game/Loading/LoadingBar.h"

namespace Game {

constexpr float GlideSeconds = 0.5f;

void LoadingBar::Attach(Handle<CanvasSlider> slider, Handle<CanvasText> percentText) {
    _slider = slider;
    _percentText = percentText;
}

void LoadingBar::Update(float value, bool isForce) {
    value = Clamp01(value);
    if (!isForce && value == _lastTargetLoadProgress) return;
    _lastTargetLoadProgress = value;
    _progressTween.Kill();
    auto show = [slider = _slider, text = _percentText](float now) { Show(slider, text, now); };
    if (isForce || value - _slider->Value <= _smallRise)
        show(value);
    else
        _progressTween =
            Tween::FromTo<float>(_slider.Life(), _slider->Value, value, GlideSeconds, show).SetEase(Ease::Linear);
}

void LoadingBar::Show(Handle<CanvasSlider> slider, Handle<CanvasText> percentText, float value) {
    slider->Value = value;
    if (percentText) percentText->Text = std::to_string(static_cast<int>(value * 100)) + "%";
}

}  // namespace Game
