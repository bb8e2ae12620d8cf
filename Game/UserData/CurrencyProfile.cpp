#include "Game/UserData/CurrencyProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(CurrencyProfile);

int64_t CurrencyProfile::GetCurrencyNumById(int) {
    NotBuilt("CurrencyProfile::GetCurrencyNumById");
    return 0;
}

void CurrencyProfile::AddCurrencyNumById(int, int64_t, bool) {
    NotBuilt("CurrencyProfile::AddCurrencyNumById");
}

}  // namespace Game
