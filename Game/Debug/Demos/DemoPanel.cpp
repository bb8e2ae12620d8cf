/*
 * Loads a panel, lays it over the full screen and then calls Bind, where a subclass wires its
 * controls. OnStart doesn't wait for this, so until it is done Panel() is empty, and Enable and
 * Show do nothing. On has no such check and belongs in Bind or later.
 */
#include "Game/Debug/Demos/DemoPanel.h"

#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Debug/DebugPart.h"

namespace Game {

Task<> DemoPanel::Open() {
    co_await Windows().Initialize();
    co_await ToolkitUtils::AddPackage("UI/", "DebugDemosPackage");
    // The name is that of the object's own class, so MatchmakingDemo gets the component
    // MatchmakingDemo. Without such a component Bind isn't called.
    _panel = UIPackage::Create<UIComponent>("ui://DebugDemosPackage/" + std::string(GetType().Name));
    if (!_panel) co_return;
    UIRoot::Get().Add(_panel);
    _panel->MakeFullScreen();
    Bind();
}

void DemoPanel::OnDestroy() {
    if (_panel) _panel->Dispose();
}

void DemoPanel::On(std::string_view button, Callback action) {
    _panel->Need<UIButton>(button)->OnClick.Set(*this, std::move(action));
}
void DemoPanel::Enable(std::string_view button, bool isEnabled) {
    if (_panel) _panel->Need(button)->SetEnabled(isEnabled);
}
void DemoPanel::Show(std::string_view text, const std::string& words) {
    if (_panel) _panel->Need(text)->SetText(words);
}

}  // namespace Game
