/*
 * Connects the season pass to the rest of the game through registrations: its event kind, the
 * windows that its events open, what may pop up in town, and how the guide's lessons find their
 * text and their list row. The callbacks ask the profiles at the moment they are called, so they
 * follow the state of the season then.
 */
#include "Game/Activity/EventWindow.h"
#include "Game/BattlePass/BattlePassDoubleScoreProfile.h"
#include "Game/BattlePass/BattlePassDoubleScoreWindow.h"
#include "Game/BattlePass/BattlePassMainWindow.h"
#include "Game/BattlePass/BattlePassPreviewWindow.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideRules.h"
#include "Game/Guide/Lessons.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/Server/DataModels/SeasonPass.h"
#include "Game/Server/EventKind.h"

namespace Game {

REGISTER(EventKind::Of<BattlePassProfile, SeasonPassConfig>());
REGISTER(EventWindow::Of<BattlePassProfile>(OpenWindow<BattlePassMainWindow>));
REGISTER(EventWindow::Of<BattlePassDoubleScoreProfile>(OpenWindow<BattlePassDoubleScoreWindow>));

// Enqueues at most one window, and the preview goes before the main window. With AutoOpenWindow
// off the preview is passed over, but the main window may still come, by its own check.
static Task<> ShowSeason(ModalWindowTrigger& town) {
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    if (pass->AutoOpenWindow && pass->CheckAutoOpenPreviewWindow())
        town.EnqueueWindow<BattlePassPreviewWindow>();
    else if (pass->CanAutoOpenWindow())
        town.EnqueueWindow<BattlePassMainWindow>();
    return {};
}
REGISTER(TownPopup{ShowSeason, 7});
REGISTER(TownPopup::When<BattlePassDoubleScoreWindow>(
    [] { return Profile<BattlePassDoubleScoreProfile>()->CanAutoOpenWindow(); }, 8));

// Its lessons call the season by its name.
REGISTER(GuideText{{Lessons::SeasonPass, Lessons::SeasonPassOpen}, [](int, const std::string& key) {
                       // The name goes in as an argument of the localized text, so one text serves
                       // all seasons.
                       return StringUtils::GetLocalizedString(
                           key, Profile<BattlePassProfile>()->GetActivityNameLanguageText());
                   }});

// The lock stands at the row that opens next.
REGISTER(GuideListItem{{Lessons::SeasonPassLock}, [](const Handle<UIComponent>& rows, int) {
                           // The stage number is used directly as the child index, so the order of
                           // the rows has to match the stage numbers. In a full season this is the
                           // last stage.
                           return rows->ChildAt(Profile<BattlePassProfile>()->QueryNewestStageData(true).Stage);
                       }});

}  // namespace Game
