/*
 * Carries a window through its life: shown, covered by another one, given back and closed, with
 * reports to the manager on the way. Showing and hiding end in OnShown and OnHide, at once or
 * after the layout's transition has played under a touch lock. Each way of closing first sets
 * _disposeAfterHide and then leads to OnHide, which reports the close and disposes of the window;
 * without that flag a hidden window stays alive and can be shown again. The rest fits windows to
 * the screen and passes the animations on to embedded parts.
 */
#include "Game/Common/UI/UIWindowView.h"

#include <cmath>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Names.h"
#include "Engine/Platform/Device.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIRelations.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UIData.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIViewManager.h"

namespace Game {
namespace {

constexpr const char* Channel = "UIWindowView";

// Every embedded part at any depth, in child order.
void ForEachPart(UIComponent& component, void (AbstractUIComponent::*call)()) {
    for (const auto& child : component.Children()) {
        // A part is itself a component, so it is called first and then searched for further parts
        // inside it.
        if (auto part = child.As<AbstractUIComponent>()) (part.Get()->*call)();
        if (auto inner = child.As<UIComponent>()) ForEachPart(*inner, call);
    }
}

// Locked for as long as the transition plays; a transition that is cut short gives the lock back too.
Task<> PlayLocked(Handle<UIComponent> content, const char* name, std::function<void()> done) {
    TouchHold hold;
    // The waiting also ends when the transition is cut short, so this flag, shared with the
    // callback, tells whether done may run.
    auto ended = std::make_shared<bool>(false);
    content->Transition(name).Play([ended] { *ended = true; });
    co_await content->Transition(name).WaitForEnd();
    hold.Release();
    if (*ended) done();
}

// False also while there is no content; the callers then go on at once instead of waiting for the
// end of a transition.
bool HasTransition(const Handle<UIComponent>& content, const char* name) {
    return content && !content->Transition(name).IsEmpty();
}

}  // namespace

UIViewManager& UIWindowView::Manager() const {
    return *_system->UIManager();
}

std::string UIWindowView::GetWindowName() const {
    return _viewEntry->ViewClass;
}

bool UIWindowView::AlwaysOnTop() const {
    return Manager().WindowAlwaysOnTop.Get() == static_cast<const IUIView*>(this);
}

void UIWindowView::SetAlwaysOnTop(bool onTop) {
    if (onTop) {
        Manager().WindowAlwaysOnTop = Handle<IUIView>(this);
        Manager().AdjustWindowAlwaysOnTop();
    } else if (AlwaysOnTop()) {
        // Only the window that holds the place gives it up, so a call from another window leaves
        // the holder alone.
        Manager().WindowAlwaysOnTop = nullptr;
    }
}

void UIWindowView::Show() {
    // A covered window that is shown directly no longer waits for the one that hid it, so that
    // link goes before the manager hears of the showing.
    if (std::exchange(_isLinked, false)) Manager().Uncover(*this);
    Manager().OnViewWillShow(*this);
    if (_viewEntry->Center) SetCenter(true);
    Appear();
    Manager().OnViewDidShow(*this);
}

// Goes to the root directly, past Show, so the manager gets neither of its two calls and the
// window isn't centred.
void UIWindowView::ShowAsPopup() {
    UIRoot::Get().ShowPopup(*this);
    UIRoot::Get().ArrangeModalLayer();
    DoShowAnimation();
}

// A window that is still on its way out turns round; the toolkit alone would let it vanish.
void UIWindowView::Appear() {
    bool isLeaving = IsShowing() && Content() && Content()->Transition("Hide").IsPlaying();
    // Stopped without its callback, which would hide the very window that is being shown again.
    if (isLeaving) Content()->Transition("Hide").Stop(true, false);
    UIWindow::Show();
    if (isLeaving) DoShowAnimation();
}

void UIWindowView::SetCenter(bool restraint) {
    if (_viewEntry->FullScreen) MakeFullScreen();  // the screen may have changed while the window loaded
    Handle<UIComponent> target = Parent() ? Parent() : Handle<UIComponent>(&UIRoot::Get());
    if (_viewEntry->FullScreen && _system->Data().ScreenMatchMode == ScreenMatchMode::MatchHeight) {
        FitSafeArea();
        OnSizeChanged.AddOnce({this, &UIWindowView::OnScreenResized});
        Device::Current().ScreenChanged.AddOnce({this, &UIWindowView::FitSafeArea});
    } else {
        // Cut to whole units: a window 601 wide in a target of 1280 stands at 339, not at 339.5.
        SetPosition({std::trunc((target->Width() - Width()) / 2), std::trunc((target->Height() - Height()) / 2)});
        // Without restraint the work ends here, before CheckScreenAdaptation; the safe area branch
        // above goes on to it in either case.
        if (!restraint) return;
    }
    if (restraint && _viewEntry->FullScreen) {
        Relations().Add(target, UIRelation::Size);
    } else if (restraint) {
        Relations().Add(target, UIRelation::CenterCenter);
        Relations().Add(target, UIRelation::MiddleMiddle);
    }
    CheckScreenAdaptation();
}

void UIWindowView::FitSafeArea() {
    Handle<UIComponent> content = Content();
    if (!content || _viewEntry->FitSafeAreaMode == FitSafeAreaMode::None) return;
    Vec4 edges = SafeContent::UnsafeEdges();
    if (_viewEntry->FitSafeAreaMode == FitSafeAreaMode::Left) edges.Z = 0;
    _safeContent.Fit(*content, Size(), edges);
    // A finger beside the content must not reach what the window hides. Under modal ones lies a layer for that.
    if (_viewEntry->Mode == UIMode::All && !IsModal()) SetOpaque(content->IsOpaque());
}

void UIWindowView::OnScreenResized(UIEvent&) {
    FitSafeArea();
}

// Unlike in Appear the callbacks run here, so stopping a Hide that is playing can take the window
// away. Callers have to check its state again afterwards.
void UIWindowView::StopTransitions() {
    if (Handle<UIComponent> content = Content())
        for (const auto& transition : content->Transitions()) transition->Stop(true, true);
}

void UIWindowView::DoShowAnimation() {
    StopTransitions();
    if (Content()) Content()->Transition("Hide").Undo();  // it was covered, and Show may move something else
    if (HasTransition(Content(), "Show")) {
        // The handle is tested because the window may be gone by the time the transition ends.
        PlayLocked(Content(), "Show", [window = Handle<UIWindowView>(this)] {
            if (window) window->OnShown();
        }).Detach();
    } else {
        OnShown();
    }
    // The parts start beside the window's own transition, not after it.
    ForEachPart(*this, &AbstractUIComponent::DoShowAnimation);
}

void UIWindowView::DoHideAnimation() {
    StopTransitions();
    if (!IsShowing()) return;  // it was on its way out already
    bool isAnimated = HasTransition(Content(), "Hide");
    if (isAnimated) {
        PlayLocked(Content(), "Hide", [window = Handle<UIWindowView>(this)] {
            if (window) window->HideImmediately();
        }).Detach();
    }
    ForEachPart(*this, &AbstractUIComponent::DoHideAnimation);
    // Comes last because it leads to OnHide, which may dispose of the window, and the parts have
    // to be told before that.
    if (!isAnimated) HideImmediately();
}

void UIWindowView::OnShown() {
    Log::Info(_viewEntry->ViewClass + " Show ", Channel);
}

void UIWindowView::OnHide() {
    Log::Info(_viewEntry->ViewClass + " OnHide ", Channel);
    Manager().OnViewDidHide(*this);
    // A window that is only covered stops here and stays alive until it is given back.
    if (!_disposeAfterHide) return;
    Guarded("telling that the window " + _viewEntry->ViewClass + " has closed",
            [this] { Manager().OnViewDidClose(*this); });
    Dispose();
}

// True only when this very call hid the window. One that is covered already answers false, so a
// second window doesn't take it over.
bool UIWindowView::HideOnOtherViewShow(IUIView& otherView) {
    if (!IsShowing() || _isLinked || &otherView == static_cast<IUIView*>(this) || !_viewEntry->CanHide) return false;
    // A modal window leaves the ordinary ones visible beneath it and hides only other modal ones.
    if (otherView.ViewEntry().Mode == UIMode::Modal && !IsModal()) return false;
    _isLinked = true;
    _viewEntry->HideAction == UIHideAction::Customize ? CustomizeHide() : UIWindow::Hide();
    return true;
}

// Uses Appear and not Show: a window that is given back must not hide others anew, and it isn't
// centred again.
bool UIWindowView::ShowOnOtherViewHide(IUIView&) {
    if (!_viewEntry->CanHide) return false;
    _viewEntry->HideAction == UIHideAction::Customize ? CustomizeShow() : Appear();
    Manager().OnViewDidShow(*this);
    _isLinked = false;
    return true;
}

void UIWindowView::BeginClose() {
    // Set before the manager is told, so that another close arriving during these calls returns at
    // once.
    _disposeAfterHide = true;
    Manager().OnViewWillHide(*this);
    Manager().OnViewWillClose(*this);
}

void UIWindowView::Close() {
    if (_disposeAfterHide) return;
    BeginClose();
    Leave();
}

// A covered window has nothing to hide, but it must end all the same.
void UIWindowView::Leave() {
    IsShowing() ? UIWindow::Hide() : OnHide();
}

void UIWindowView::CloseSilently() {
    if (_disposeAfterHide) return;
    _disposeAfterHide = true;
    // The list is emptied into the manager's cache before the close is announced, and
    // OnViewWillHide, which BeginClose would call, is left out.
    Manager().CacheHidedViews(std::exchange(HidedViews, {}));
    Manager().OnViewWillClose(*this);
    Leave();
}

void UIWindowView::CloseImmediately() {
    // Comes before the check, because ending a Hide that is playing may already finish an earlier
    // close and dispose of the window.
    StopTransitions();
    if (IsDisposed() || _disposeAfterHide) return;
    BeginClose();
    HideNextFrame(this).Detach();
}

// Static and given a handle, since the window may be gone after the frame. Touch stays locked
// until then.
Task<> UIWindowView::HideNextFrame(Handle<UIWindowView> window) {
    TouchHold hold;
    co_await NextFrame();
    if (window) window->IsShowing() ? window->HideImmediately() : window->OnHide();
}

// The waiting ends as soon as a close begins, while the Hide animation may still be playing.
// Captures belong to the lambda and not to the coroutine's frame, so the lambda must outlive the
// waiting.
Task<> UIWindowView::WaitUntilClosed() {
    // Checked at once and then every frame, also after the window is gone.
    return StartTask([window = Handle<UIWindowView>(this)](KeepCaptures) -> Task<> {
        while (window && window->IsShowing() && !window->_disposeAfterHide) co_await NextFrame();
    });
}

UISystem& AbstractUIComponent::System() const {
    return Windows();
}

void UIWindowView::CloseWith(const Handle<UIButton>& button) {
    ToolkitUtils::SetCloseBtnSoundEffect(button);
    button->OnClick.Add(this, &UIWindowView::OnCloseTapped);
}

void UIWindowView::OnCloseTapped() {
    // The interface is a base of the concrete window, not of this class, so only a cast at run
    // time finds it. Windows without it simply close.
    if (auto* closable = dynamic_cast<IClosableWindow*>(this)) return closable->CloseWindow();
    Close();
}

void WindowParts::RefuseRecord(const std::string& window, const std::type_info& wanted, const Value& given) {
    // Window<> passes typeid(void) to say that it takes no record at all.
    std::string expected = wanted == typeid(void) ? "no record" : "a " + ReadableName(wanted);
    throw std::invalid_argument(window + " is opened with " + expected + ", not with a " + ReadableName(given.Type()));
}

}  // namespace Game
