// A visitor with a bubble full of wishes, its patience and its bill: how it gets an order, which dish it takes, and
// what happens until the dish has arrived. A dish is billed when it sets out, and patience stands still meanwhile.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "Game/Restaurant/Customer/Bill.h"
#include "Game/Restaurant/Customer/OrderEntity.h"
#include "Game/Restaurant/Customer/Patience.h"
#include "Game/Restaurant/Customer/Visitor.h"

namespace Game {

class ProductHolder;
struct LevelInfo;

// Makes the picture of a dish: its id, its place in the order, where it belongs.
using MakeOrderDelegate = std::function<Handle<SceneObject>(int dishId, int index, Handle<SceneObject> parent)>;

class Diner : public Visitor, public Patience, public Bill {
public:
    Handle<OrderEntity> Menu;

    bool IsCanComplete() const { return IsWaiting() && Menu->IsCanComplete(); }  // some dish can still be served
    virtual bool IsCanRole() const { return IsWaiting() && !Menu->IsDone(); }
    bool IsUniversalMenu() const { return Menu && Menu->IsHaveUniversalOrder(); }
    std::vector<int> GetOrderIdWithDispGroup(int dishGroup) const;
    std::vector<OrderRef> GetAllCanCompleteOrders() const { return Menu->GetAllCanCompleteOrders(); }
    virtual int GetPayForPriority() const;  // the lowest is served first

    OrderRef TryReserveTheOrder(Handle<ProductHolder> plate);
    virtual Handle<SceneObject> TryPayForTheOrder(Handle<ProductHolder> plate);  // the dish's picture if it takes it
    void PayForTheOrder(Handle<ProductHolder> plate, OrderRef order);

    // Dishes without a plate, by boosters and skills.
    void UniversalFood(Handle<SceneObject> from);
    void RecoverOrder(Handle<SceneObject> from);
    Task<> ServerRandomOrder(Vec3 from);
    void ForceCompleteOrder(OrderRef order);

    void FlipMenu();

protected:
    virtual void GenerateOrder();
    virtual void FinishOrder() = 0;  // the last dish has been shown as complete
    virtual void OnServed(Vec3 orderPosition, bool isPlayerTouch) = 0;
    void InitMenu(const std::vector<int>& dishes);
    void ChangeMenu(const std::vector<int>& dishes);  // a further order of the same visit

    // An action for the end of an effect. Patience stands still until then, and another visit hears nothing of it.
    Callback Afterwards(Callback action);

    std::shared_ptr<Game::LevelInfo> _levelInfo;
    MakeOrderDelegate _createOrder;

private:
    void InitOrders(const std::vector<int>& dishes);
    OrderServed Served();
    void PayBill(int dishId);

    bool _isFlipped = false;
};

}  // namespace Game
