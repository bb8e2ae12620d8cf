#include "Game/Restaurant/UI/WorkTableUpgrade/BoosterCombination.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

BoosterCombination::BoosterCombination(int boosterId)
    : From(Config<ConsumablesConfig>().QueryById(boosterId)),
      To(Config<ConsumablesConfig>().GetNextLvEntity(boosterId)),
      CoinId(Config<CurrencyConfig>().MaxUnlockedCityCoin()),
      Price(To ? To->BoostUpgrade : 0) {}

bool BoosterCombination::CanBePaid() const {
    return Profile<CurrencyProfile>()->CheckCurrencyNumById(CoinId, Price);
}

bool BoosterCombination::Buy() const {
    Handle<ConsumablesProfile> boosters = Profile<ConsumablesProfile>();
    if (!IsOffered() || boosters->GetCount(From->Id) < Used) return false;
    if (!Profile<CurrencyProfile>()->SubCurrencyNumById(CoinId, Price, {"BoostUpgrade", To->Id, 1})) return false;
    boosters->ReduceConsumable(From->Id, Used);
    To->OnRewarded(1);
    Did(Deed::CombinedBoosters);
    if (Config<ConsumablesConfig>().GetEntityIsMaxLevel(To->Id)) Did(Deed::PerfectedBooster);
    return true;
}

}  // namespace Game
