/*
 * Shows the feast's landscape and switches between its two views. Initialize dresses the window
 * and registers the messages that change the view or the title, and the first OnShown picks the
 * view to start with. Both methods that show a view select a page, turn the scenery with LookAt
 * and start the panel's Show without waiting for it. Whether the player comes from a level is read
 * from PassedLevel in MiniMapProfile, which is reset once it has been read.
 */
#include "Game/MiniMapActivity/MiniMapMainWindow.h"

#include <utility>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/MusicMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MiniMapActivity/FeastLook.h"
#include "Game/MiniMapActivity/MiniMapMainPanel.h"
#include "Game/MiniMapActivity/MiniMapMessages.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/MiniMapActivity/MiniMapRestaurantPanel.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"

namespace Game {

UI_CLASS(MiniMapMainWindow);

static Handle<MiniMapProfile> Map() {
    return Profile<MiniMapProfile>();
}

// Null when the loader holds no component, so callers test the answer before they use it.
static Handle<UIComponent> Shown(const UIComponent& content, const char* loader) {
    return content.Need<UILoader>(loader)->Component();
}

Task<> MiniMapMainWindow::Initialize() {
    Map()->SetWelcomeTag();
    // The pictures below come from FeastLook, so its package is awaited before the first of them
    // is set.
    co_await FeastLook::LoadPackage();
    Content()->Need("BGLoader")->SetIcon(FeastLook::Item("CompMiniMapBG"));
    Content()->Need("FrontLoader")->SetIcon(FeastLook::Item("CompMiniMapFront"));
    Content()->Need("TitleLoader")->SetIcon(FeastLook::Item("CompRestaurantTitle"));
    if (auto landscape = Shown(*Content(), "BGLoader")) {
        FeastLook::PutMotion(landscape->Find<UIGraph>("BGKineticGraph"), "UnderBGKinetic").Detach();
        FeastLook::PutMotion(landscape->Find<UIGraph>("KineticGraph"), "BGKinetic").Detach();
    }
    if (auto title = Shown(*Content(), "TitleLoader")) {
        title->Need("Board")->SetIcon(FeastLook::Item("Board"));
        FeastLook::PutMotion(title->Find<UIGraph>("GraphTitle"), "TitleKinetic").Detach();
    }
    ChangeTitleText("");
    CloseWith(Content()->Need<UIButton>("CloseBtn"));

    using namespace MessageKey;
    Messages().RegisterMessage(MiniMap_CloseMainWindow, this, &MiniMapMainWindow::CloseWindow);
    Messages().RegisterMessage(MiniMap_ShowMiniMapRestaurantPanel, this,
                               &MiniMapMainWindow::ShowMiniMapRestaurantPanel);
    Messages().RegisterMessage(MiniMap_ShowMiniMapMainPanel, this, &MiniMapMainWindow::ShowMiniMapMainPanel);
    Messages().RegisterMessage(MiniMap_ChangeTitleText, this, &MiniMapMainWindow::ChangeTitleText);
}

void MiniMapMainWindow::OnShown() {
    UIWindowView::OnShown();
    // The rest runs once per window. A later OnShown ends here, so music and view stay as they
    // were.
    if (std::exchange(_hasArrived, true)) return;
    BGMSwitcher::FadeIn(FeastLook::Music());
    const int passed = Map()->EventParameters.PassedLevel,
              region = passed == -1 ? -1 : Config<ActivityLevelConfig>().GetRegionByLevelId(passed);
    // Reset after region has been worked out from it, so that CanAutoOpenWindow doesn't answer
    // true again for the same level.
    if (passed != -1) Map()->SetPassedLevel(-1);
    // The event may have ended during the level.
    if (region != -1 && Map()->GetRegionState(region) == RegionState::Opening)
        ShowMiniMapRestaurantPanel(region);
    else
        ShowMiniMapMainPanel();
}

void MiniMapMainWindow::ShowMiniMapMainPanel() {
    Content()->SelectPage("MiniMapStateCtr", "ShowMainPanel");
    LookAt(0);
    Content()->Need<CompMiniMapMainPanel>("CompMiniMapMainPanel")->Show().Detach();
}

void MiniMapMainWindow::ShowMiniMapRestaurantPanel(int region) {
    Content()->SelectPage("MiniMapStateCtr", "ShowRestaurantPanel");
    // Spreads the kitchens evenly around 0, where the view of all of them looks. With four, places
    // 1 to 4 give -1.5, -0.5, 0.5 and 1.5; the cast keeps the half that whole-number division
    // would drop.
    LookAt(static_cast<float>(Map()->IndexOfRegion(region)) - static_cast<float>(Map()->KeyCount() + 1) / 2);
    Content()->Need<CompMiniMapRestaurantPanel>("CompMiniMapRestaurantPanel")->Show(region).Detach();
}

void MiniMapMainWindow::ChangeTitleText(const std::string& title) {
    if (auto board = Shown(*Content(), "TitleLoader"))
        board->Need("Title")->SetText(title.empty() ? FeastLook::Title() : title);
}

void MiniMapMainWindow::LookAt(float side) {
    // A loader whose component is missing or isn't a FeastScenery is passed over.
    for (const char* loader : {"BGLoader", "FrontLoader"})
        if (auto scenery = Shown(*Content(), loader).As<FeastScenery>()) scenery->LookAt(side);
}

void MiniMapMainWindow::CloseWindow() {
    Messages().DispatchMessage(MessageKey::BgMusic_RestoreNormal);
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, Map()->GetActivityName());
    Close();
}

}  // namespace Game
