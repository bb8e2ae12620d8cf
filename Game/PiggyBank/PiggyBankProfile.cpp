#include "Game/PiggyBank/PiggyBankProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(PiggyBankProfile);

void PiggyBankProfile::OnLevelWon(int, int) {
    NotBuilt("PiggyBankProfile::OnLevelWon");
}

}  // namespace Game
