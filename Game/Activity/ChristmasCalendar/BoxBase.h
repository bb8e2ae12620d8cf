// A window of the street. Behind its shutters waits what its day brings; once it is open, somebody lives there.
#pragma once

#include <string>
#include <vector>

#include "Engine/Toolkit/UIComponent.h"
#include "Game/Activity/ChristmasCalendar/CalendarGrid.h"
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarProfile.h"
#include "Game/Engine.h"

namespace Game {

class CommonRewardIconItem;

class BoxBase : public UIComponent {
public:
    using FlyTargets = std::vector<Handle<CommonRewardIconItem>>;  // one for a single reward, two for a pair

    void Init(bool isLeft, FlyTargets flyTargets);
    void SetStatus(BoxStatus status);
    void Sing(bool isWholeStreet);  // then only who lives there is to be seen
    int SelfDay() const { return _day; }

    Callback Opened;  // the present has arrived

protected:
    virtual BoxType Type() const = 0;
    virtual std::string BorderPath() const = 0;

private:
    void StartTailing();
    void EndTailing();
    Task<> RunTail(const char* name, size_t corner);
    Task<> OpenBox();
    Task<> ShowRewards(std::vector<Reward> rewards);

    Handle<ChristmasCalendarProfile> _calendar;
    FlyTargets _flyTargets;
    int _day = 0;
    bool _isLeft = true, _isTailing = false;
};

}  // namespace Game
