// The two sides of the street. Each knows its windows by their days; whoever lives behind a lit one sings along.
#pragma once

#include <vector>

#include "Game/Activity/ChristmasCalendar/BoxBase.h"

namespace Game {

class SkeletalAnimation;

class CalendarPage : public UIComponent {
public:
    static constexpr int Days = 14;

    Task<> Init(BoxBase::FlyTargets flyTargets);
    void CheckDay();  // another one may begin while the player looks on
    int LitWindows() const;
    bool IsComplete() const { return LitWindows() >= static_cast<int>(_boxes.size()); }

    Callback Changed;  // one more is lit

protected:
    virtual bool IsLeft() const = 0;
    virtual Task<> InitFigure() = 0;
    virtual void SingAlong() = 0;  // the whole side is lit

private:
    void ShowDay();
    void Refresh();
    std::vector<Handle<BoxBase>> _boxes;
    int _day = 0;
};

class LeftContainer : public CalendarPage {
    bool IsLeft() const override { return true; }
    Task<> InitFigure() override;
    void SingAlong() override;
    Handle<SkeletalAnimation> _snowman;
};

class RightContainer : public CalendarPage {
    bool IsLeft() const override { return false; }
    Task<> InitFigure() override;
    void SingAlong() override;
    Handle<SkeletalAnimation> _fatherChristmas;
};

}  // namespace Game
