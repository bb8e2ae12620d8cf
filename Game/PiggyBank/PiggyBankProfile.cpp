#include "Game/PiggyBank/PiggyBankProfile.h"

namespace Game {

REGISTER_CLASS(PiggyBankProfile);

}  // namespace Game
