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
    pass->SetPreviewWindowIsShowed();
    const std::string package = "ui://BattlePassPreviewPackage/", season = "_" + pass->QueryAssetSuffix(),
                      ownPanel = package + "PreviewPanel" + season, ownTitle = package + "CompTitle" + season;
    auto place = Content()->Need<UIComponent>("CompNode");
    auto panel = UIPackage::Create<UIComponent>(UIPackage::Exists(ownPanel) ? ownPanel : package + "PreviewPanel");
    place->Add(panel);
    panel->SetName("PreviewPanel");
    panel->Need("LocderIcon")->SetIcon(OfSeason("BattlePassPreviewPackage", "Icon"));
    if (UIPackage::Exists(ownTitle))
        panel->Need("GraphTitleNode")->SetIcon(ownTitle);
    else
        panel->Need("TitleText")->SetText(pass->GetActivityNameLanguageText());
    ShowCountdown(panel->Need("TextTimer"), pass->StartDateTime());
    for (const char* button : {"BtnContinue", "BtnClose"}) CloseWith(panel->Need<UIButton>(button));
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
