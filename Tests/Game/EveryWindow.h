// Every window that a layout has, opened where a player meets it:
//
//     class NoTrap : public EveryWindow {};
//     TEST_P(NoTrap, …) { Handle<UIWindowView> window = OpenIt(); … }
//     INSTANTIATE_TEST_SUITE_P(All, NoTrap, testing::ValuesIn(EveryWindow::All()), EveryWindow::NameOf);
#pragma once

#include "Tests/Game/GameWindows.h"
#include "Tests/Game/WindowCase.h"

namespace Game {

class EveryWindow : public testing::TestWithParam<WindowCase>, protected GameWindows {
public:
    static std::vector<WindowCase> All();
    static std::vector<WindowCase> OfPlayers();  // without the developers' own
    static std::string NameOf(const testing::TestParamInfo<WindowCase>& one) {
        return one.param.Name + one.param.Page;
    }

protected:
    EveryWindow();  // in a game in which the window has something to show
    Handle<UIWindowView> OpenIt();
    testing::AssertionResult GetsOut();  // back to the town, or to where nothing lies over the game

private:
    void GoTo(Place place);
    std::shared_ptr<void> _world;
};

}  // namespace Game
