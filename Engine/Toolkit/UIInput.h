// A line or field that the player writes into. While it has the focus the device's keyboard is up and the frame's key
// presses go into the text.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Platform/Input.h"
#include "Engine/Toolkit/UIText.h"

namespace Engine {

class UIInput : public UIText {
public:
    UIInput();

    void SetText(std::string text) override;  // cut to the maximum length
    Event<> OnChanged;                        // by the player or by SetText; setting the text inside it calls nobody
    Event<> OnSubmitted;                      // Enter on a single line

    const std::string& Prompt() const { return _prompt; }
    void SetPrompt(std::string prompt);  // with markup; shows while the text is empty
    int MaxLength() const { return _maxLength; }
    void SetMaxLength(int letters) { _maxLength = letters; }  // 0: any
    void SetPassword(bool password);
    void ExpectDigits() { _expectsDigits = true; }  // the on-screen keyboard has only those

    void RequestFocus();
    void DropFocus();
    bool HasFocus() const;
    void SelectAll();

    void Press(const KeyPress& key);  // what the keyboard sends

    void Draw(DrawList& list, const UIDrawState& state) override;
    void Advance(float seconds) override;
    bool TakesFocus() const override { return true; }

protected:
    void LeftStage() override;
    void HandleTouchBegin(UIEvent& event) override;
    std::string Shown() const override;

private:
    void TakeTyped();
    void Put(std::string_view text);  // in place of what is selected
    void Move(int caret);
    void Changed();
    int Length() const;
    int ShownCaret() const;  // behind what is being composed
    Rect CaretBox(int letter) const;
    float Shift() const;

    std::string _composed;  // stands at the caret, but isn't the text's yet
    std::string _prompt;
    TextLayout _promptLayout;
    int _maxLength = 0, _caret = 0, _anchor = 0;  // what lies between the two is selected
    bool _password = false, _expectsDigits = false, _telling = false, _hadFocus = false;
    float _blink = 0;
};

}  // namespace Engine
