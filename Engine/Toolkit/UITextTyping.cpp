/*
 * Types a text out by letting a linear tween raise its number of visible letters; the tween's end
 * and Cancel both set that number to -1, which shows the whole text.
 */
#include "Engine/Toolkit/UITextTyping.h"

namespace Engine {

Task<> UITextTyping::Print(float secondsPerLetter) {
    Cancel();
    if (!_text) return {};
    int count = _text->LetterCount();
    if (count == 0 || secondsPerLetter <= 0) return {};
    _text->SetVisibleLetters(0);
    Handle<UIText> text = _text;
    // 10 letters at 0.05 seconds each: the value runs from 0 to 10 in 0.5 seconds.
    _tween =
        Tween::FromTo<float>(text.Life(), 0, static_cast<float>(count), secondsPerLetter * static_cast<float>(count),
                             [text](float letters) { text->SetVisibleLetters(static_cast<int>(letters + 0.001f)); });
    _tween.SetEase(Ease::Linear);
    _tween.OnComplete([text] { text->SetVisibleLetters(-1); });
    return _tween.WaitForEnd();
}

void UITextTyping::Cancel() {
    _tween.Kill();
    if (_text) _text->SetVisibleLetters(-1);
}

}  // namespace Engine
