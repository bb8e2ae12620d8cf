#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

struct AlbumEntry;

namespace MessageKey {
NUMBERED_MESSAGE(196, Album_ItemOnClick, const AlbumEntry*, std::string)  // the page's picture
}  // namespace MessageKey

}  // namespace Game
