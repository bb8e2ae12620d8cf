#include "Game/Common/UI/UISystem.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetLabels.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/ScreenAdapter.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/WindowMessages.h"

namespace Game {

REGISTER_CLASS(UISystem);

class UISystem::Opening {
public:
    explicit Opening(UISystem& system) : _system(&system) { ++system._openingCount; }
    ~Opening() { End(); }
    void End() {
        if (_system) --_system->_openingCount;
        _system = nullptr;
    }

private:
    Handle<UISystem> _system;
};

void UISystem::OnEnable() {
    Messages().RegisterMessage(MessageKey::UIWindowHelper_OpenWindowStarted, this, &UISystem::OnOpenStarted);
    Messages().RegisterMessage(MessageKey::UIWindowHelper_OpenWindowEnded, this, &UISystem::OnOpenEnded);
}

void UISystem::OnDisable() {
    Messages().RemoveMessage(this);
}

Task<> UISystem::LoadContent() {
    auto data = co_await AssetsManager::Instance().LoadAssetAsync<DataObject>("Assets/Game/UI/UIData.txt",
                                                                              AssetType::Normal, true);
    if (auto table = std::dynamic_pointer_cast<Game::UIData>(data)) _data = table;
    co_await _data->LoadContent();
}

Task<> UISystem::Initialize() {
    if (_initialized) return {};
    if (_initializing.IsDone()) _initializing = Start();
    return _initializing;
}

Task<> UISystem::Start() {
    if (!_manager) {
        SetUpToolkit();
        BindClasses();
    }
    co_await All({LoadPackages(_data->CommonPackages), TryLoadCommonExtendPackages()});
    _initialized = true;
}

void UISystem::SetUpToolkit() {
    ToolkitUtils::InstallSources();
    UIRoot& root = UIRoot::Get();
    root.SetBars([](Vec2 screen) {
        bool hasBars = ScreenAdapterUtil::IsActivateTopAndBottomBlackMask(screen);
        return hasBars ? static_cast<float>(ScreenAdapterUtil::BlackMaskUnilateralHeight(screen)) : 0;
    });
    UIMatch match = _data->ScreenMatchMode == ScreenMatchMode::MatchHeight  ? UIMatch::Height
                    : _data->ScreenMatchMode == ScreenMatchMode::MatchWidth ? UIMatch::Width
                                                                            : UIMatch::WidthOrHeight;
    root.SetDesignSize(
        {static_cast<float>(_data->DesignResolutionWidth), static_cast<float>(_data->DesignResolutionHeight)}, match);
    root.SetModalTint(UIRoot::UsualModalTint);
    root.SetWaitingSign("ui://m07yyq7dief934");
    root.SetBringsToFront(false);
    _ownManager = std::make_unique<UIViewManager>(*this);
    _manager = _ownManager.get();
}

void UISystem::BindClasses() {
    for (const UIBindingEntry& entry : _data->UIBindingEntries)
        UIPackage::Bind("ui://" + entry.PackageName + "/" + entry.ComponentName, entry.ExtensionClass);
}

Task<> UISystem::TryLoadCommonExtendPackages() {
    if (!AssetsManager::Instance().CheckAssetNeedDownload(AssetLabels::Extend))
        co_await LoadPackages(_data->CommonExtendPackages);
}

Task<> UISystem::LoadPackages(std::vector<UIPackageEntry> packages) {
    std::vector<Task<>> loads;
    for (const UIPackageEntry& package : packages) loads.push_back(LoadComponentPackage(package));
    co_await All(std::move(loads));
}

Task<> UISystem::LoadComponentPackage(UIPackageEntry package) {
    if (package.Name.empty()) co_return;
    Handle<UIPackage> loaded = co_await ToolkitUtils::AddPackage(package);
    if (!loaded) throw std::runtime_error("The UI package " + package.Path + package.Name + " cannot be had");
    // A scene change takes the textures of window packages away; opening one of its windows brings them back.
    co_await loaded->ReloadAssets();
}

Task<Handle<UIWindowView>> UISystem::GetOrCreate(std::string viewName, Value data) {
    if (!_initialized) co_await Initialize();
    if (_manager->IsDestroying()) {
        Log::Warn("The window " + viewName + " is not opened while the scene changes");
        co_return nullptr;
    }
    co_await EndsWith(_manager->Scene());
    const UIViewEntry* entry = _data->QueryByName(viewName);
    if (!entry) throw std::invalid_argument("The UI data has no row for the window " + viewName);
    std::vector<UIPackageEntry> packages = entry->DependPackages;
    packages.push_back(entry->Package);
    co_await LoadPackages(std::move(packages));
    co_return co_await _manager->GetOrCreateView(*entry, std::move(data));
}

Task<Handle<UIWindowView>> UISystem::Open(std::string viewName, Value data, bool byClass) {
    Log::Debug(std::string("UISystem.Open ") + (byClass ? "1" : "2") + " ---> " + viewName);
    try {
        if (!byClass && !_initialized) throw std::logic_error("The window system has not started yet");
        TouchHold hold;
        Opening opening(*this);
        Handle<UIWindowView> window = co_await GetOrCreate(viewName, std::move(data));
        if (!window) co_return nullptr;
        std::string announced = byClass ? window->GetWindowName() : window->ViewEntry().ViewClass;
        window->Show();
        opening.End();
        hold.Release();
        Messages().DispatchMessage(MessageKey::UISystem_OpenWindow, announced);
        co_return window;
    } catch (...) {
        LogError("opening the window " + viewName, std::current_exception());
        throw;
    }
}

Task<Handle<UIWindowView>> UISystem::PopUp(std::string viewName) {
    Opening opening(*this);
    Handle<UIWindowView> window = co_await GetOrCreate(std::move(viewName), {});
    if (window) window->ShowAsPopup();
    co_return window;
}

Handle<UIWindowView> UISystem::FindUIView(std::string_view controllerName) const {
    const UIViewEntry* entry = _data->QueryByName(controllerName);
    return entry && _manager ? _manager->FindExistingView(*entry) : nullptr;
}

bool UISystem::IsShowingWindow(std::string_view controllerName) const {
    Handle<UIWindowView> view = FindUIView(controllerName);
    return view && view->IsShowing();
}

Handle<UIWindowView> UISystem::GetTopWindow() const {
    if (!_manager) return nullptr;
    return UIRoot::Get().TopWindow().As<UIWindowView>();
}

bool UISystem::HasModalLayer() const {
    return UIRoot::Get().HasModalWindow();
}

void UISystem::HideAllWindows() {
    UIRoot::Get().HideAllWindows();
}
void UISystem::HideAllExceptModals() {
    UIRoot::Get().HideAllButModal();
}
void UISystem::DestroyAllWindows() {
    if (_manager) _manager->DestroyAllViews();
}
void UISystem::EnableTouch() {
    if (_manager) _manager->EnableTouch();
}
void UISystem::DisableTouch() {
    if (_manager) _manager->DisableTouch();
}

void UISystem::ChangeModalLayerAlpha(float alpha) {
    UIRoot::Get().SetModalTint({0.22f, 0.07f, 0.24f, alpha});
}
void UISystem::RestoreModalLayerAlpha() {
    UIRoot::Get().SetModalTint(UIRoot::UsualModalTint);
}

float UISystem::GetScaling() const {
    // With bars the design is higher by both of them, and the root's height is shrunk by the same share.
    return static_cast<float>(_data->DesignResolutionHeight) / UIRoot::Get().Height();
}

}  // namespace Game
