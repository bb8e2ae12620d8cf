#include "Game/Activity/CityCoinsExchange/CityCoinsExchangeProfile.h"
#include "Game/Activity/CityCoinsExchange/CityCoinsExchangeWindow.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Common/Persistence/GameSave.h"

namespace Game {

REGISTER(EventWindow{"coins_exchange", [] {
                         if (!Profile<CityCoinsExchangeProfile>()->CheckIsTimeOut())
                             OpenWindow<CityCoinsExchangeWindow>();
                     }});

}  // namespace Game
