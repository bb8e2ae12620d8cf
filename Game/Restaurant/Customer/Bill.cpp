/*
 * Adds up a customer's dishes and works out the tip from the sum. What pets add goes into the
 * total and is also counted apart. AddLikeBonus and TipFor take their share of OrdersPrice as it
 * stands, so the dishes have to be added first, and a like bonus raises a tip worked out after it.
 */
#include "Game/Restaurant/Customer/Bill.h"

#include <algorithm>
#include <cmath>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

void Bill::AddDish(int dishId) {
    float organic = 0;
    Level()->LevelInfo()->LevelBuffs.CheckBuffEnable(EffectType::OrganicFood, organic);
    // Guests pay whole coins. The rest counts for the next dish, or cheap ones would lose most of the greens'
    // coins.
    int& rest = Level()->LevelStatistics->HundredthsOfPrices;
    // With 10 percent, a dish of 7 makes 770: 7 coins, rest 70. The next makes 840: 8 coins, rest
    // 40.
    const int hundredths = Config<DishConfig>().GetDishPrice(dishId) * (100 + static_cast<int>(organic)) + rest;
    rest = hundredths % 100;
    double price = std::floor(hundredths / 100 * Level()->GetDishPriceMultiplier());
    double petPart = price * Level()->LevelStatistics->PetSkill(PetSkillType::GetCoinWhenServing) / 100;
    OrdersPrice += static_cast<float>(price + petPart);
    PetIncreasingOrdersPrice += static_cast<float>(petPart);
}

bool Bill::AddLikeBonus() {
    float bonus = Level()->LevelStatistics->PetSkill(PetSkillType::GetMoreCoinWhenGetLike);
    float petPart = OrdersPrice * bonus / 100;
    OrdersPrice += petPart;
    PetIncreasingOrdersPrice += petPart;
    return bonus > 0;
}

Bill::Tip Bill::TipFor(float share) const {
    const LevelInfo& level = *Level()->LevelInfo();
    if (share <= 0 || !level.Row().TipsEnabled) return {};
    float sum = share * OrdersPrice * level.TipsRate();
    float petPart = IsIncreaseTipByPet ? sum * PetIncreasingTipsMultiple : 0;
    // A tip that is given at all is at least 1.
    return {std::max(sum + petPart, 1.0f), petPart};
}

void Bill::CloseBill() {
    *this = {};
}

}  // namespace Game
