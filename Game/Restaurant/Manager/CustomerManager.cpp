/*
 * Lets customers into a restaurant level and takes them back for reuse. Initialize loads the kinds
 * that may come and keeps a hidden instance of each usable one in _caches; StartCreateCustomer
 * then sets the due time, and OnUpdate lets the next one in once it is due and a seat is free.
 * GetCustomer takes a customer out of _caches, Welcome puts it into _activatedCustomers, and
 * RecycleObjCustomer reverses both. Initialize has to finish before StartCreateCustomer, which
 * needs the level info and the lists.
 */
#include "Game/Restaurant/Manager/CustomerManager.h"

#include <algorithm>
#include <numeric>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Customer/CustomerMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/CustomerConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"

namespace Game {

REGISTER_CLASS(CustomerManager);

Task<> CustomerManager::Initialize() {
    _levelInfo = Level()->LevelInfo();
    int town = Config<RestaurantConfig>().GetCityIdByRegionId(_levelInfo->Region());
    if (auto people = co_await AssetsManager::Instance().LoadAssetAsync<BytesAsset>(GuestLooks::Address))
        _looks = GuestLooks(people->Bytes, GuestLooks::Address, town);
    co_await InitCustomerPool();
    // The flag is set only after the pool has loaded, so OnUpdate stays idle during the first
    // load. A repeated Initialize loads the pool again but doesn't register the messages twice.
    if (!std::exchange(IsInitialized, true)) RegisterMessages();
}

// Who may come.

static bool IsSpecial(int customerId) {
    return Config<CustomerConfig>().IsSpecial(customerId);
}

std::vector<int> CustomerManager::GetCustomerIds() const {
    if (_levelInfo->Rules().OnlyCouriersCome)
        return Config<CustomerConfig>().GetCustomersByType(CustomerType::DelivererMan);
    std::vector<int> ids = Config<RestaurantConfig>().QueryCustomerByRegionId(_levelInfo->Region());
    const std::shared_ptr<LevelEntry>& entry = _levelInfo->LevelEntry();
    bool hasSpecial = entry && entry->SpecialCusProbability > 0;
    // In a special level the region's own special kinds are dropped too, because the level's
    // weight list names the ones that come; normal kinds stay. _isSpecialLevel implies that entry
    // exists.
    if (!hasSpecial || _isSpecialLevel) std::erase_if(ids, IsSpecial);
    if (_isSpecialLevel)
        for (const CustomerWeight& each : entry->SpecialCusWeight) ids.push_back(each.CustomerId);
    return ids;
}

Task<> CustomerManager::InitCustomerPool() {
    const std::shared_ptr<LevelEntry>& entry = _levelInfo->LevelEntry();
    // Has to be set before the loop below, because GetCustomerIds reads it.
    _isSpecialLevel = !_levelInfo->Rules().OnlyCouriersCome && entry && entry->SpecialCusProbability > 0 &&
                      !entry->SpecialCusWeight.empty();
    _customersInQueue.clear();
    _specialCustomers.clear();
    for (int id : GetCustomerIds()) {
        std::string address = Format(IsSpecial(id) ? "SpecialCustomer/Prefabs/Customer/Customer_{0}"
                                                   : "Assets/Game/Restaurants/Customer/Prefabs/Customer_{0}",
                                     id);
        _customerPool[id] = co_await AssetsManager::Instance().LoadAssetAsync<Template>(address);
        // The first of its kind waits for its turn already.
        Handle<CustomerEntity> first = _customerPool[id] ? CreateCustomer(id) : nullptr;
        // A kind without a usable template enters neither list, so it can't be drawn later.
        if (!first) {
            Logger::Error(Format("Customer {0} can't come: there is no template with a customer at {1}", id, address));
            continue;
        }
        first->GetObject().SetActive(false);
        _caches[id].push_back(first);
        if (!IsSpecial(id)) {
            _customersInQueue.push_back(id);
            continue;
        }
        int weight = Config<CustomerConfig>().GetProbability(id);
        if (_isSpecialLevel)
            for (const CustomerWeight& each : entry->SpecialCusWeight)
                if (each.CustomerId == id) weight = each.Weight;
        _specialCustomers.push_back({id, weight});
    }
}

// The probability is a percentage: at 30, the draws from 0 to 29 bring a special customer. The
// empty list is tested first, so GetCustomer falls back to the normal queue even where only
// special guests should come.
bool CustomerManager::CheckCreateSpecialCustomer() const {
    if (_specialCustomers.empty()) return false;
    if (_levelInfo->Rules().OnlySpecialGuestsCome) return true;
    return _levelInfo->LevelEntry()->SpecialCusProbability > Random::Shared().Range(0, 100);
}

// A wished kind wins if it is in the queue, even one that would be known again. The chosen kind
// leaves the queue until RecycleObjCustomer puts it back, so a normal kind isn't here twice.
std::optional<int> CustomerManager::GetCustomerId(int wished) {
    if (_customersInQueue.empty()) return std::nullopt;
    // Whoever would be known again gives way to the others, if there are others.
    std::vector<int> candidates = _customersInQueue;
    std::erase_if(candidates, [this](int id) { return _looks.IsKnownAgain(id); });
    if (candidates.empty()) candidates = _customersInQueue;
    int id = std::ranges::count(_customersInQueue, wished) > 0 ? wished : Random::Shared().Pick(candidates);
    std::erase(_customersInQueue, id);
    return id;
}

std::optional<int> CustomerManager::GetSpecialCustomerId() {
    int sum = std::accumulate(_specialCustomers.begin(), _specialCustomers.end(), 0,
                              [](int so, const Kind& kind) { return so + kind.Weight; });
    int rest = Random::Shared().Range(0, sum);
    // Takes off weights until the draw is used up. With weights 30 and 70, a draw of 30 leaves 0
    // and picks the first; a draw of 31 leaves 1, then -69, and picks the second.
    auto chosen =
        std::ranges::find_if(_specialCustomers, [&rest](const Kind& kind) { return (rest -= kind.Weight) <= 0; });
    if (chosen == _specialCustomers.end()) return std::nullopt;
    int id = chosen->Id;
    if (!_isSpecialLevel) _specialCustomers.erase(chosen);
    return id;
}

Handle<CustomerEntity> CustomerManager::GetCustomer(bool forceNormal, int wished) {
    std::optional<int> id =
        !forceNormal && CheckCreateSpecialCustomer() ? GetSpecialCustomerId() : GetCustomerId(wished);
    if (!id) return nullptr;
    auto& waiting = _caches[*id];
    // In a special level a drawn kind stays in the list, so it can come again while its first
    // instance is still here. Then another instance is made, which joins _caches when it is
    // recycled.
    if (waiting.empty()) waiting.push_back(CreateCustomer(*id));
    Handle<CustomerEntity> customer = waiting.back();
    waiting.pop_back();
    customer->GetObject().SetActive(true);
    customer->ChangeLooks(_looks);
    customer->CheckMenuImage();
    return customer;
}

// An instance without a CustomerEntity is destroyed, or it would stay under Root unused. The Id is
// set here because RecycleObjCustomer files the customer under it.
Handle<CustomerEntity> CustomerManager::CreateCustomer(int id) {
    Handle<SceneObject> made = _customerPool[id]->Instantiate(Root);
    auto customer = made ? made->Get<CustomerEntity>() : nullptr;
    if (customer)
        customer->Id = id;
    else if (made)
        made->Destroy();
    return customer;
}

// When they come.

void CustomerManager::StartCreateCustomer() {
    _lastCustomerGenerateTime = Level()->TotalIntervalTime() + _levelInfo->StartWaitTIme();
    _isCanPresentCustomer = true;
    if (!_isSpecialLevel) return;
    while (auto seat = SeatInfo.TryGetEmptySeat())
        if (!GenerateCustomer(seat)) break;
}

void CustomerManager::OnUpdate() {
    auto level = Level();
    if (!IsInitialized || !level) return;
    if (level->IsRunning()) TryCreateCustomer();
    if (!level->IsRunning() && level->Status() != LevelStatus::Finish) return;
    // Who has reached the door leaves the list meanwhile.
    for (size_t i = _activatedCustomers.size(); i-- > 0;) {
        // The loop goes backwards because an update may recycle customers and shorten the list. If
        // the update at index 3 of four removes three of them, indices 2 and 1 are skipped.
        if (i >= _activatedCustomers.size()) continue;
        if (auto customer = _activatedCustomers[i])
            Guarded("a customer's visit", [&] { customer->OnUpdateCustomer(); });
    }
}

// Whoever has served all who are there needn't wait for the plan.
void CustomerManager::HurryNextCustomer() {
    // all_of holds for an empty list, so without this test the wait at the start would be cut
    // short.
    if (_activatedCustomers.empty() || _levelInfo->Rules().HasWaves) return;
    bool areAllServed = std::ranges::all_of(_activatedCustomers, [](const Handle<CustomerEntity>& customer) {
        return customer && customer->GetMoveStatus() == MoveStatus::Leaving && customer->MoodRate() > 0;
    });
    if (areAllServed) _lastCustomerGenerateTime = std::min(_lastCustomerGenerateTime, Level()->TotalIntervalTime());
}

void CustomerManager::TryCreateCustomer() {
    HurryNextCustomer();
    if (!IsCanCreateCustomer()) return;
    if (auto seat = SeatInfo.TryGetEmptySeat()) GenerateCustomer(seat);
}

// With a LimitTimer of 1 or more, the level isn't asked whether it may have another customer. A
// special level compares with 0 instead of the due time, so a free seat needn't wait.
bool CustomerManager::IsCanCreateCustomer() const {
    auto level = Level();
    if (Guides().IsInGuide() || !_isCanPresentCustomer) return false;
    bool areCustomersCounted = level->LevelInfo()->LimitTimer() < 1;
    if (areCustomersCounted && !level->CanCreateCustomer()) return false;
    return level->TotalIntervalTime() >= (_isSpecialLevel ? 0 : _lastCustomerGenerateTime);
}

bool CustomerManager::GenerateCustomer(Handle<CustomerSeat> seat) {
    Handle<CustomerEntity> customer = GetCustomer(false);
    if (!customer) return false;
    bool fromFirst = Level()->LevelInfo()->NearestSeat() ? seat->Index <= 2 : Random::Shared().Range(0, 100) <= 49;
    CustomerArrival arrival;
    arrival.Seat = seat;
    arrival.InitPos = InitialPosition.at(fromFirst ? 0 : 1);
    arrival.LeavePos = InitialPosition.at(fromFirst ? 1 : 0);
    Welcome(customer, std::move(arrival));
    Messages().DispatchMessage(MessageKey::CustomerManager_GenerateCustomer, 1);
    return true;
}

void CustomerManager::ForceCreateCustomer(const std::vector<int>& order, float rate, int seatPosition, int customerId) {
    auto seat = seatPosition == -1 ? SeatInfo.TryGetEmptySeat() : SeatInfo.GetSeatByIndex(seatPosition);
    // Without a seat GetCustomer isn't called, so no kind is taken out of the queue for nothing.
    Handle<CustomerEntity> customer =
        seat ? GetCustomer(!_levelInfo->Rules().OnlySpecialGuestsCome, customerId) : nullptr;
    if (!customer) return;
    CustomerArrival arrival;
    arrival.Seat = seat;
    arrival.InitPos = InitialPosition.at(0);
    arrival.LeavePos = InitialPosition.at(1);
    arrival.IsForceInit = true;
    arrival.Dishes = order;
    Welcome(customer, std::move(arrival));
    if (rate <= 0) return;
    customer->ModifyMood(rate);
    customer->UpdateMood();
}

// The due time moves on from where it was, so that those who had to wait for a seat are made up for.
void CustomerManager::Welcome(Handle<CustomerEntity> customer, CustomerArrival arrival) {
    arrival.LevelInfo = _levelInfo;
    arrival.CreateOrder = [products = ProductManager](int dishId, int index, Handle<SceneObject> parent) {
        return products->CreateOrder(dishId, index, parent);
    };
    arrival.RecycleCallBack = [self = Handle(this)](Handle<CustomerEntity> gone) {
        if (self) self->RecycleObjCustomer(gone);
    };
    _activatedCustomers.push_back(customer);
    // If one was due at 10, Spawn is 5 and a seat frees only at 17, the due time becomes 15, so
    // the next may follow at once. Customers of ForceCreateCustomer move it too.
    _lastCustomerGenerateTime += _levelInfo->Spawn();
    customer->Initialize(std::move(arrival));
    if (FlipMenu) customer->FlipMenu();
}

// The handle is taken by value, since a reference into _activatedCustomers would not survive the
// erase. A special kind rejoins its list only outside special levels, because inside them it was
// never removed.
void CustomerManager::RecycleObjCustomer(Handle<CustomerEntity> customer) {
    std::erase(_activatedCustomers, customer);
    customer->Rest();
    customer->GetObject().SetActive(false);
    _caches[customer->Id].push_back(customer);
    if (!IsSpecial(customer->Id))
        _customersInQueue.push_back(customer->Id);
    else if (!_isSpecialLevel)
        _specialCustomers.push_back({customer->Id, Config<CustomerConfig>().GetProbability(customer->Id)});
}

}  // namespace Game
