// The game's one entry to its windows. Open loads a window's packages, builds it, gives it its record and shows it; the
// window that comes back may be closed again at any time, so test the handle after each wait.
//
//     Handle<MailWindow> mail = co_await Windows().Open<MailWindow>({.Subject = "Soup"});
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Core/Value.h"
#include "Engine/Stage/DataObject.h"
#include "Game/Common/UI/UIData.h"
#include "Game/Common/UI/UIViewManager.h"
#include "Game/Common/UI/UIWindowView.h"
#include "Game/PersistentScene/PersistentObjectLocator.h"

namespace Game {

class UISystem : public DataObject, public ILoadsContent, public Object {
public:
    Task<> LoadContent() override;
    // Once: the toolkit's root, the bindings and the common packages. Fails when one of these cannot be had; the next
    // call tries again.
    Task<> Initialize();
    bool IsInitialized() const { return _initialized; }

    template <class T>
    Task<Handle<T>> Open(typename T::OpenedWith record) {
        return OpenOf<T>(std::move(record));
    }
    template <class T>
    Task<Handle<T>> Open() {
        return OpenOf<T>({});
    }
    // By name, where the caller has no class at hand; another record than the window's is refused with an error. Unlike
    // the others it fails before the window system started.
    Task<> Open(std::string viewName, Value data) { co_await Open(std::move(viewName), std::move(data), false); }
    // Closes by itself when the player touches outside of it.
    template <class T>
    Task<Handle<T>> PopUpWindow() {
        Handle<UIWindowView> window = co_await PopUp(T::ClassViewName);
        co_return window.template As<T>();
    }

    Handle<UIWindowView> FindUIView(std::string_view controllerName) const;
    template <class T>
    Handle<T> FindUIView() const {
        return FindUIView(T::ClassViewName).template As<T>();
    }
    bool IsShowingWindow(std::string_view controllerName) const;
    Handle<UIWindowView> GetTopWindow() const;  // absent when another kind of window is on top
    bool HasModalLayer() const;
    bool IsOpening() const { return _openingCount > 0; }

    void HideAllWindows();
    void HideAllExceptModals();
    void DestroyAllWindows();
    void EnableTouch();
    void DisableTouch();
    void ChangeModalLayerAlpha(float alpha);
    void RestoreModalLayerAlpha();
    float GetScaling() const;  // design units in one unit of the root
    Task<> TryLoadCommonExtendPackages();

    Game::UIData& Data() const { return *_data; }
    const Handle<UIViewManager>& UIManager() const { return _manager; }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    template <class T>
    Task<Handle<T>> OpenOf(Value record) {
        Handle<UIWindowView> window = co_await Open(std::string(T::ClassViewName), std::move(record), true);
        co_return window.template As<T>();
    }
    class Opening;  // counts an open until its end, on every path
    Task<Handle<UIWindowView>> Open(std::string viewName, Value data, bool byClass);
    // None when the scene changes meanwhile: what one scene asked for must not open in the next.
    Task<Handle<UIWindowView>> GetOrCreate(std::string viewName, Value data);
    Task<Handle<UIWindowView>> PopUp(std::string viewName);
    static Task<> LoadPackages(std::vector<UIPackageEntry> packages);  // fails when one cannot be had
    static Task<> LoadComponentPackage(UIPackageEntry package);
    Task<> Start();
    void SetUpToolkit();
    void BindClasses();
    void OnOpenStarted() { ++_openingCount; }
    void OnOpenEnded() { --_openingCount; }

    bool _initialized = false;
    int _openingCount = 0;
    std::shared_ptr<Game::UIData> _data = std::make_shared<Game::UIData>();
    std::unique_ptr<UIViewManager> _ownManager;
    Handle<UIViewManager> _manager;
    Task<> _initializing;  // whoever comes meanwhile waits for it too

    CLASS(UISystem, DataObject)
};

inline UISystem& Windows() {
    return PersistentObjectLocator::Get<UISystem>();
}

}  // namespace Game
