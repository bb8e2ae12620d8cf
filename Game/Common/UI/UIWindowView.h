// The base of every window, and of the reusable parts that windows embed. The window system creates a window from its
// row in the UI data, gives it its record once through Initialize, and shows it with its layout's "Show" animation.
//
//     class MailWindow : public Window<MailWindowData>, public IClosableWindow {
//     public:
//         Task<> Initialize(MailWindowData data) override;
//         void CloseWindow() override { Close(); }  // the device's back key
//         WINDOW(MailWindow)
//     };
//     UI_CLASS(MailWindow);  // in the .cpp file
//
// Whoever opens it gives that record, or none, which is MailWindowData{}; with another one it doesn't compile. A window
// that needs to know nothing is a Window<>, and has Initialize() without an argument.
//
// A scene change takes all windows away without their close animations: what must not outlive a window ends in
// OnDispose or belongs to it as its owner.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Core/Value.h"
#include "Engine/Toolkit/UIWindow.h"
#include "Game/Common/UI/SafeContent.h"
#include "Game/Engine.h"

namespace Engine {
class UIButton;
}

namespace Game {

class UISystem;
class UIViewManager;
struct UIViewEntry;

class IUIView {
public:
    virtual ~IUIView() = default;
    virtual Handle<UIComponent> View() = 0;
    virtual Handle<UIComponent> Content() const = 0;
    virtual const UIViewEntry& ViewEntry() const = 0;
    virtual bool AlwaysOnTop() const = 0;
    virtual void SetAlwaysOnTop(bool onTop) = 0;
    virtual bool IsShowing() const = 0;
    virtual bool IsModal() const = 0;
    // Whether the town's queue of pop-ups goes on once this window has closed.
    bool AutoCheckWindowQueue = true;
    std::vector<Handle<IUIView>> HidedViews;  // what it hid when it was shown, in that order

    virtual void Show() = 0;
    virtual void Close() = 0;
    virtual void CloseImmediately() = 0;
    virtual bool ShowOnOtherViewHide(IUIView& otherView) = 0;
    virtual bool HideOnOtherViewShow(IUIView& otherView) = 0;
};

class IUIComponent {
public:
    virtual ~IUIComponent() = default;
    virtual Task<> PreLoad() { return {}; }
};

// What a window does when the back key is pressed while it is on top.
class IClosableWindow {
public:
    virtual ~IClosableWindow() = default;
    virtual void CloseWindow() = 0;
};

// Gives a window class the name by which rows, messages and the registry know it.
#define WINDOW(Name)                                    \
public:                                                 \
    static constexpr const char* ClassViewName = #Name; \
    std::string ViewName() const override {             \
        return #Name;                                   \
    }

namespace WindowParts {
[[noreturn]] void RefuseRecord(const std::string& window, const std::type_info& wanted, const Value& given);
}

class UIWindowView : public UIWindow, public IUIView, public IUIComponent {
public:
    Handle<UIComponent> View() override { return this; }
    Handle<UIComponent> Content() const override { return UIWindow::Content(); }
    const UIViewEntry& ViewEntry() const override { return *_viewEntry; }
    bool AlwaysOnTop() const override;
    void SetAlwaysOnTop(bool onTop) override;
    bool IsShowing() const override { return UIWindow::IsShowing(); }
    bool IsModal() const override { return UIWindow::IsModal(); }
    virtual std::string ViewName() const = 0;

    void Show() override;
    void ShowAsPopup();                // until the player touches outside of it; covers nothing
    void Close() override;             // with the "Hide" animation; the window is disposed afterwards
    void CloseSilently();              // what it hid stays hidden and waits for the next window that hides others
    void CloseImmediately() override;  // without animation, one frame later
    Task<> WaitUntilClosed();          // also ends when the window is merely covered
    bool IsClosing() const { return _disposeAfterHide; }

    bool ShowOnOtherViewHide(IUIView& otherView) override;
    bool HideOnOtherViewShow(IUIView& otherView) override;

    virtual void BindExtensions() {}            // before its content is built: UIPackage::Bind<T>(url)
    virtual std::string GetWindowName() const;  // in the message that announces it

protected:
    void OnShown() override;
    void OnHide() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    virtual void CustomizeHide() { UIWindow::Hide(); }
    virtual void CustomizeShow() { Appear(); }
    void CloseWith(const Handle<UIButton>& button);  // does what the back key does, with the sound of closing
    virtual void CheckScreenAdaptation() {}          // after centring: adjust the layout to the safe area
    void SetCenter(bool restraint);  // with restraint it keeps to the middle, or fills the screen, when that changes
    UISystem& System() const { return *_system; }
    UIViewManager& Manager() const;

private:
    friend class UIViewManager;
    virtual Task<> Begin(Value record) = 0;  // see Window
    void OnCloseTapped();
    void Appear();
    void FitSafeArea();
    void OnScreenResized(UIEvent& event);
    void StopTransitions();
    void BeginClose();
    void Leave();
    static Task<> HideNextFrame(Handle<UIWindowView> window);

    UISystem* _system = nullptr;
    const UIViewEntry* _viewEntry = nullptr;
    SafeContent _safeContent;
    bool _disposeAfterHide = false;
    bool _isLinked = false;  // hidden because another window covers it
};

template <class Record = void>
class Window : public UIWindowView {
public:
    using OpenedWith = Record;
    virtual Task<> Initialize(Record record) = 0;

private:
    Task<> Begin(Value record) final {
        if (record.IsEmpty()) return Initialize(Record());
        if (!record.Is<Record>()) WindowParts::RefuseRecord(ViewName(), typeid(Record), record);
        return Initialize(std::move(*record.As<Record>()));
    }
};

template <>
class Window<void> : public UIWindowView {
public:
    using OpenedWith = void;
    virtual Task<> Initialize() { return {}; }

private:
    Task<> Begin(Value record) final {
        if (!record.IsEmpty()) WindowParts::RefuseRecord(ViewName(), typeid(void), record);
        return Initialize();
    }
};

// A part of windows that has a life of its own: a currency bar, a list's cell, a panel.
class AbstractUIComponent : public UIComponent, public IUIComponent {
public:
    virtual void DoShowAnimation() {}  // when the window that contains it shows or hides
    virtual void DoHideAnimation() {}

protected:
    UISystem& System() const;
};

}  // namespace Game
