// A seat of the restaurant. It is free once its customer has begun to leave and the payment is gone.
#pragma once

#include <vector>

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class CustomerSeat : public Component {
public:
    int Index = 1;  // from 1, left to right: depth, doors and the payment's place go by it
    Vec2 Pos;       // in the customers' local space

    bool IsNoCustomer = true;
    bool IsNoExpense = true;

    bool IsEmpty() const { return IsNoCustomer && IsNoExpense && !_disable; }
    void Disable() { _disable = true; }
    void Release();

private:
    bool _disable = false;

    CLASS(CustomerSeat, Component, Index, Pos)
};

// All seats in the order of the scene, taken ones too. A seat's place in this list counts from 0, its Index from 1.
struct CustomerSeatInfo {
    std::vector<Handle<CustomerSeat>> EmptySeats;

    int EmptyCount() const;
    Handle<CustomerSeat> TryGetEmptySeat() const;  // any free one, by chance
    Handle<CustomerSeat> GetSeatByIndex(int position) const;
    void DisableSeat(int index);
    RECORD(CustomerSeatInfo, EmptySeats)
};

}  // namespace Game
