// Something that opens and closes above everything else on the root. It leaves the stage for whatever reason: OnHide
// runs once. The content pane holds what the window shows; its child "frame" may have a "closeButton" and a "dragArea".
#pragma once

#include "Engine/Toolkit/UIComponent.h"

namespace Engine {

class UIWindow : public UIComponent {
public:
    UIWindow();

    void SetContent(Handle<UIComponent> content);  // the window takes its size; the old one is disposed
    Handle<UIComponent> Content() const { return _content; }
    Handle<UIComponent> Frame() const;
    Handle<UIObject> CloseButton() const;  // hides the window when clicked

    // To the top of the root, or up again when it shows already.
    void Show();
    // Starts the hide animation; does nothing when it is not showing.
    void Hide();
    void HideImmediately();
    void BringToFront();
    bool IsShowing() const { return Parent() != nullptr; }

    bool IsModal() const { return _modal; }
    void SetModal(bool modal);  // the layer behind it keeps touches from everything below

protected:
    // Once on stage. Overrides end in calling OnShown and HideImmediately, at once or later.
    virtual void DoShowAnimation() { OnShown(); }
    virtual void DoHideAnimation() { HideImmediately(); }
    virtual void OnShown() {}
    virtual void OnHide() {}

    void LeftStage() override;
    void HandleTouchBegin(UIEvent& event) override;

private:
    friend class UIRoot;
    Handle<UIComponent> _content;
    bool _modal = false;
};

}  // namespace Engine
