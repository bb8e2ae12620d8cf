// A progress bar that the finger sets: its child "grip" is dragged, a touch beside it jumps there.
#pragma once

#include "Engine/Toolkit/UIProgressBar.h"

namespace Engine {

class UISlider : public UIProgressBar {
public:
    UISlider();
    Event<> OnChanged;  // by the finger, each step
    Event<> OnGripReleased;

protected:
    void HandleTouchBegin(UIEvent& event) override;
    void HandleTouchMove(UIEvent& event) override;
    void HandleTouchEnd(UIEvent& event) override;

private:
    void MoveTo(float share);
    bool IsUpright() const;
    float ShareAt(Vec2 onRoot) const;
    float EndOfBar() const;
    int _touch = -1;
    float _grabbed = 0;  // between the finger and the value
};

}  // namespace Engine
