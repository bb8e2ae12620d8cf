// Who can stand on the stage of a story, and how he is drawn.
#pragma once

#include <string>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

ENUM(ActorType, Skeleton, Sprite)
ENUM(ActorLookDirection, Left, Right, Center)

struct ActorEntry : DataEntry {
    std::string Name;  // in the stories
    Game::ActorType ActorType = Game::ActorType::Skeleton;
    ActorLookDirection BakedLookDirection = ActorLookDirection::Left;  // as he is drawn
    std::string ActorAssetName;
    int ActorInterval = 300;  // the width of his seat

    CLASS(ActorEntry, DataEntry, Name, ActorType, BakedLookDirection, ActorAssetName, ActorInterval)
};

class DialogueActorConfig : public DataCollection<ActorEntry> {
public:
    // Whoever has no row is drawn by his name, with everything else as usual.
    ActorEntry QueryByName(const std::string& name) const;
    std::string IdPrefix() const override { return ClassName(); }  // its rows are found here only

    CLASS(DialogueActorConfig, DataCollection<ActorEntry>)
};

}  // namespace Game
