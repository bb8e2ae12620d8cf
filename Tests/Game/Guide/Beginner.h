// A new player who does what the hand points at and cooks as the first level taught it. Otherwise he only goes on: he
// takes his gifts and leaves a level that is won.
//
//     Beginner player;
//     player.Start();
//     player.GoOn([&] { return player.HasWon(3); });
#pragma once

#include <set>

#include "Game/GameStart/GameStartWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideView.h"
#include "Game/Guide/LessonReminder.h"
#include "Tests/Game/Photograph.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {

class Beginner : public ScriptedPlayer {
public:
    explicit Beginner(const std::string& saves = {}) : ScriptedPlayer(saves) {
        DebugProfile::IsSkipAllGuide = false;
        Guides().Init();
        Guides().Reset();
        SetScreen();
    }

    // From the start screen, past the opening; true when the game has begun.
    bool Start() {
        Scene::Load("GameStart", false);
        auto button = [] {
            auto screen = SceneObject::FindComponent<GameStartWindow>();
            return screen && screen->PlayButton->GetObject().IsActive() ? screen->PlayButton : nullptr;
        };
        for (int i = 0; i < 1000 && !button(); ++i) Frame::Step(Step);
        if (!button()) return false;
        button()->Click();
        auto hasBegun = [] {
            std::string scene = Scene::Active().Name();
            return Scene::LoadedNames() == std::vector{scene} && scene != "GameStart" && scene != "Loading";
        };
        for (int i = 0; i < 1000 && !hasBegun(); ++i) {
            Frame::Step(Step);
            if (Windows().IsShowingWindow("BeginCGWindow") && UITouchController::IsEnabled()) PressBack();
        }
        return hasBegun();
    }

    // Until he has reached it; false when nothing leads him on any more.
    bool GoOn(const std::function<bool()>& isThere) {
        constexpr double Patience = 20;
        int own = 0;
        for (double waited = 0; waited < Patience; waited += Step) {
            if (isThere()) return true;
            bool cooks = Level() && Level()->IsRunning() && !Guides().IsInGuide();
            if (FollowHand() || FollowReminder() || MakeHerHisOwn() || (cooks && Cook()) || LeaveWonLevel()) waited = 0;
            if (KnowsTheWay && waited > Patience / 2 && own++ < 20) {
                FindWay();
                waited = 0;
            }
            Frame::Step(Step);
        }
        return false;
    }

    // The step of a lesson that a touch would answer now, and where; 0 when there is none.
    int Asks(Vec2* where = nullptr) {
        Handle<GuideView> lesson = Windows().FindUIView<GuideView>();
        if (!lesson || !UITouchController::IsEnabled()) return 0;
        for (const char* pad : {"TouchPad", "SpareTouchPad"}) {
            Handle<UIObject> place = lesson->Content()->Need(pad);
            if (!place->IsVisible()) continue;
            Vec2 middle = place->ToRoot(place->Size() / 2);
            if (where) *where = Root.RootToScreen(middle);
            EXPECT_EQ(Root.ObjectAt(middle), place) << Guides().CurrentEntry()->Id << " can't be touched";
            EXPECT_FALSE(SkipHidesWords(*lesson)) << Guides().CurrentEntry()->Id;
            return Guides().CurrentEntry()->Id;
        }
        return 0;
    }

    bool HasWon(int level) const { return Profile<RestaurantProfile>()->LevelId >= 21001000 + level; }

    std::vector<int> Steps;                 // that he has followed
    std::function<void(int step)> Instead;  // what he does first, when a hand points somewhere
    bool KnowsTheWay = false;               // to the next level, when no hand points there

private:
    static bool SkipHidesWords(GuideView& lesson) {
        Handle<UIObject> skip = lesson.Content()->Need("BtnSkip"),
                         words = lesson.Content()->Need("DialogueComp/Bubble");
        auto place = [](const Handle<UIObject>& part) {
            return part->ToRoot(Rect{0, 0, part->Width(), part->Height()});
        };
        return skip->IsShown() && words->IsShown() && place(skip).Overlaps(place(words));
    }
    void SetScreen() {
        int width = 1920, height = 1080;
        if (const char* screen = std::getenv("SCREEN")) std::sscanf(screen, "%dx%d", &width, &height);
        Phone.ScreenSize = {static_cast<float>(width), static_cast<float>(height)};
        Phone.SafeArea = {0, 0, Phone.ScreenSize.X, Phone.ScreenSize.Y};
        Renderer::SetWindowSize(width, height);
        if (const char* language = std::getenv("SPEECH"))
            Phone.Language = EnumValue<Engine::Language>(language).value_or(Engine::Language::English);
    }
    bool FollowHand() {
        Vec2 finger;
        int step = Asks(&finger);
        if (!step) return false;
        Photograph("Lesson" + std::to_string(step));
        if (Instead) Instead(step);
        if (Asks(&finger) != step) return true;
        Steps.push_back(step);
        RunningGame::Tap(finger);
        Pass(0.3);
        return true;
    }
    bool FollowReminder() {
        for (const auto& reminder : Root.ChildrenOf<LessonReminder>()) {
            if (reminder->Target() == Vec2() || !UITouchController::IsEnabled()) continue;
            RunningGame::Tap(Root.RootToScreen(reminder->Target()));
            Pass(0.3);
            return true;
        }
        return false;
    }
    // The shortest way: her face stays as it is, and the dice know a name.
    bool MakeHerHisOwn() {
        if (Scene::Active().Name() != "DressUp" || Guides().IsInGuide() || !UITouchController::IsEnabled())
            return false;
        if (Windows().IsShowingWindow("ModifyNameWindow")) {
            TouchIn("ModifyNameWindow", "CompModifyName/BtnRandomName");
            TouchIn("ModifyNameWindow", "CompModifyName/BtnOK");
            return true;
        }
        Handle<UIWindowView> wardrobe = Windows().FindUIView("DressUpWindow");
        if (!wardrobe || !wardrobe->Content()->Need("BtnContinue")->IsShown()) return false;
        TouchIn("DressUpWindow", "BtnContinue");
        return true;
    }
    void FindWay() {
        std::string window = Windows().GetTopWindow() ? Windows().GetTopWindow()->ViewName() : "";
        if (window == "LevelSelectWindow")
            TouchIn(window, "CompLevelSelect/BtnPlay");
        else if (window == "MainMapWindow")
            TouchIn(window, "CompBottomRight/BtnLevel");
        else
            PressBack();
    }
    bool LeaveWonLevel() {
        if (!Windows().IsShowingWindow("GameWinWindow")) return false;
        TouchIn("GameWinWindow", "CompPanel/BtnContinue");
        for (int i = 0; i < 300 && Scene::Active().Name() != "MainTown"; ++i) Frame::Step(Step);
        return true;
    }
    bool Cook() {
        if (!Act()) return false;
        Pass(0.1);
        return true;
    }
};

}  // namespace Game
