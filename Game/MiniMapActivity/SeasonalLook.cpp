// In the season of some events the player's buttons are dressed up.
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/MainHud/HudFeature.h"
#include "Game/MainHud/MainWindowBase.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"

namespace Game {

// Asks the event server when nothing is known yet.
static Task<> Dress(Handle<UIComponent> display, std::vector<std::string> buttons) {
    Handle<MiniMapProfile> event = Profile<MiniMapProfile>();
    if (event->NeedUpdateData()) co_await event->GetNewEvent();
    // Tested only after the wait, since the fetch may have changed the status and the profile
    // itself may be gone by then.
    if (!event || event->GetStatus() != ActivityStatus::IsActive || !event->CheckIsNeedShowDecoration()) co_return;
    // While the ornaments' assets are lacking, the buttons simply keep their plain look.
    if (AssetUpdateHelper::Instance().IsAssetLack("Label_UIDecoration")) co_return;
    co_await ToolkitUtils::AddPackage("UI/Extend/UIDecoration/", "UIDecorationPackage");
    // The display may have been closed while the package was loading.
    if (!display || display->IsDisposed()) co_return;
    int number = 0;
    // The position in the list picks the ornament: the first button gets Decoration1, the second
    // Decoration2.
    for (const std::string& button : buttons)
        display->Need<UIComponent>(button)
            ->Need("LoaderDecoration")
            ->SetIcon(Format("ui://UIDecorationPackage/Decoration{0}", ++number));
}
// Detached, so the opening of the display doesn't wait for the server or the package.
REGISTER(HudOpening{
    [](const MainWindowBase& display) { Dress(display.Content(), display.ButtonsToDress()).Detach(); }});

}  // namespace Game
