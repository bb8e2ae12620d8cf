/*
 * Looks an actor up by name and returns a copy of the first match, or a default entry carrying
 * that name.
 */
#include "Game/Common/Dialogue/DialogueActorConfig.h"

#include <algorithm>

namespace Game {

REGISTER_CLASS(DialogueActorConfig);

ActorEntry DialogueActorConfig::QueryByName(const std::string& name) const {
    if (auto found = std::ranges::find(Entries, name, &ActorEntry::Name); found != Entries.end()) return *found;
    ActorEntry actor;
    actor.Name = actor.ActorAssetName = name;
    return actor;
}

}  // namespace Game
