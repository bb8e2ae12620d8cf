/*
 * Looks up both sides of a booster combination once, when the object is made, and lets the payment
 * check and the sale work from the stored coin and price.
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/BoosterCombination.h"

#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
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
    // IsOffered() has to come first: To is read for the sale's arguments and is null at the top
    // level. The stock is tested through the lambda, so with Used at 2, holding 1 booster is not
    // enough.
    if (!IsOffered() || !Sell({.CurrencyId = CoinId,
                               .Price = Price,
                               .Reason = {"BoostUpgrade", To->Id, 1},
                               .Goods = {{To->Id, 1}},
                               .IsOffered = [&] { return boosters->GetCount(From->Id) >= Used; },
                               .Mark = [&] { boosters->ReduceConsumable(From->Id, Used); }}))
        return false;
    Did(Deed::CombinedBoosters);
    // To is tested, not From, because it is the level just reached.
    if (Config<ConsumablesConfig>().GetEntityIsMaxLevel(To->Id)) Did(Deed::PerfectedBooster);
    return true;
}

}  // namespace Game
