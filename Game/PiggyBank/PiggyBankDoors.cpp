/*
 * Connects the piggy bank to the rest of the game by registrations: its event kind with its
 * config, its profile as an activity, its window as event window and town popup, and a counter of
 * deeds. Through the last, a won level whose rules fill the bank reaches OnLevelWon with its
 * difficulty and score.
 */
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/PiggyBank/PiggyBankProfile.h"
#include "Game/PiggyBank/PiggyBankWindow.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/LevelRules.h"
#include "Game/Server/DataModels/Offers.h"
#include "Game/Server/EventKind.h"

namespace Game {

static void OpenPiggyBank() {
    const auto& config = Profile<PiggyBankProfile>()->PiggyBankConfig;
    // A config that hasn't come yet and one without products both make this condition false.
    OpenUnlessOffline(config && !config->Products.empty(), OpenWindow<PiggyBankWindow>);
}
REGISTER(EventKind::Of<PiggyBankProfile, PiggyBankConfig>());
REGISTER(GameActivity{[] { return Profile<PiggyBankProfile>(); }});
REGISTER(EventWindow::Of<PiggyBankProfile>(OpenPiggyBank));
REGISTER(TownPopup::When<PiggyBankWindow>([] { return Profile<PiggyBankProfile>()->CheckIsPopPiggyBank(); }, 9));

static void FillWithWins(Deed deed, const DeedDetails&) {
    if (deed == Deed::WonLevel && Level()->Rules().FillsPiggyBank)
        Profile<PiggyBankProfile>()->OnLevelWon(Level()->LevelInfo()->Diff(), Level()->LevelScore);
}
REGISTER(DeedCounter{6, FillWithWins});

}  // namespace Game
