// A label that can be pressed. Its controller "button" has the pages up, down, over, selectedOver, disabled and
// selectedDisabled, or the first few of them; page 1 is also "on". A click runs the selection, then the listeners, then
// the sound.
#pragma once

#include "Engine/Core/Fields.h"
#include "Engine/Toolkit/UILabel.h"

namespace Engine {

ENUM(UIButtonMode, Push, Check, Radio)

class UIButton : public UILabel {
public:
    UIButton();

    UIButtonMode Mode() const { return _mode; }
    void SetMode(UIButtonMode mode);
    bool IsSelected() const { return _selected; }
    void SetSelected(bool selected);  // check and radio buttons only
    Event<> OnSelectedChanged;        // by a touch or FireClick

    std::string Text() const override;
    void SetText(std::string text) override;
    void SetSelectedText(std::string text);  // empty: as when it is not selected
    std::string Icon() const override;
    void SetIcon(std::string url) override;
    void SetSelectedIcon(std::string url);

    // Selected while the controller shows the page, and selects it: tabs are radio buttons of one controller.
    void SetPage(Handle<UIController> controller, std::string page);
    // A finger on the button scales it; 1 does nothing. The default is 1.
    void SetPressScale(float scale) { _pressScale = scale; }
    // A transition of the parent or the button that starts with the click.
    void SetClickTransition(std::string name) { _clickTransition = std::move(name); }
    void SetChangesOnClick(bool changes) { _changesOnClick = changes; }  // false: only code selects
    // Named by the data when it is a text, else by the authored data text, else "ClickButton".
    std::string SoundName() const;
    void SetSilent(bool silent) { _silent = silent; }

    void FireClick(bool pressEffect = false) override;
    void ControllerChanged(UIController& controller) override;
    bool Covers(Vec2 local) const override;
    bool TakesClicks() const override { return true; }
    static constexpr float UsualPressScale = 0.8f;

protected:
    void HandleTouchBegin(UIEvent& event) override;
    void HandleTouchEnd(UIEvent& event) override;
    void HandleClick(UIEvent& event) override;
    void GreyedChanged() override;
    void LeftStage() override;

private:
    void Toggle();
    void ShowState();
    void SetPressed(bool pressed);

    UIButtonMode _mode = UIButtonMode::Push;
    std::string _text, _selectedText, _icon, _selectedIcon, _page, _clickTransition;
    Handle<UIController> _pageController;
    float _pressScale = 1;
    Vec2 _restScale{1, 1};
    bool _selected = false, _pressed = false, _isScaled = false, _changesOnClick = true, _silent = false;
    bool _clickedByCode = false;
};

}  // namespace Engine
