#include "Game/Common/UI/UIViewManager.h"

#include <algorithm>
#include <set>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRelations.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UIData.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/WindowMessages.h"

namespace Game {
namespace {

bool Contains(const std::vector<Handle<IUIView>>& views, const IUIView* view) {
    return std::any_of(views.begin(), views.end(), [view](const auto& each) { return each.Get() == view; });
}

void Remove(std::vector<Handle<IUIView>>& views, const IUIView* view) {
    std::erase_if(views, [view](const auto& each) { return !each || each.Get() == view; });
}

}  // namespace

Handle<UIWindowView> UIViewManager::FindExistingView(const UIViewEntry& viewEntry) const {
    for (const auto& view : _views)
        if (view && view->ViewName() == viewEntry.ViewClass) return view;
    return nullptr;
}

Task<Handle<UIWindowView>> UIViewManager::GetOrCreateView(const UIViewEntry& viewEntry, Value data) {
    if (!viewEntry.Singleton) co_return co_await Create(this, viewEntry, std::move(data));
    if (Handle<UIWindowView> existing = FindExistingView(viewEntry)) co_return existing;
    std::erase_if(_creating, [](const auto& each) { return each.second.IsDone(); });
    if (!_creating.contains(&viewEntry)) {
        auto creation = Create(this, viewEntry, std::move(data));
        if (creation.IsDone()) co_return co_await creation;
        _creating.emplace(&viewEntry, std::move(creation));
    }
    auto creation = _creating.at(&viewEntry);
    co_return co_await creation;
}

Task<Handle<UIWindowView>> UIViewManager::Create(Handle<UIViewManager> manager, const UIViewEntry& entry, Value data) {
    UIPackage::Factory create = UIPackage::FindClass(entry.ViewClass);
    UIComponent* made = create ? create() : nullptr;
    Handle<UIWindowView> view = dynamic_cast<UIWindowView*>(made);
    if (!view) {
        if (made) made->Dispose();
        throw std::invalid_argument("There is no window class " + entry.ViewClass + "; register it with UI_CLASS");
    }
    // A window that fails on its way must not stay behind half made.
    AtScopeEnd discard([view] {
        if (view) view->Dispose();
    });
    co_await EndsWith(manager->Scene());
    view->_system = &manager->_system;
    view->_viewEntry = &entry;
    view->SetName(entry.ViewClass);
    view->BindExtensions();
    co_await view->PreLoad();
    Handle<UIComponent> content =
        UIPackage::Create<UIComponent>("ui://" + entry.Package.Name + "/" + entry.ComponentName);
    if (content) {
        if (entry.FullScreen) content->MakeFullScreen();
        view->SetContent(content);
    }
    view->SetModal(entry.Modal);
    co_await view->Begin(std::move(data));
    if (!view) co_return nullptr;
    discard.Cancel();
    manager->_views.push_back(view);
    co_return view;
}

void UIViewManager::OnViewWillShow(UIWindowView& sourceView) {
    UIMode mode = sourceView.ViewEntry().Mode;
    if (mode == UIMode::None) return;
    for (size_t i = _cachedHidedViews.size(); i-- > 0;) {
        Handle<IUIView> cached = _cachedHidedViews[i];
        if (cached && mode == UIMode::Modal && !cached->IsModal()) continue;
        _cachedHidedViews.erase(_cachedHidedViews.begin() + static_cast<std::ptrdiff_t>(i));
        if (cached) sourceView.HidedViews.push_back(cached);
    }
    for (const auto& view : std::vector(_views))
        if (view && view->HideOnOtherViewShow(sourceView)) sourceView.HidedViews.push_back(view);
}

void UIViewManager::OnViewDidShow(UIWindowView&) {
    AdjustWindowAlwaysOnTop();
    AdjustTouchMask();
}

Handle<UIWindowView> UIViewManager::FindCoverer(const UIWindowView& view) const {
    for (const auto& each : _views)
        if (each && Contains(each->HidedViews, &view)) return each;
    return nullptr;
}

Handle<UIWindowView> UIViewManager::FindTargetTransferView(const UIWindowView& sourceView) const {
    // Closed while it is covered: its coverer stands in front of what it hid, too.
    if (Handle<UIWindowView> coverer = FindCoverer(sourceView)) return coverer;
    auto source = std::find_if(_views.begin(), _views.end(), [&](const auto& view) { return view == &sourceView; });
    if (source == _views.end()) return nullptr;
    auto target = std::find_if(source + 1, _views.end(),
                               [](const auto& view) { return view && view->ViewEntry().Mode != UIMode::None; });
    return target == _views.end() ? nullptr : *target;
}

void UIViewManager::OnViewWillHide(UIWindowView& sourceView) {
    if (sourceView.ViewEntry().Mode == UIMode::None) return;
    if (Handle<UIWindowView> target = FindTargetTransferView(sourceView)) TransferHidedViews(sourceView, *target);
    Handle<UIWindowView> above = sourceView.IsShowing() ? &sourceView : FindCoverer(sourceView);
    UIRoot& root = UIRoot::Get();
    for (const auto& view : std::exchange(sourceView.HidedViews, {})) {
        if (!view || !view->ShowOnOtherViewHide(sourceView) || !view || !above || !above->IsShowing()) continue;
        // It comes back behind the window that goes, and so behind everything that has opened since.
        root.MoveTo(*view->View(), root.IndexOf(*above));
        root.ArrangeModalLayer();
    }
}

void UIViewManager::TransferHidedViews(IUIView& sourceView, IUIView& targetView) {
    std::erase_if(sourceView.HidedViews, [&](const Handle<IUIView>& view) {
        if (!view || view.Get() == &targetView) return !view;
        if (targetView.ViewEntry().Mode == UIMode::Modal && !view->ViewEntry().Modal) return false;
        if (!Contains(targetView.HidedViews, view.Get())) targetView.HidedViews.push_back(view);
        return true;
    });
}

void UIViewManager::OnViewWillClose(UIWindowView& sourceView) {
    std::erase_if(_views, [&](const auto& view) { return !view || view == &sourceView; });
    Uncover(sourceView);
}

void UIViewManager::Uncover(const UIWindowView& view) {
    Remove(_cachedHidedViews, &view);
    for (const auto& each : _views)
        if (each) Remove(each->HidedViews, &view);
}

void UIViewManager::OnViewDidClose(UIWindowView& sourceView) {
    Messages().DispatchMessage(MessageKey::UIView_OnViewDidClose, Handle<IUIView>(&sourceView));
}

void UIViewManager::CacheHidedViews(const std::vector<Handle<IUIView>>& hidedViews) {
    _cachedHidedViews.insert(_cachedHidedViews.end(), hidedViews.begin(), hidedViews.end());
}

UIGraph& UIViewManager::TouchMask() {
    if (!_touchMask) {
        auto* mask = new UIGraph;
        UIRoot& root = UIRoot::Get();
        mask->SetName("TouchMaskLayer");
        mask->SetSize(root.Size());
        mask->DrawRect(0, White, Transparent);
        mask->Relations().Add(&root, UIRelation::Size);
        _touchMask = mask;
    }
    return *_touchMask;
}

void UIViewManager::DisableTouch() {
    UIRoot::Get().Add(&TouchMask());
    AdjustTouchMask();
}

void UIViewManager::EnableTouch() {
    if (_touchMask) _touchMask->RemoveFromParent();
}

void UIViewManager::AdjustTouchMask() {
    if (_touchMask && _touchMask->IsOnStage()) UIRoot::Get().MoveToTop(*_touchMask);
}

void UIViewManager::AdjustWindowAlwaysOnTop() {
    if (!WindowAlwaysOnTop || !WindowAlwaysOnTop->IsShowing()) return;
    UIRoot& root = UIRoot::Get();
    Handle<UIWindow> top = root.TopWindow();
    Handle<UIComponent> onTop = WindowAlwaysOnTop->View();
    if (!top || onTop == top.Get()) return;
    root.MoveTo(*onTop, root.IndexOf(*top));
    root.ArrangeModalLayer();
}

void UIViewManager::DestroyAllViews() {
    // Leaving the stage runs the windows' own code, which may ask for further windows: none of them is opened.
    _isDestroying = true;
    AtScopeEnd done([this] { _isDestroying = false; });
    _cachedHidedViews.clear();
    _creating.clear();
    _scene = std::make_unique<Object>();
    UIRoot& root = UIRoot::Get();
    for (const auto& child : root.Children())
        if (child && child.As<IUIView>()) root.Remove(*child);
    root.ArrangeModalLayer();
    std::set<std::string> packages;
    for (const auto& view : std::exchange(_views, {})) {
        if (!view) continue;
        packages.insert(view->ViewEntry().Package.Name);
        for (const UIPackageEntry& package : view->ViewEntry().DependPackages) packages.insert(package.Name);
        view->Dispose();
    }
    // What every scene shows stays.
    for (const auto* common : {&_system.Data().CommonPackages, &_system.Data().CommonExtendPackages})
        for (const UIPackageEntry& package : *common) packages.erase(package.Name);
    for (const std::string& package : packages)  // the assets' own cleaning up may have come first
        if (UIPackage::Find(package)) ToolkitUtils::UnloadAssets(package);
}

}  // namespace Game
