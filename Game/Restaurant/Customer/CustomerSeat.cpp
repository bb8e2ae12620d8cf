/*
 * Tells which seats can take a guest and picks among the free ones at random; a disabled seat
 * counts as taken until Release opens it again.
 */
#include "Game/Restaurant/Customer/CustomerSeat.h"

#include <algorithm>

#include "Engine/Core/Random.h"

namespace Game {

REGISTER_CLASS(CustomerSeat);

void CustomerSeat::Release() {
    IsNoCustomer = IsNoExpense = true;
    _disable = false;
}

int CustomerSeatInfo::EmptyCount() const {
    return static_cast<int>(
        std::ranges::count_if(EmptySeats, [](const auto& seat) { return seat && seat->IsEmpty(); }));
}

Handle<CustomerSeat> CustomerSeatInfo::TryGetEmptySeat() const {
    std::vector<Handle<CustomerSeat>> free;
    for (const auto& seat : EmptySeats)
        if (seat && seat->IsEmpty()) free.push_back(seat);
    return free.empty() ? nullptr : Random::Shared().Pick(free);
}

Handle<CustomerSeat> CustomerSeatInfo::GetSeatByIndex(int position) const {
    bool isThere = position >= 0 && position < static_cast<int>(EmptySeats.size());
    return isThere ? EmptySeats[static_cast<size_t>(position)] : nullptr;
}

// Goes by Index, not by place in the list: in a scene listed from left to right, DisableSeat(1)
// closes the seat that GetSeatByIndex(0) returns.
void CustomerSeatInfo::DisableSeat(int index) {
    auto seat = std::ranges::find_if(EmptySeats, [index](const auto& each) { return each && each->Index == index; });
    if (seat != EmptySeats.end()) (*seat)->Disable();
}

}  // namespace Game
