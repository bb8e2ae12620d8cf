/*
 * Fills two windows that announce something about the season pass. Both show an icon of the
 * season, a countdown and two buttons that close them. The preview counts down to the start of the
 * season and creates its panel from the season's look, while the double score window counts down
 * to the end of the bonus and uses a panel already in its layout.
 */
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/BattlePass/BattlePassDoubleScoreProfile.h"
#include "Game/BattlePass/BattlePassDoubleScoreWindow.h"
#include "Game/BattlePass/BattlePassPreviewWindow.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/BattlePass/SeasonLook.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/Countdown.h"

namespace Game {

UI_CLASS(BattlePassPreviewWindow);
UI_CLASS(BattlePassDoubleScoreWindow);

Task<> BattlePassPreviewWindow::Initialize() {
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    // Marked as shown on opening, not on closing, so a player who leaves the game with the window
    // open has still seen it.
    pass->SetPreviewWindowIsShowed();
    const std::string package = "BattlePassPreviewPackage";
    // The panel's look is chosen at run time, so it can't be part of the layout; CompNode is the
    // place kept for it.
    auto panel = UIPackage::Create<UIComponent>(OfSeason(package, "PreviewPanel"));
    panel->SetName("PreviewPanel");
    Content()->Need<UIComponent>("CompNode")->Add(panel);
    panel->Need("LocderIcon")->SetIcon(OfSeason(package, "Icon"));
    panel->Need("GraphTitleNode")->SetIcon(OfSeason(package, "CompTitle"));
    panel->Need("TitleText")->SetText(pass->GetActivityNameLanguageText());
    ShowCountdown(panel->Need("TextTimer"), pass->StartDateTime());
    for (const char* button : {"BtnContinue", "BtnClose"}) CloseWith(panel->Need<UIButton>(button));
    // Nothing here is awaited, so the task is already finished when it is returned.
    return {};
}

Task<> BattlePassDoubleScoreWindow::Initialize() {
    auto panel = Content()->Need<UIComponent>("CompPanel");
    panel->Need("LocderIcon")->SetIcon(OfSeason("BattlePassDoubleScorePackage", "Icon"));
    ShowCountdown(panel->Need("TextTimer"), Profile<BattlePassDoubleScoreProfile>()->EndDateTime());
    for (const char* button : {"BtnContinue", "BtnClose"}) CloseWith(panel->Need<UIButton>(button));
    return {};
}

}  // namespace Game
