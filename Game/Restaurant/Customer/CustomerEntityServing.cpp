// What a customer does with a dish: it is billed when it sets out, and patience stands still until it has arrived.
#include <cmath>

#include "Game/Activity/AmusementPark/ChallengeMessages.h"
#include "Game/Activity/Puzzle/PuzzleMessages.h"
#include "Game/Activity/Puzzle/PuzzleTaskType.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"

namespace Game {

static bool IsPaidExtra() {  // by a pet, for each dish
    return LevelManager::Instance()->CheckReservePetSkill(PetSkillType::GetCoinWhenServing);
}

int CustomerEntity::GetPayForPriority() const {
    return IsUniversalMenu() && Mood >= MoodUnit() ? 1 : 0;
}

OrderRef CustomerEntity::TryReserveTheOrder(Handle<ProductHolder> plate) {
    OrderRef order = Menu->CheckOrder(*plate);
    if (order) order->IsBeReserved = true;
    return order;
}

OrderServed CustomerEntity::Served() {
    auto hold = std::make_shared<MoodHold>(this);
    return [self = Handle(this), visit = _visit, hold](Vec3 orderPosition, bool isPlayerTouch) {
        if (self && self->_visit == visit) self->AfterPayForTheOrder(orderPosition, isPlayerTouch);
        hold->Release();
    };
}

Handle<SceneObject> CustomerEntity::TryPayForTheOrder(Handle<ProductHolder> plate) {
    int dish = plate->DishId;
    Handle<SceneObject> picture = Menu->TryPayForTheOrder(plate, IsPaidExtra(), Served());
    if (!picture) return nullptr;
    PayBill(dish);
    CompleteOrder();
    return picture;
}

void CustomerEntity::PayForTheOrder(Handle<ProductHolder> plate, OrderRef order) {
    int dish = plate->DishId;
    Menu->PayForTheOrder(plate, order, IsPaidExtra(), Served());
    PayBill(dish);
    CompleteOrder();
}

// Each dish gives new patience for the next.
void CustomerEntity::CompleteOrder() {
    if (!Menu->IsDone() && !LevelManager::Instance()->LevelStatistics->DisableRecoverHeart) RaiseMood(MaxMood / 3);
}

void CustomerEntity::AfterPayForTheOrder(Vec3 orderPosition, bool isPlayerTouch) {
    if (Menu->IsDone()) {
        if (MoodRate() >= 0.5f) {
            Profile<GuildInformationProfile>()->CheckGuildTask(DailyTaskType::GTT_ServeCustomerWithNoAngry, 1,
                                                               SetValueMethod::Add);
            Messages().DispatchMessage(MessageKey::Puzzle_CheckTasks, PuzzleTaskType::ServingCustomersWhoAreNotAngry, 1,
                                       SetValueMethod::Add);
        }
        ChangeMoodStatus(EmotionStatus::Veryhappy, true);
        ChangeCustomerMoveStatus(MoveStatus::WaitLeaving);
    } else {
        ChangeMoodStatus(EmotionStatus::Happy, true);
    }
    if (!Menu->IsCompleteDone()) UpdateMood();
    Messages().DispatchMessage(MessageKey::Challenge_ServerComplete, this, isPlayerTouch, Menu->IsCompleteDone(),
                               orderPosition);
}

// Boosters and skills.

void CustomerEntity::UniversalFood(Handle<SceneObject> from) {
    OrderRef order = Menu->GetMostStepOrder();
    if (!order) return;
    Menu->ShowFlashProductByTool(from, order, IsPaidExtra(), Served());
    PayBill(order->Id);
    CompleteOrder();
}

void CustomerEntity::RecoverOrder(Handle<SceneObject> from) {
    Menu->RecoverOrderByTool(from, Afterwards({}));
}

Task<> CustomerEntity::ServerRandomOrder(Vec3 from) {
    OrderRef order = Menu->GetRandomDishOrder();
    if (!order) co_return;
    Menu->ShowFlashProduct(from, order, IsPaidExtra(), Served());
    Messages().DispatchMessage(MessageKey::Challenge_TriggerAllYouCanEat, order->Id);
    PayBill(order->Id);
    CompleteOrder();
}

void CustomerEntity::ForceCompleteOrder(OrderRef order) {
    order->IsDone = true;
    OrderServed served = Served();
    Menu->CompleteOrder(order, false);
    served({}, false);
    PayBill(order->Id);
    CompleteOrder();
}

// Money.

void CustomerEntity::PayBill(int dishId) {
    Messages().DispatchMessage(MessageKey::OrderEntity_PayForTheOrder, 1);
    auto level = LevelManager::Instance();
    float organic = 0;
    _levelInfo->LevelBuffs.CheckBuffEnable(EffectType::OrganicFood, organic);
    double price = std::floor(Config<DishConfig>().GetDishPrice(dishId) * (100.0 + organic) / 100);
    price = std::floor(price * level->GetDishPriceMultiplier());

    std::vector<float> extra;
    bool isPaidExtra = level->CheckReservePetSkill(PetSkillType::GetCoinWhenServing, extra) && !extra.empty();
    float petPart = isPaidExtra ? static_cast<float>(price * extra[0] / 100) : 0;
    OrdersPrice += static_cast<float>(price) + petPart;
    PetIncreasingOrdersPrice += petPart;
}

bool CustomerEntity::AddLikeBonus() {
    std::vector<float> bonus;
    if (MoodRate() < 0.5f ||
        !LevelManager::Instance()->CheckReservePetSkill(PetSkillType::GetMoreCoinWhenGetLike, bonus) || bonus.empty())
        return false;
    float petPart = OrdersPrice * bonus[0] / 100;
    OrdersPrice += petPart;
    PetIncreasingOrdersPrice += petPart;
    return true;
}

CustomerEntity::Tip CustomerEntity::CalculateTip(float share) const {
    if (share <= 0 || !_levelInfo->TipsEnabled()) return {};
    float sum = share * OrdersPrice * _levelInfo->TipsRate() * Menu->TipsMultiple;
    float petPart = IsIncreaseTipByPet ? sum * PetIncreasingTipsMultiple : 0;
    return {std::max(sum + petPart, 1.0f), petPart};
}

void CustomerEntity::LeaveExpense() {
    bool isLiked = AddLikeBonus();
    float rate = MoodRate();
    Tip tip = CalculateTip(rate > 0.8f ? 1 : rate > 0.2f ? rate : 0);
    SeatInfo->IsNoExpense = false;
    Messages().DispatchMessage(MessageKey::CustomerEntity_LeaveExpense,
                               std::make_shared<LeaveExpenseData>(LeaveExpenseData{
                                   SeatInfo, OrdersPrice, tip.Sum, isLiked, PetIncreasingOrdersPrice, tip.PetPart}));
}

void CustomerEntity::SettleHeart() {
    Messages().DispatchMessage(MessageKey::CustomerEntity_SettleHeart, SettleHeartNum());
}

void CustomerEntity::CheckFlyGoalTarget() {
    LevelGoal goal = LevelManager::Instance()->LevelGoal();
    if (goal == LevelGoal::Like && Mood >= MaxMood * 0.5f)
        Messages().DispatchMessage(MessageKey::CustomerEntity_FlyGoalTarget, Menu->LikeGo, false, 1);
    if (goal == LevelGoal::Heart)
        Messages().DispatchMessage(MessageKey::CustomerEntity_FlyGoalTarget, Menu->HeartGo, false, SettleHeartNum());
}

}  // namespace Game
