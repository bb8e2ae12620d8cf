/*
 * Supplies RankTopWindow with the smiley event and its prefabs, and reports the showing to the
 * profile by message.
 */
#include "Game/ServerEvent/SmileyRank/SmileyRankTopWindow.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankHelpWindow.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankMessages.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"

namespace Game {

UI_CLASS(SmileyRankTopWindow);
// Registered here because the help window has nothing but a header.
UI_CLASS(SmileyRankHelpWindow);

// The folder must end with a slash, since file names are appended to it directly.
SmileyRankTopWindow::SmileyRankTopWindow()
    : RankTopWindow(Profile<SmileyRankProfile>(), "Assets/Game/SmileyRank/Prefab/") {}

void SmileyRankTopWindow::TellShown() {
    Messages().DispatchMessage(MessageKey::SmileyRank_ShowTopWindow);
}

}  // namespace Game
