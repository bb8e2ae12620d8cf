/*
 * Returns a copy of the restaurant's row, or default values under the requested id, so callers
 * need no null check.
 */
#include "Game/Common/Dialogue/DialogueBackgroundConfig.h"

namespace Game {

REGISTER_CLASS(DialogueBackgroundConfig);

BackgroundEntry DialogueBackgroundConfig::QueryBackgroundEntryById(int restaurantId) const {
    if (const BackgroundEntry* row = QueryById(restaurantId)) return *row;
    BackgroundEntry usual;
    usual.Id = restaurantId;
    return usual;
}

}  // namespace Game
