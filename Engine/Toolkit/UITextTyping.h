// Prints a text letter by letter. Belongs to the text: a new effect on it replaces the old one, and it ends with it.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIText.h"

namespace Engine {

class UITextTyping {
public:
    explicit UITextTyping(Handle<UIText> text) : _text(text) {}
    // Hides all letters, then shows one after each interval. Ends when all show or after Cancel.
    Task<> Print(float secondsPerLetter);
    void Cancel();  // the whole text shows

private:
    Handle<UIText> _text;
    Tween _tween;
};

}  // namespace Engine
