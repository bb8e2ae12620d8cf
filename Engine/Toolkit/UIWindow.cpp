/*
 * Opens, closes and stacks a window around one content pane. Show hands the window to the root;
 * Hide goes through DoHideAnimation, whose default ends in HideImmediately and so in
 * RemoveFromParent. The work of closing sits in LeftStage, so it doesn't depend on which of these
 * took the window away.
 */
#include "Engine/Toolkit/UIWindow.h"

#include "Engine/Toolkit/UIRelations.h"
#include "Engine/Toolkit/UIRoot.h"

namespace Engine {

UIWindow::UIWindow() = default;

void UIWindow::SetContent(Handle<UIComponent> content) {
    if (_content == content) return;
    if (_content) _content->Dispose();
    _content = content;
    if (!content) return;
    SetSize(content->Size(), true);
    Add(content);
    // Tied only after SetSize has given the window the pane's size; from here on the pane follows
    // the window when that is resized.
    content->Relations().Add(this, UIRelation::Size);
    if (auto close = CloseButton()) close->OnClick.Add(*this, [this] { Hide(); });
}

Handle<UIComponent> UIWindow::Frame() const {
    return _content ? _content->Find<UIComponent>("frame") : nullptr;
}

Handle<UIObject> UIWindow::CloseButton() const {
    Handle<UIComponent> frame = Frame();
    return frame ? frame->Find("closeButton") : nullptr;
}

void UIWindow::Show() {
    UIRoot::Get().ShowWindow(*this);
}

void UIWindow::Hide() {
    if (IsShowing()) DoHideAnimation();
}

void UIWindow::HideImmediately() {
    if (IsShowing()) RemoveFromParent();
}

void UIWindow::BringToFront() {
    if (Handle<UIComponent> parent = Parent()) parent->MoveToTop(*this);
    UIRoot::Get().ArrangeModalLayer();
}

void UIWindow::SetModal(bool modal) {
    if (_modal == modal) return;
    _modal = modal;
    if (IsShowing()) UIRoot::Get().ArrangeModalLayer();
}

void UIWindow::LeftStage() {
    UIComponent::LeftStage();
    UIRoot::Get().ArrangeModalLayer();
    OnHide();
}

void UIWindow::HandleTouchBegin(UIEvent& event) {
    if (UIRoot::Get().BringsToFront() && IsShowing()) BringToFront();
    UIComponent::HandleTouchBegin(event);
}

}  // namespace Engine
