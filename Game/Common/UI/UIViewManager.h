// Keeps the live windows and the rules by which they cover one another: a window hides others when it is shown, gives
// them back when it goes, or hands them on to a later window that covers them too. Above all of them stands the touch
// mask while touch is locked.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Core/Value.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIGraph;
}

namespace Game {

class UIViewManager : public Object {
public:
    explicit UIViewManager(UISystem& system) : _system(system) {}

    // The live instance when the row wants only one (the record is not given to it again), else a new window, ready to
    // be shown. Fails when the row's class does not exist.
    Task<Handle<UIWindowView>> GetOrCreateView(const UIViewEntry& viewEntry, Value data);
    Handle<UIWindowView> FindExistingView(const UIViewEntry& viewEntry) const;

    void OnViewWillShow(UIWindowView& sourceView);
    void OnViewDidShow(UIWindowView& sourceView);
    void OnViewWillHide(UIWindowView& sourceView);
    void OnViewDidHide(UIWindowView&) {}
    void OnViewWillClose(UIWindowView& sourceView);
    void Uncover(const UIWindowView& view);  // nobody waits to give it back any more
    void OnViewDidClose(UIWindowView& sourceView);
    void CacheHidedViews(const std::vector<Handle<IUIView>>& hidedViews);
    void TransferHidedViews(IUIView& sourceView, IUIView& targetView);

    void DisableTouch();
    void EnableTouch();
    void AdjustWindowAlwaysOnTop();
    Handle<IUIView> WindowAlwaysOnTop;

    void DestroyAllViews();
    bool IsDestroying() const { return _isDestroying; }
    LifeId Scene() const { return *_scene; }  // ends with the next DestroyAllViews, and every unfinished window with it
    const std::vector<Handle<UIWindowView>>& Views() const { return _views; }

private:
    static Task<Handle<UIWindowView>> Create(Handle<UIViewManager> manager, const UIViewEntry& entry, Value data);
    Handle<UIWindowView> FindCoverer(const UIWindowView& view) const;
    Handle<UIWindowView> FindTargetTransferView(const UIWindowView& sourceView) const;
    UIGraph& TouchMask();
    void AdjustTouchMask();

    UISystem& _system;
    std::vector<Handle<IUIView>> _cachedHidedViews;
    std::vector<Handle<UIWindowView>> _views;                            // in the order of their creation
    std::map<const UIViewEntry*, Task<Handle<UIWindowView>>> _creating;  // single windows that are not ready yet
    std::unique_ptr<Object> _scene = std::make_unique<Object>();
    Handle<UIGraph> _touchMask;
    bool _isDestroying = false;
};

}  // namespace Game
