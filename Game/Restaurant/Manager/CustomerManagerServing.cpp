// Who gets a dish, and what boosters and skills do to the crowd.
#include <algorithm>

#include "Game/Activity/AmusementPark/ChallengeWaveMessages.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/OneMoreTimeMessages.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Customer/CollectedExpenseMessages.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/Customer/SpecialCustomerMessages.h"
#include "Game/Restaurant/LevelEndMessages.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/RestaurantEntity/Base/IngredientContainer.h"
#include "Game/Restaurant/RestaurantEntity/Base/ProductContainer.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"
#include "Game/Restaurant/ServingMessages.h"
#include "Game/Restaurant/SettlementMessages.h"
#include "Game/Restaurant/UI/ShortcutTool/BoosterMessages.h"
#include "Game/RestaurantPK/DuelMessages.h"

namespace Game {

using Customers = std::vector<Handle<CustomerEntity>>;

// Initialize calls this once. RecoverCustomerByProp serves two messages and tells them apart by
// isAll; RecoverCustomer is also registered by itself, for a recovery that spends no booster here.
void CustomerManager::RegisterMessages() {
    using namespace MessageKey;
    using Self = CustomerManager;
    Messages().RegisterMessage(CustomerManager_UpdatePresentStatus, this, &Self::UpdatePresentStatus);
    Messages().RegisterMessage(LevelManager_TimeOverWin, this, &Self::WalkOffAllCustomer);
    Messages().RegisterMessage(Challenge_Statements, this, &Self::WalkOffAllCustomer);
    Messages().RegisterMessage(LevelManager_StartSettlement, this, &Self::ForceSettlement);
    Messages().RegisterMessage(ShortcutTool_RecoverCustomer, this, &Self::RecoverCustomerByProp);
    Messages().RegisterMessage(ShortcutTool_RecoverAllCustomer, this, &Self::RecoverCustomerByProp);
    Messages().RegisterMessage(OneMoreTime_RecoverAllCustomer, this, &Self::RecoverCustomer);
    Messages().RegisterMessage(ShortcutTool_RecoverOrder, this, &Self::RecoverOrder);
    Messages().RegisterMessage(ShortcutTool_UniversalFood, this, &Self::UniversalFood);
    Messages().RegisterMessage(CustomerEntity_WolfScream, this, &Self::WolfScream);
    Messages().RegisterMessage(RestaurantPK_TriggerDemonSkill, this, &Self::TriggerDemonSkill);
}

// Who is there.

void CustomerManager::SortedCustomers() {
    // Orders by pay priority first and mood second, both ascending, so (0, 80) goes before (1,
    // 10). The list itself is reordered, which also changes the order of ActivatedCustomers and of
    // OnUpdate; equal customers keep their relative places.
    std::ranges::stable_sort(_activatedCustomers, {}, [](const Handle<CustomerEntity>& customer) {
        return std::pair(customer->GetPayForPriority(), customer->Mood);
    });
}
void CustomerManager::SortByMood() {
    std::ranges::stable_sort(_activatedCustomers, {}, [](const Handle<CustomerEntity>& each) { return each->Mood; });
}

// Takes a member function or a lambda, thanks to std::invoke, and keeps the order of the list. The
// result is a copy, so callers can go on with it even if customers leave _activatedCustomers
// meanwhile.
template <class Test>
Customers CustomerManager::Those(Test test) const {
    Customers found;
    for (const auto& customer : _activatedCustomers)
        if (std::invoke(test, *customer)) found.push_back(customer);
    return found;
}
static Handle<CustomerEntity> FirstOf(const Customers& customers) {
    return customers.empty() ? nullptr : customers.front();
}

Handle<CustomerEntity> CustomerManager::GetWaitingCustomer() {
    return FirstOf(GetWaitingCustomers());
}
Customers CustomerManager::GetWaitingCustomers() {
    SortedCustomers();
    return Those(&CustomerEntity::IsWaiting);
}
Handle<CustomerEntity> CustomerManager::GetCanCompleteCustomer() {
    return FirstOf(GetCanCompleteCustomers());
}
Handle<CustomerEntity> CustomerManager::GetCanCompleteCustomer(int customerId) {
    SortedCustomers();
    return FirstOf(Those([&](const CustomerEntity& each) { return each.Id == customerId && each.IsCanComplete(); }));
}
Handle<CustomerEntity> CustomerManager::GetOtherCanCompleteCustomer(int customerId) {
    SortedCustomers();
    return FirstOf(Those([&](const CustomerEntity& each) { return each.Id != customerId && each.IsCanComplete(); }));
}
// Sorts first and leaves the filtering to the const method, which takes the list as it stands.
Customers CustomerManager::GetCanCompleteCustomers() {
    SortedCustomers();
    return GetAllCanCompleteCustomer();
}
Customers CustomerManager::GetAllCanCompleteCustomer() const {
    return Those(&CustomerEntity::IsCanComplete);
}
Customers CustomerManager::GetCanRoleCustomer() {
    SortedCustomers();
    return Those(&CustomerEntity::IsCanRole);
}
// No test for waiting is made here, and a dish that comes back for two customers is listed twice.
std::vector<int> CustomerManager::GetAllCustomerOrdersWithDishGroup(int dishGroup) const {
    std::vector<int> dishes;
    for (const auto& customer : _activatedCustomers)
        for (int dish : customer->GetOrderIdWithDispGroup(dishGroup)) dishes.push_back(dish);
    return dishes;
}

// Leaves the order of the list alone, as it picks from a copy. Since false sorts before true, a
// customer at (false, 70) is chosen over one at (true, 5); with equal pairs the first in the list
// wins.
Handle<CustomerEntity> CustomerManager::GetCanRecoverOrderCustomer() const {
    Customers customers = GetAllCanCompleteCustomer();
    // Who takes any dish already needs it least.
    auto chosen = std::ranges::min_element(customers, {}, [](const Handle<CustomerEntity>& customer) {
        return std::pair(customer->IsUniversalMenu(), customer->Mood);
    });
    return chosen == customers.end() ? nullptr : *chosen;
}

Handle<CustomerEntity> CustomerManager::GetIncreaseTipCustomer() const {
    Customers customers =
        Those([](const CustomerEntity& customer) { return customer.IsWaiting() && !customer.IsIncreaseTipByPet; });
    auto chosen = std::ranges::max_element(customers, {}, [](const auto& customer) { return customer->Mood; });
    return chosen == customers.end() ? nullptr : *chosen;
}

// Serving.

static Handle<ProductHolder> PlateOf(const Handle<IServeSource>& source) {
    // Just these two kinds of source have a plate here; another one gives null, which OnServed
    // turns into a refusal.
    if (auto place = source.As<ProductContainer>()) return place->ProductHolder;
    auto box = source.As<IngredientContainer>();
    return box ? box->ProductHolder : nullptr;
}

// The source is handed over only after a customer has accepted the dish; a refusal starts no
// transfer. The transfer isn't awaited, so true means that the order was taken, not that the dish
// has arrived.
bool CustomerManager::OnServed(Handle<IServeSource> source, bool) {
    Handle<ProductHolder> plate = PlateOf(source);
    Handle<SceneObject> dish = plate ? PayForTheOrder(plate) : nullptr;
    if (!dish) return false;
    source->TransferTo(this).Detach();
    return true;
}

Handle<SceneObject> CustomerManager::PayForTheOrder(Handle<ProductHolder> plate) {
    if (!plate->IsFinishedDish()) {
        Guides().CheckGuideTrigger<TriggerGuideType::ProductNotComplete>(plate->Ingredients);
        return nullptr;
    }
    // The first customer in serving order who accepts gets the dish, and the rest aren't asked.
    // The loop runs over a copy, so it doesn't matter if paying makes a customer leave
    // _activatedCustomers.
    for (const auto& customer : GetCanCompleteCustomers()) {
        Handle<SceneObject> dish = customer->TryPayForTheOrder(plate);
        if (!dish) continue;
        Messages().DispatchMessage(MessageKey::LevelManager_OrderOnServe, dish);
        return dish;
    }
    return nullptr;
}

// A bare IServeTarget couldn't say which order was reserved. The overload with one argument
// returns the customer and the order together.
Handle<IServeTarget> CustomerManager::FindTargetToReserve(Handle<IServeSource>, bool) {
    throw std::logic_error("Customers reserve single dishes: ask for a Reservation");
}

CustomerManager::Reservation CustomerManager::FindTargetToReserve(Handle<IServeSource> source) {
    SortByMood();
    // The largest float lets any ordinary mood rate through, so the sorting alone decides who is
    // asked first.
    return Reserve(source, std::numeric_limits<float>::max());
}
// Doesn't sort, unlike the overload above: customers are asked in the order that earlier sorts and
// arrivals have left.
CustomerManager::Reservation CustomerManager::FindLessSpecificMoodTargetToReserve(Handle<IServeSource> source,
                                                                                  float moodRate) {
    return Reserve(source, moodRate);
}
// Asks in list order and stops at the first order it can reserve. The limit is inclusive: at 0.5,
// a customer with 0.5 is asked and one with 0.6 is skipped. An IngredientContainer gets the empty
// Reservation, which tests false, though OnServed accepts one.
CustomerManager::Reservation CustomerManager::Reserve(Handle<IServeSource> source, float moodRate) {
    auto place = source.As<ProductContainer>();
    if (!place || !place->ProductHolder || !place->ProductHolder->IsFinishedDish()) return {};
    for (const auto& customer : GetAllCanCompleteCustomer()) {
        if (customer->MoodRate() > moodRate) continue;
        if (OrderRef order = customer->TryReserveTheOrder(place->ProductHolder)) return {customer, order};
    }
    return {};
}

// Boosters and skills. One that finds nobody is not spent.

static void Spend(int boosterId) {
    Profile<ConsumablesProfile>()->UseConsumable(boosterId, BoosterUsedLocation::LevelHud);
}

// The parameters are copies because the caller detaches this coroutine and may return before the
// effect has loaded.
static Task<> PlayClickEffect(Handle<SceneObject> button, std::string name) {
    Handle<SceneObject> effect = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Effect/RestaurantEffect/prefab/" + name, button);
    if (!effect) co_return;
    effect->SetLocalPosition({});
    effect->SetLocalScale(80);
    effect->DestroyAfter(1);
}

void CustomerManager::RecoverCustomerByProp(Handle<SceneObject> button, bool isAll, int boosterId) {
    // RecoverCustomer chooses whom to treat by the same two conditions, so a booster is spent only
    // if somebody is there for it.
    if (isAll ? !HaveWaitingCustomer() : !GetCanCompleteCustomer()) return;
    RecoverCustomer(button->Position(), isAll);
    PlayClickEffect(button, isAll ? "Effect_UI_caomeidangaoiconx" : "Effect_UI_qiaokeliiconx").Detach();
    Spend(boosterId);
}

// OneMoreTime_RecoverAllCustomer comes straight here, without the check above; with nobody to
// treat, nothing happens.
void CustomerManager::RecoverCustomer(Vec3 from, bool isAll) {
    if (isAll) {
        for (const auto& customer : Those(&CustomerEntity::IsWaiting)) customer->RecoverMood(from, 1);
    } else if (auto customer = GetCanCompleteCustomer()) {
        customer->RecoverMood(from, 0);
        PlaySound(SoundEffect::UseChoco);
    }
}

// The choice goes by mood and ignores the pay priority, unlike UniversalFood, which takes the
// first in serving order.
void CustomerManager::RecoverOrder(Handle<SceneObject> button, int boosterId) {
    auto customer = GetCanRecoverOrderCustomer();
    if (!customer) return;
    customer->RecoverOrder(button);
    Spend(boosterId);
}

void CustomerManager::UniversalFood(Handle<SceneObject> button, int boosterId) {
    auto customer = GetCanCompleteCustomer();
    if (!customer) return;
    customer->UniversalFood(button);
    Spend(boosterId);
}

// The werewolf itself is spared. The calls are detached, so none of them is awaited before the
// next customer's turn.
void CustomerManager::WolfScream(Handle<CustomerEntity> werewolf) {
    for (const auto& customer : GetWaitingCustomers())
        if (customer != werewolf) customer->WolfScream(0.5f).Detach();
}
void CustomerManager::TriggerDemonSkill(float hearts) {
    for (const auto& customer : GetWaitingCustomers())
        if (customer->Menu->IsOpening()) customer->TriggerDemonSkill(hearts).Detach();
}
void CustomerManager::RelieveLimit() {
    for (const auto& customer : Those(&CustomerEntity::IsWaiting)) customer->RelieveLimit();
}

// How the level ends for them.

void CustomerManager::WalkOffAllCustomer() {
    // Loops over a copy, since a customer who leaves may come back through RecycleObjCustomer,
    // whose erase would invalidate iterators into _activatedCustomers.
    for (const auto& customer : Customers(_activatedCustomers)) customer->OnGameOver();
}
void CustomerManager::ForceSettlement() {
    for (const auto& customer : Customers(_activatedCustomers)) customer->TryForceSettlement();
    // Sent last, after the customers have had their TryForceSettlement.
    Messages().DispatchMessage(MessageKey::LevelManager_ClearingExpense);
}

}  // namespace Game
