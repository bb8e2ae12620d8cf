// Bubbles that keep a secret, and those that take anything.
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Restaurant/Customer/OrderEntity.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"

namespace Game {

REGISTER_CLASS(MysteryOrderEntity);
REGISTER_CLASS(UniversalOrderEntity);

void MysteryOrderEntity::Reset() {
    OrderEntity::Reset();
    _isShowing = true;
    _groups.clear();
}

void MysteryOrderEntity::AddOrder(int id, Handle<SceneObject> go) {
    OrderEntity::AddOrder(id, go);
    auto dish = go->GetInChildren<ProductHolder>(true);
    // The new order is the last in the list, so the base class has to add it first. A missing
    // picture or template leaves its half of the group empty.
    _groups[Orders.back()] = {dish ? dish->Owner() : nullptr,
                              MysteryOrderGo ? MysteryOrderGo->Instantiate(go) : nullptr};
}

void MysteryOrderEntity::ChangeMenuStatus(Status status) {
    OrderEntity::ChangeMenuStatus(status);
    // Any change of status stops the old timer, so opening twice doesn't leave two of them
    // flipping the covers against each other.
    Timer::Cancel(_timer);
    _timer = nullptr;
    if (status == Status::Open)
        _timer = Timer::Register(LoopInterval, [this] { ChangeDisplayObj(); },
                                 {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
}

void MysteryOrderEntity::ChangeDisplayObj() {
    _isShowing = !_isShowing;
    for (auto& [order, group] : _groups) {
        TrySetActive(group.Picture, _isShowing);
        TrySetActive(group.Cover, !_isShowing);
    }
}

void MysteryOrderEntity::HideHolder(const OrderRef& order) {
    // Taken out of the groups before it is hidden, or the next turn of the timer would show the
    // picture or the cover of a served dish again.
    OrderGoGroup group = _groups[order];
    _groups.erase(order);
    if (!group.Picture) return OrderEntity::HideHolder(order);  // a booster has put another one there
    group.Picture->SetActive(false);
    TrySetActive(group.Cover, false);
}

void MysteryOrderEntity::RemoveOrder(const OrderRef& order) {
    // Otherwise the group would keep the removed order alive, as the map shares its ownership.
    _groups.erase(order);
    OrderEntity::RemoveOrder(order);
}

void UniversalOrderEntity::AddOrder(int position) {
    Orders.push_back(std::make_shared<OrderData>(position, MakeUniversalDish(), true));
}

}  // namespace Game
