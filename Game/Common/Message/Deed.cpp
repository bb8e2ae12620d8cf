#include "Game/Common/Message/Deed.h"

#include <algorithm>

#include "Engine/Core/Guard.h"

namespace Game {

static const std::vector<DeedCounter>& Counters() {
    static const std::vector<DeedCounter> sorted = [] {
        std::vector<DeedCounter> all = Registered<DeedCounter>::All();
        std::ranges::stable_sort(all, {}, &DeedCounter::Turn);
        return all;
    }();
    return sorted;
}

void Did(Deed deed, const DeedDetails& details) {
    for (const DeedCounter& counter : Counters())
        Guarded("counting what the player did", [&] { counter.Count(deed, details); });
}

}  // namespace Game
