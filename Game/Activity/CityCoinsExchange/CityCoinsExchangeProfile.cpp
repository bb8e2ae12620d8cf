#include "Game/Activity/CityCoinsExchange/CityCoinsExchangeProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(CityCoinsExchangeProfile);

bool CityCoinsExchangeProfile::CheckIsTimeOut() {
    NotBuilt("CityCoinsExchangeProfile::CheckIsTimeOut");
    return true;
}

void CityCoinsExchangeProfile::UnlockNewCity(int) {
    NotBuilt("CityCoinsExchangeProfile::UnlockNewCity");
}

}  // namespace Game
