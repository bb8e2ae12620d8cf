/*
 * Finds an event's prop by its type and checks that rows are usable and no event has the same type
 * twice.
 */
#include "Game/Restaurant/Model/ExclusivePropConfig.h"

#include "Game/Common/DataConfiguration/TableCheck.h"

namespace Game {

REGISTER_CLASS(ExclusivePropConfig);

const ExclusivePropEntry* ExclusivePropConfig::QueryByName(ExclusiveProp type, int eventId) const {
    for (const ExclusivePropEntry& prop : Entries)
        if (prop.EventId == eventId && prop.Type == type) return &prop;
    return nullptr;
}

void ExclusivePropConfig::Check(TableCheck& check) const {
    for (const ExclusivePropEntry& prop : Entries) {
        check.At(prop);
        check.That(prop.Type != ExclusiveProp::None, "needs a Type");
        check.That(prop.MaxEnergy > 0, "needs a MaxEnergy above 0");
        // Compares addresses: the lookup returns the first match, so a second row with the same
        // type and event fails.
        check.That(QueryByName(prop.Type, prop.EventId) == &prop, "repeats a prop of its event");
        // Both values belong to the whole table, yet an empty table isn't tested for them.
        check.That(AddValue > 0 && !ComboRate.empty(), "never charges without the table's AddValue and ComboRate");
    }
}

}  // namespace Game
