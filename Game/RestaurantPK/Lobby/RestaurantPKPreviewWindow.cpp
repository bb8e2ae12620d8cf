/*
 * Presents the duel event before the player enters it: a figure of Marlo, a hint about the level
 * that is needed and a countdown to the end. Everything reads the same event profile, so
 * Initialize fetches that first. The play button closes this window and leads on to the activity
 * window.
 */
#include "Game/RestaurantPK/RestaurantPKPreviewWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/StoryCook.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

UI_CLASS(RestaurantPKPreviewWindow);

Task<> RestaurantPKPreviewWindow::Initialize() {
    _pkProfile = Profile<RestaurantPKProfile>();
    _pkProfile->ChangeAutoOpenWindow(false);
    CloseWith(Content()->Need<UIButton>("CompPanel/BtnClose"));
    Content()->Need("CompPanel/BtnPlay")->OnClick.Set(*this, [this](UIEvent&) { OnPlayButtonClick(); });
    Handle<UIHolder> host = new UIHolder;
    Content()->Need<UIGraph>("CompPanel/GraphMarlo")->SetContent(host);
    ShowStoryCook("Marlo", host, 60).Detach();
    InitLevelTips();
    ShowCountdown(Content()->Need("CompPanel/CompTime/TextTimer"), _pkProfile->EndDateTime());
    // Nothing is awaited, as the figure loads detached and does not hold the window back.
    return {};
}

void RestaurantPKPreviewWindow::InitLevelTips() {
    // The requirement is a total level; its entry gives the city and the level within that city
    // for the text.
    const LevelEntry* needed = Config<LevelConfig>().GetLevelEntryByTotalLvl(_pkProfile->RequirementToJoin);
    // Reaching the needed level is enough: with a needed id of 105 the hint shows at 104 and hides
    // at 105. Without an entry it stays hidden.
    const bool isFar = needed && Profile<RestaurantProfile>()->LevelId < needed->Id;
    auto panel = Content()->Need<UIComponent>("CompPanel");
    panel->SelectPage("LevelTipsState", isFar ? "Show" : "Hide");
    if (needed)
        panel->Need("TextLevelTips")
            ->SetText(StringUtils::GetLocalizedString(
                "SMILEY_RANKS_ICON_TEXT", Config<CityConfig>().GetCityNameById(needed->CityId), needed->CityLvl));
}

void RestaurantPKPreviewWindow::OnPlayButtonClick() {
    // Offline the window stays open, so the player can try again.
    if (NetworkHelper::TellIfOffline()) return;
    Close();
    // In any other state of the event the button only closes the window.
    if (_pkProfile->IsActiveStatus() || _pkProfile->IsSettledAndWaitReceiveRewardsStatus())
        UIWindowHelper::OpenActivityWindow(_pkProfile->GetActivityName()).Detach();
}

}  // namespace Game
