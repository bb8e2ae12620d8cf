// What in the album the player hasn't seen or taken yet.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(AlbumType, None, Picture, Collection, Role, DialogueRecaps)

class AlbumRedPointDataCtrl {
public:
    bool CheckAlbumCanShowRedPoint(AlbumType type) const;  // None: of any type
};

}  // namespace Game
