// Windows of the whole game with its real content, opened and touched by a finger.
//
//     auto window = Open<LevelScoreWindow>(LevelScoreWindowData{.RegionId = 1});
//     Tap(window->Content()->Need("Root/BtnClose"));
//
// SAVE_PICTURES=/tmp TestGame --gtest_filter=... writes what Save was asked for, in all shapes that a screen may have.
#pragma once

#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Tests/Game/OpensWindows.h"
#include "Tests/Game/RunningGame.h"

namespace Game {

class GameWindows : public RunningGame, public OpensWindows {
public:
    using RunningGame::Tap;

    explicit GameWindows(const std::string& saves = {});

    UIRoot& Root = UIRoot::Get();

    void Tap(const Handle<UIObject>& object);  // in the middle, or where it is told
    // A part of the window that can be touched now; looks for it as long as a player would, and taps gifts away.
    Handle<UIObject> Find(const std::string& window, const std::string& path);
    void TouchIn(const std::string& window, const std::string& path);
    void TapInBag(int index);
    void ComeToCalmTown();  // which opens nothing by itself in this visit

    void Speak(const std::string& language);     // until this game ends
    void ShowOn(Vec2 screen, Vec4 unsafe = {});  // in pixels; left, top, right, bottom
    void Save(const std::string& name);

protected:
    static Task<> LoadTexts(std::string language);
};

}  // namespace Game
