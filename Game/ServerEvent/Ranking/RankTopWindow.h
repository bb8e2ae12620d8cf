// The three best of an event that is over, one after the other, with a fanfare. The first touch then leads on to the
// event's own window, where the player gets his prize; the camera shares the picture.
#pragma once

#include <string>
#include <vector>

#include "Game/Audio/SEManager.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class LeaderBoardActivity;
class RankFigure;

class RankTopWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;  // not before all stand there

protected:
    RankTopWindow(Handle<LeaderBoardActivity> event, std::string folder);
    virtual void TellShown() = 0;
    void OnShown() override;

private:
    Task<> PlayAnimation();
    void Share();

    Handle<LeaderBoardActivity> _event;
    std::string _folder;
    std::vector<Handle<RankFigure>> _places;
    SoundLoop _fanfare;
    bool _touchEnabled = false;
};

}  // namespace Game
