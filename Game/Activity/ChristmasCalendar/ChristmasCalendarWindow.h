// The street of fourteen windows at the blue hour. The player walks from one side to the other; the postman says how
// far he has come.
#pragma once

#include <memory>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CalendarPage;
class CalendarSong;
class ChristmasCalendarProfile;

class ChristmasCalendarWindow : public Window<>, public IClosableWindow {
public:
    ChristmasCalendarWindow();
    ~ChristmasCalendarWindow() override;
    Task<> Initialize() override;
    void CloseWindow() override;  // not while a present is on its way
    WINDOW(ChristmasCalendarWindow)

protected:
    void OnShown() override;
    void OnDispose() override;

private:
    Task<> ChangePage();
    void ShowWords();

    Handle<ChristmasCalendarProfile> _calendar;
    Handle<CalendarPage> _left, _right;
    Handle<UIObject> _arrow;
    std::unique_ptr<CalendarSong> _song;
    bool _isLeft = true;  // the side in front
};

}  // namespace Game
