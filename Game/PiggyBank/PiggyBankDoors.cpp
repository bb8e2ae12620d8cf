#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/PiggyBank/PiggyBankProfile.h"
#include "Game/PiggyBank/PiggyBankWindow.h"

namespace Game {

static void OpenPiggyBank() {
    const auto& config = Profile<PiggyBankProfile>()->PiggyBankConfig;
    OpenUnlessOffline(config && !config->Products.empty(), OpenWindow<PiggyBankWindow>);
}
REGISTER(EventWindow{"piggy_bank", OpenPiggyBank});

}  // namespace Game
