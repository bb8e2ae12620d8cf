#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

// The album's books. None: all of them.
ENUM(AlbumType, None, Picture, Collection, Role, DialogueRecaps)

}  // namespace Game
