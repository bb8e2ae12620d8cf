// Tells a test where a beginner would touch the page now, and how far he has come. The game that players get has nothing
// of this.
#include "Engine/Core/Guard.h"
#include "Engine/Stage/Scene.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/GameStart/GameStartWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideView.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Phone/Engine/Platform/Page.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

class Beginner : public ScriptedPlayer {
public:
    std::optional<Vec2> Look() {
        Finger.reset();
        if (!UITouchController::IsEnabled()) return {};
        AnswerLesson() || Begin() || GoOn() || (Level() && Level()->IsRunning() && Act());
        return Finger;
    }

private:
    bool AnswerLesson() {
        Handle<GuideView> lesson = Windows().FindUIView<GuideView>();
        if (!lesson) return false;
        for (const char* pad : {"TouchPad", "SpareTouchPad"}) {
            Handle<UIObject> place = lesson->Content()->Need(pad);
            if (!place->IsVisible()) continue;
            Tap(place);
            return true;
        }
        return Guides().IsInGuide();
    }
    bool Begin() {
        auto screen = SceneObject::FindComponent<GameStartWindow>();
        if (!screen || !screen->PlayButton->GetObject().IsActive()) return false;
        Vec3 place = screen->PlayButton->GetObject().Position();
        Finger = Camera::Main()->ToScreen({place.X, place.Y});
        return true;
    }
    // Windows that stand in the way, with what leads past them
    bool GoOn() {
        static constexpr std::pair<const char*, const char*> Ways[] = {
            {"CommonRewardWindow", ""},
            {"BeginCGWindow", "BtnSkip"},
            {"DialogueWindow", ""},
            {"ModifyNameWindow", "CompModifyName/BtnOK"},
            {"DressUpWindow", "BtnContinue"},
            {"GameWinWindow", "CompPanel/BtnContinue"},
            {"LevelSelectWindow", "CompLevelSelect/BtnPlay"},
            {"MainMapWindow", "CompBottomRight/BtnLevel"},
        };
        for (const auto& [window, path] : Ways) {
            if (!Windows().IsShowingWindow(window)) continue;
            Handle<UIWindowView> view = Windows().FindUIView(window);
            Handle<UIObject> part = view ? *path ? view->Content()->Find(path) : Handle<UIObject>(view->Content()) : nullptr;
            if (!part || !part->IsShown() || !part->IsTouchable()) continue;
            Tap(part);
            return true;
        }
        return false;
    }
};

}  // namespace
}  // namespace Game

// Two numbers; negative ones while there is nothing to touch.
FOR_PAGE(whereToTouch) const float* WhereToTouch() {
    static Game::Beginner beginner;
    static Engine::Vec2 finger;
    finger = {-1, -1};
    Engine::Guarded("looking for what to touch", [] { finger = beginner.Look().value_or(finger); });
    return &finger.X;
}

FOR_PAGE(howFar) const char* HowFar() {
    using namespace Game;
    static std::string text;
    Engine::Guarded("looking how far he is", [] {
        std::string window = Windows().GetTopWindow() ? Windows().GetTopWindow()->ViewName() : "";
        std::string scene = Engine::Scene::Active().Name();
        int level = 0, coins = 0;
        if (scene != "GameStart" && !scene.empty()) {
            level = Profile<RestaurantProfile>()->LevelId;
            coins = Profile<CurrencyProfile>()->GetCurrencyNumById(Config<CurrencyConfig>().CurrentCityCoin());
        }
        auto running = LevelManager::Instance();
        text = scene + " " + (window.empty() ? "-" : window) + " won=" + std::to_string(level) + " coins=" + std::to_string(coins) +
               " level=" + (running && running->IsRunning() ? std::to_string(running->LevelInfo()->LevelId()) : "-");
    });
    return text.c_str();
}
