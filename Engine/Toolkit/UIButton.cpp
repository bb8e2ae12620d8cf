/*
 * Turns touches into a pressed look and clicks into a change of selection, and shows both on the
 * controller named "button". Changes of mode, selection, press and grey state end in ShowState,
 * which works out the page from the flags. While a selected text or icon exists the label holds
 * whichever variant shows, so the plain ones are kept in _text and _icon. Selection and page
 * controller drive each other, and the checks for an equal value on both sides end that circle.
 */
#include "Engine/Toolkit/UIButton.h"

#include "Engine/Core/Guard.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UITransition.h"

namespace Engine {

UIButton::UIButton() {
    SetOpaque(true);
}

void UIButton::SetMode(UIButtonMode mode) {
    _mode = mode;
    // Has to be cleared here, because SetSelected does nothing once the mode is Push.
    if (mode == UIButtonMode::Push) _selected = false;
    ShowState();
}

void UIButton::SetSelected(bool selected) {
    // Select at the end comes back through ControllerChanged; the selection is already equal by
    // then, so it stops here.
    if (_mode == UIButtonMode::Push || _selected == selected) return;
    _selected = selected;
    ShowState();
    if (!_selectedText.empty()) UILabel::SetText(selected ? _selectedText : _text);
    if (!_selectedIcon.empty()) UILabel::SetIcon(selected ? _selectedIcon : _icon);
    if (_selected && _pageController) _pageController->Select(_page);
}

// With a selected text set, the label may be showing that one, so the plain text is read from
// _text.
std::string UIButton::Text() const {
    return _selectedText.empty() ? UILabel::Text() : _text;
}

void UIButton::SetText(std::string text) {
    _text = std::move(text);
    if (!_selected || _selectedText.empty()) UILabel::SetText(_text);
}

void UIButton::SetSelectedText(std::string text) {
    // Text() has read the label until now, so its text is saved as the plain one before the first
    // selected text can replace it.
    if (_selectedText.empty()) _text = UILabel::Text();
    _selectedText = std::move(text);
    UILabel::SetText(_selected && !_selectedText.empty() ? _selectedText : _text);
}

std::string UIButton::Icon() const {
    return _selectedIcon.empty() ? UILabel::Icon() : _icon;
}

void UIButton::SetIcon(std::string url) {
    _icon = std::move(url);
    if (!_selected || _selectedIcon.empty()) UILabel::SetIcon(_icon);
}

void UIButton::SetSelectedIcon(std::string url) {
    if (_selectedIcon.empty()) _icon = UILabel::Icon();
    _selectedIcon = std::move(url);
    UILabel::SetIcon(_selected && !_selectedIcon.empty() ? _selectedIcon : _icon);
}

// The selection takes over the page that shows right now. SetSelected ignores this in Push mode,
// so the mode must be set first.
void UIButton::SetPage(Handle<UIController> controller, std::string page) {
    _pageController = controller;
    _page = std::move(page);
    if (controller) ControllerChanged(*controller);
}

void UIButton::ControllerChanged(UIController& controller) {
    UILabel::ControllerChanged(controller);
    if (_pageController == &controller) SetSelected(controller.Page() == _page);
}

std::string UIButton::SoundName() const {
    if (const auto* named = Data.As<std::string>(); named && !named->empty()) return *named;
    return DataText.empty() ? "ClickButton" : DataText;
}

// Pressed and selected share page 1. A greyed, selected button with all six pages goes to 5,
// "selectedDisabled"; with only up and down the name gives -1 and it stays on 1.
void UIButton::ShowState() {
    Handle<UIController> state = Controller("button");
    if (!state) return;
    bool isOn = _selected || _pressed;
    int page = isOn ? 1 : 0;
    if (IsGreyed()) {
        int disabled = state->PageIndex(isOn ? "selectedDisabled" : "disabled");
        if (disabled >= 0) page = disabled;
    }
    // A controller with a single page has no page 1, and Select would log a warning at each press.
    if (page < state->PageCount()) state->Select(page);
}

void UIButton::GreyedChanged() {
    ShowState();
}

void UIButton::SetPressed(bool pressed) {
    if (_pressed == pressed) return;
    _pressed = pressed;
    ShowState();
    if (pressed && _pressScale != 1) {
        _isScaled = true;
        // A pivot of zero would shrink the button towards its corner.
        if (Pivot() == Vec2{} && !IsPivotAnchor()) SetPivot({0.5f, 0.5f});
        // Read anew at each press: a rest scale of 1.2 and a press scale of 0.8 give 0.96, and the
        // release brings back 1.2.
        _restScale = Scale();
        SetScale(_restScale * _pressScale);
    } else if (!pressed && _isScaled) {
        _isScaled = false;
        SetScale(_restScale);
    }
}

// While it is smaller under the finger it still takes the touches of its whole size.
bool UIButton::Covers(Vec2 local) const {
    // With a width of 100, the pivot in the middle and a press scale of 0.8, a touch on the old
    // right edge arrives as 112.5; 50 + 62.5 * 0.8 is 100, the edge again.
    if (_isScaled) {
        Vec2 pivot = Pivot() * Size();
        local = pivot + (local - pivot) * _pressScale;
    }
    return UILabel::Covers(local);
}

void UIButton::HandleTouchBegin(UIEvent& event) {
    event.Capture();
    SetPressed(true);
    UILabel::HandleTouchBegin(event);
}

void UIButton::HandleTouchEnd(UIEvent& event) {
    SetPressed(false);
    UILabel::HandleTouchEnd(event);
}

// A button that leaves while held may get no touch end, so press and scale are undone here.
void UIButton::LeftStage() {
    SetPressed(false);
    UILabel::LeftStage();
}

void UIButton::Toggle() {
    if (!_changesOnClick || _mode == UIButtonMode::Push) return;
    // A click does not turn a radio button off; another page of its controller does.
    if (_mode == UIButtonMode::Radio && _selected) return;
    SetSelected(!_selected);
    // A check button that was turned off must not leave its page showing, so the controller
    // returns to its first page.
    if (!_selected && _pageController && _pageController->Page() == _page) _pageController->Select(0);
    OnSelectedChanged();
}

void UIButton::HandleClick(UIEvent& event) {
    // Listeners often close the window that the button is in: what comes after them is decided before.
    std::string sound = _silent || _clickedByCode ? std::string() : SoundName();
    if (!_clickTransition.empty()) {
        Handle<UIComponent> parent = Parent();
        UITransition* transition = &Transition(_clickTransition);
        if (transition->IsEmpty() && parent) transition = &parent->Transition(_clickTransition);
        transition->Play();
    }
    // Runs after the listeners. It holds its own copy of the name and touches nothing of the
    // button, which may be gone by then.
    AtScopeEnd playSound([sound] {
        if (!sound.empty() && UIRoot::OnButtonSound) UIRoot::OnButtonSound(sound);
    });
    Toggle();
    UILabel::HandleClick(event);
}

void UIButton::FireClick(bool pressEffect) {
    Handle<UIButton> self = this;
    // A press that a finger already holds is left for that finger to release.
    if (pressEffect && !_pressed) {
        SetPressed(true);
        Tween::Delay(0.1f, [self] { self->SetPressed(false); }, self.Life()).SetUnscaled();
    }
    // HandleClick leaves out the sound while this is set.
    _clickedByCode = true;
    UILabel::FireClick();
    _clickedByCode = false;
}

}  // namespace Engine
