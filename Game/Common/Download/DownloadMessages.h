/*
 * Declares numbered messages for the start and the end of a download.
 */
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(229, DownLoad_StartDownload)
NUMBERED_MESSAGE(230, DownLoad_EndDownload)
}  // namespace MessageKey

}  // namespace Game
