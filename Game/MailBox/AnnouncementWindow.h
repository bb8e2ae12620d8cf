// A notice from the game's makers, or the question to install a newer version. Whoever must install it can't close the
// window.
#pragma once

#include "Game/Common/UI/UIWindowView.h"
#include "Game/Server/DataModels/Announcement.h"

namespace Game {

class AnnouncementWindow : public Window<Announcement>, public IClosableWindow {
public:
    Task<> Initialize(Announcement announcement) override;
    void CloseWindow() override;
    WINDOW(AnnouncementWindow)

private:
    bool _canClose = true;
};

}  // namespace Game
