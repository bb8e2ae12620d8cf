/*
 * Picks the rows of one event out of the wheel table in slot order, and checks the rewards of all
 * rows.
 */
#include "Game/Activity/Wheel/WheelActivityConfig.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/TableCheck.h"

namespace Game {

REGISTER_CLASS(WheelActivityConfig);

std::vector<const WheelActivityEntry*> WheelActivityConfig::QueryByEventId(int eventId) const {
    std::vector<const WheelActivityEntry*> rows;
    for (const WheelActivityEntry& row : Entries)
        if (row.EventId == eventId) rows.push_back(&row);
    // The sort is stable, so rows with the same DisplayOrder keep their table order. The pointers
    // lead into Entries and hold only while it stays unchanged.
    std::ranges::stable_sort(rows, {}, &WheelActivityEntry::DisplayOrder);
    return rows;
}

void WheelActivityConfig::Check(TableCheck& check) const {
    for (const WheelActivityEntry& row : Entries) {
        check.At(row);
        check.NeedsItem("Free", row.Free.Booster);
        check.NeedsItem("Pay", row.Pay.Booster);
        // The ring takes Number.front() for a slot's amount, which needs at least one value.
        check.That(!row.Free.Number.empty() && !row.Pay.Number.empty(),
                   "needs an amount, or the smallest and largest one");
    }
}

}  // namespace Game
