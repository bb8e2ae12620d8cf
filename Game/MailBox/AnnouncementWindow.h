// A notice from the game's makers. Opened with an Announcement.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"
#include "Game/Server/DataModels/Announcement.h"

namespace Game {

class AnnouncementWindow : public UnbuiltWindow<Announcement> {
    WINDOW(AnnouncementWindow)
};

}  // namespace Game
