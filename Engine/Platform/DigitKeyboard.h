// A device whose on-screen keyboard can also be one of digits alone.
#pragma once

#include "Engine/Core/Math.h"

namespace Engine {

class DigitKeyboard {
public:
    virtual ~DigitKeyboard() = default;
    virtual void ShowDigits(const Rect& field) = 0;  // instead of Device::ShowKeyboard
};

}  // namespace Engine
