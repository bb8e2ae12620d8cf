/*
 * Edits one text through a caret and an anchor, both counted in characters rather than bytes.
 * Advance hands the frame's key presses to Press while the field has the focus; Press turns them
 * into caret moves or a Put, and both Put and SetText tell listeners through Changed. Letters
 * still being composed stay out of Text() and are only mixed in by Shown, so drawing counts with
 * ShownCaret and editing with _caret. TakeTyped brings in what was typed before the focus goes or
 * a finger moves the caret.
 */
#include "Engine/Toolkit/UIInput.h"

#include "Engine/Core/Guard.h"
#include "Engine/Data/Utf8.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/DigitKeyboard.h"
#include "Engine/Toolkit/UIRoot.h"

namespace Engine {

UIInput::UIInput() {
    TextStyle style = Style();
    style.SingleLine = true;
    style.VerticalAlign = TextVerticalAlign::Middle;
    SetStyle(std::move(style));
    OnFocusOut.Add(this, [this](UIEvent&) { TakeTyped(); });
}

int UIInput::Length() const {
    return static_cast<int>(CharacterCount(Text()));
}

void UIInput::SetText(std::string text) {
    if (_maxLength > 0) text = std::string(Substring(text, 0, static_cast<size_t>(_maxLength)));
    if (text == Text()) return;
    // Asked before the text changes, since Length() follows the text. A caret at the end stays at
    // the end; another keeps its number, cut to the new length. Either way the selection is gone.
    const bool wasAtEnd = _caret == Length();
    UIText::SetText(std::move(text));
    Move(wasAtEnd ? Length() : _caret);
    Changed();
}

// A listener that sets the text again comes back here and is stopped by _telling, so it can't call
// itself without end. It may also remove the field, so the flag is reset through a Handle.
void UIInput::Changed() {
    if (_telling) return;
    _telling = true;
    AtScopeEnd done([self = Handle<UIInput>(this)] {
        if (self) self->_telling = false;
    });
    OnChanged();
}

// A password gets one dot for each character, composed ones included, so caret positions count the
// same in the dots as in the text.
std::string UIInput::Shown() const {
    std::string text = Text();
    const auto caret = static_cast<size_t>(_caret);
    if (!_composed.empty())
        text = std::string(Substring(text, 0, caret)) + _composed + std::string(Substring(text, caret));
    if (!_password) return text;
    std::string dots;
    for (size_t i = CharacterCount(text); i > 0; --i) dots += "•";
    return dots;
}

void UIInput::SetPrompt(std::string prompt) {
    _prompt = std::move(prompt);
}

void UIInput::SetPassword(bool password) {
    _password = password;
    Change();
}

void UIInput::RequestFocus() {
    UIRoot::Get().SetFocus(this);
}

void UIInput::DropFocus() {
    if (HasFocus()) UIRoot::Get().SetFocus(nullptr);
}

bool UIInput::HasFocus() const {
    return UIRoot::Get().Focus() == this;
}

void UIInput::SelectAll() {
    _anchor = 0;
    _caret = Length();
}

void UIInput::Move(int caret) {
    // Callers may pass a place outside the text, such as -1 from Key::Left at the start. Setting
    // both ends drops the selection, and a blink of 0 makes the caret visible at once.
    _caret = _anchor = std::clamp(caret, 0, Length());
    _blink = 0;
}

// Replaces what lies between caret and anchor; with an empty text it only deletes. In "hello" with
// anchor 1 and caret 4, putting "a" keeps "h" and "o", gives "hao" and leaves the caret at 2.
void UIInput::Put(std::string_view text) {
    std::string old = Text();
    auto from = static_cast<size_t>(std::min(_caret, _anchor)), to = static_cast<size_t>(std::max(_caret, _anchor));
    // Both are views into old, which therefore has to stay unchanged until now is built.
    std::string_view before = Substring(old, 0, from), after = Substring(old, to);
    std::string put;
    for (char32_t letter : Characters(text)) {
        if (letter == '\r' || (letter == '\n' && Style().SingleLine)) continue;
        AppendUtf8(put, letter);
    }
    // Only the new letters are cut, never those around them: with a maximum of 10 and 8 kept, 2
    // get in.
    if (_maxLength > 0) {
        size_t kept = CharacterCount(before) + CharacterCount(after);
        put = std::string(
            Substring(put, 0, static_cast<size_t>(_maxLength) > kept ? static_cast<size_t>(_maxLength) - kept : 0));
    }
    std::string now = std::string(before) + put + std::string(after);
    // This place exists in the old text and in the new one, so the caret is valid while the text
    // is exchanged. Listeners are told last, when the caret is final.
    Move(static_cast<int>(from));
    bool isNew = now != old;
    if (isNew) UIText::SetText(std::move(now));
    Move(static_cast<int>(from + CharacterCount(put)));
    if (isNew) Changed();
}

void UIInput::Press(const KeyPress& key) {
    bool hasSelection = _caret != _anchor;
    auto selected = [this] {
        return _password ? std::string()
                         : std::string(Substring(Text(), static_cast<size_t>(std::min(_caret, _anchor)),
                                                 static_cast<size_t>(std::abs(_caret - _anchor))));
    };
    // Each key ends the composition so far. The keyboard sends the composed letters anew with
    // Key::Composed, or as Key::Text once they are settled.
    if (!_composed.empty()) {
        _composed.clear();
        Change();
    }
    switch (key.Key) {
        case Key::Composed:
            if (hasSelection && !key.Text.empty()) Put({});
            _composed = key.Text;
            return Change();
        case Key::Text:
        case Key::Paste: return Put(key.Text);
        case Key::Backspace:
            // Without a selection the letter before the caret becomes one, and Put deletes it. At
            // the start both ends are 0, so nothing changes and nobody is told.
            if (!hasSelection) _anchor = std::max(0, _caret - 1);
            return Put({});
        case Key::Delete:
            if (!hasSelection) _anchor = std::min(Length(), _caret + 1);
            return Put({});
        case Key::Left: return Move(hasSelection ? std::min(_caret, _anchor) : _caret - 1);
        case Key::Right: return Move(hasSelection ? std::max(_caret, _anchor) : _caret + 1);
        case Key::Home: return Move(0);
        case Key::End: return Move(Length());
        case Key::SelectAll: return SelectAll();
        case Key::Copy:
        case Key::Cut:
            if (!hasSelection || _password) return;
            Device::Current().CopyText(selected());
            if (key.Key == Key::Cut) Put({});
            return;
        case Key::Enter:
            if (!Style().SingleLine) return Put("\n");
            OnSubmitted();
            return DropFocus();
        default: return;
    }
}

static bool IsTyped(const KeyPress& key) {
    return key.Key == Key::Text || key.Key == Key::Composed;
}

// What came before the finger that now moves the caret or the focus belongs here.
void UIInput::TakeTyped() {
    std::vector<KeyPress>& keys = RawInput::OfFrame().Keys;
    // Copied because the typed keys leave the frame's list before they are pressed; otherwise a
    // later Advance would write them again. Other keys stay in the list.
    const std::vector<KeyPress> before = keys;
    std::erase_if(keys, IsTyped);
    for (const KeyPress& key : before)
        if (IsTyped(key)) Press(key);
    // A composition that is still open becomes text here, as its place at the caret is about to be
    // lost.
    if (!_composed.empty()) Press({Key::Text, _composed});
}

void UIInput::Advance(float seconds) {
    bool hasFocus = HasFocus();
    if (hasFocus != _hadFocus) {
        _hadFocus = hasFocus;
        if (hasFocus) {
            UIRoot& root = UIRoot::Get();
            Rect box = ToRoot(Rect{0, 0, Width(), Height()});
            Vec2 from = root.RootToScreen(box.Position()), to = root.RootToScreen({box.Right(), box.Bottom()});
            const Rect field{from.X, from.Y, to.X - from.X, to.Y - from.Y};
            auto* digits = _expectsDigits ? dynamic_cast<DigitKeyboard*>(&Device::Current()) : nullptr;
            digits ? digits->ShowDigits(field) : Device::Current().ShowKeyboard(field);
        } else if (!UIRoot::Get().Focus().As<UIInput>()) {
            Device::Current().HideKeyboard();
        }
    }
    if (!hasFocus) return;
    _blink += seconds;
    Handle<UIInput> self = this;
    const std::vector<KeyPress> keys = RawInput::OfFrame().Keys;
    // Taken out before pressing: Enter drops the focus, which runs TakeTyped, and that must not
    // find the same letters again.
    std::erase_if(RawInput::OfFrame().Keys, IsTyped);
    for (const KeyPress& key : keys) {
        // A listener may have removed the field or moved the focus during the previous key.
        if (!self || !HasFocus()) return;
        Press(key);
    }
}

void UIInput::LeftStage() {
    if (std::exchange(_hadFocus, false)) Device::Current().HideKeyboard();
    UIText::LeftStage();
}

void UIInput::HandleTouchBegin(UIEvent& event) {
    if (_hadFocus) TakeTyped();
    // Draw moves the words left by Shift, so the finger's place is moved right by as much to match
    // the layout.
    Vec2 local = FromRoot(event.Position) + Vec2{Shift(), 0};
    int letter = 0;
    for (const TextLayout::Glyph& glyph : Layout().Glyphs())
        if (glyph.Advance.Center().X < local.X && glyph.Advance.Y <= local.Y) ++letter;
    Move(letter);
    UIText::HandleTouchBegin(event);
}

// Caret n stands at the right edge of glyph n - 1, and caret 0 at the left edge of the first. An
// empty layout has no glyph to go by, so font size and alignment decide: size 40 in a field 60
// high gives a caret 48 high at Y 6.
Rect UIInput::CaretBox(int letter) const {
    const auto& glyphs = Layout().Glyphs();
    if (!glyphs.empty()) {
        const Rect& near =
            glyphs[static_cast<size_t>(std::clamp(letter, 1, static_cast<int>(glyphs.size())) - 1)].Advance;
        return {letter == 0 ? near.X : near.Right(), near.Y, 4, near.Height};
    }
    float height = FontSize() * 1.2f;
    float x = Style().Align == TextAlign::Center ? Width() / 2 : Style().Align == TextAlign::Right ? Width() - 4 : 0;
    return {x, (Height() - height) / 2, 4, height};
}

int UIInput::ShownCaret() const {
    return _caret + static_cast<int>(CharacterCount(_composed));
}

// How far a single line that is longer than its field has moved, so that one sees what one writes.
float UIInput::Shift() const {
    constexpr float CaretRoom = 12;
    if (!_hadFocus || !Style().SingleLine) return 0;
    // A caret ending at 310 in a field 300 wide moves the line by 310 + 12 - 300 = 22; one that
    // fits gives 0.
    return std::max(0.0f, CaretBox(ShownCaret()).Right() + CaretRoom - Width());
}

void UIInput::Draw(DrawList& list, const UIDrawState& field) {
    UIDrawState state = field;
    state.Place = field.Place * Affine::Translation({-Shift(), 0});
    Color tint = state.Tint.WithAlpha(state.Tint.A * state.Alpha);
    bool hasFocus = HasFocus();
    // The clip takes the field's own place and not the shifted one, else it would move along with
    // the words.
    list.PushClip({0, 0, Width(), Height()}, field.Place);
    Rect caret = CaretBox(ShownCaret());
    if (Text().empty() && _composed.empty() && !_prompt.empty()) {
        TextStyle style = Style();
        style.Tint.A *= 0.55f;
        style.BottomTint.reset();
        _promptLayout.Set(_prompt, style, Size(), true);
        _promptLayout.Draw(list, state.Place, tint);
        // Before its words, not among them.
        if (const auto& letters = _promptLayout.Glyphs(); !letters.empty())
            caret.X = std::max(0.0f, letters.front().Box.X - 2 * caret.Width);
    }
    // Drawn before the words, so that it lies behind them.
    if (hasFocus && _caret != _anchor) {
        Rect from = CaretBox(std::min(_caret, _anchor)), to = CaretBox(std::max(_caret, _anchor));
        list.Quad(Texture::Solid().get(), nullptr, state.Place, {from.X, from.Y, to.X - from.X, to.Height},
                  {0, 0, 1, 1}, Color::Bytes(96, 170, 255, 120) * tint);
    }
    UIText::Draw(list, state);
    if (!_composed.empty()) {
        const Rect from = CaretBox(_caret);
        list.Quad(Texture::Solid().get(), nullptr, state.Place, {from.X, from.Bottom() - 4, caret.X - from.X, 3},
                  {0, 0, 1, 1}, Style().Tint * tint);
    }
    // Visible in the first half of each second since the caret last moved.
    if (hasFocus && std::fmod(_blink, 1.0f) < 0.5f)
        list.Quad(Texture::Solid().get(), nullptr, state.Place, caret, {0, 0, 1, 1}, Style().Tint * tint);
    list.PopClip();
}

}  // namespace Engine
