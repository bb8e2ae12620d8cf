/*
 * Drives the windows of the running game for tests. Touches go through Find, which steps frames
 * until a part can really be touched, and then through Tap, which turns the part's middle into a
 * point on the screen. Loading texts is a task that finishes while frames pass, so its callers
 * step the game until it is done. The screen's shape is state shared by the whole game: ShowOn
 * changes it, and Save puts it back after its pictures.
 */
#include "Tests/Game/GameWindows.h"

#include <stdexcept>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Toolkit/UICapture.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/MainTown/MainTownSceneController.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"

namespace Game {

GameWindows::GameWindows(const std::string& saves) : RunningGame(saves) {
    Task<> texts = LoadTexts("English");
    while (!texts.IsDone()) Pass(Step);
}

void GameWindows::Tap(const Handle<UIObject>& object) {
    RunningGame::Tap(Root.RootToScreen(object->ToRoot(object->Size() / 2)));
}

// Looks up to 900 times. A reward window comes first and is tapped away, which uses up one look
// and half a second. Failure throws instead of returning null, so callers may use the result
// unchecked.
Handle<UIObject> GameWindows::Find(const std::string& window, const std::string& path) {
    for (int i = 0; i < 900; ++i) {
        if (Windows().IsShowingWindow("CommonRewardWindow")) {
            RunningGame::Tap(Phone.ScreenSize / 2);
            Pass(0.5);
            continue;
        }
        Handle<UIWindowView> view = Windows().FindUIView(window);
        Handle<UIObject> part = view ? view->Content()->Find(path) : nullptr;
        if (part && part->IsShown() && part->IsTouchable() && UITouchController::IsEnabled()) return part;
        Frame::Step(Step);
    }
    throw std::runtime_error(window + " has no " + path + " to touch");
}

void GameWindows::TouchIn(const std::string& window, const std::string& path) {
    Tap(Find(window, path));
    Pass(0.5);
}

void GameWindows::ComeToCalmTown() {
    // An errand that does nothing, which is not the same as no errand: the loop below waits, for
    // at most 300 frames, until the town has taken it. Clearing it afterwards keeps an errand that
    // was not taken from reaching a later visit.
    MainTownSceneController::Errand = [] {};
    Scene::Load("MainTown", false);
    for (int i = 0; i < 300 && MainTownSceneController::Errand; ++i) Frame::Step(Step);
    MainTownSceneController::Errand = {};
    Pass(0.5);
}

void GameWindows::TapInBag(int index) {
    Handle<UIObject> bag = Find("ConsumableBagWindow", "CompConsumableBag/ConsumableBagList/List");
    Tap(bag.As<UIList>()->ItemAt(index));
}

void GameWindows::Speak(const std::string& language) {
    // The texts have to be there before the language is switched.
    Task<> texts = LoadTexts(language);
    while (!texts.IsDone()) Pass(Step);
    Localization::SetLanguage(language);
}

void GameWindows::ShowOn(Vec2 screen, Vec4 unsafe) {
    Phone.ScreenSize = screen;
    // Turns margins into a position and a size: 1920x1080 with margins 100, 0, 50, 20 gives 100,
    // 0, 1770, 1060.
    Phone.SafeArea = {unsafe.X, unsafe.Y, screen.X - unsafe.X - unsafe.Z, screen.Y - unsafe.Y - unsafe.W};
    Renderer::SetWindowSize(static_cast<int>(screen.X), static_cast<int>(screen.Y));
    Phone.ScreenChanged();
    Pass(0.2);
}

void GameWindows::Save(const std::string& name) {
    if (!std::getenv("SAVE_PICTURES")) return;
    const Vec2 before = Phone.ScreenSize;
    const Rect safe = Phone.SafeArea;
    for (auto [shape, size] :
         {std::pair{"16x9", Vec2{1920, 1080}}, {"19x9", Vec2{2340, 1080}}, {"4x3", Vec2{1440, 1080}}}) {
        ShowOn(size);
        OffscreenDevice device(static_cast<int>(size.X), static_cast<int>(size.Y));
        OffscreenDevice::Save(CaptureImage(Root, 0.5f), name + "_" + shape);
    }
    // Turns the safe area back into margins for ShowOn. With a left edge of 100 and a width of
    // 1770, the right edge is 1870 and the margin 1920 - 1870 = 50 again.
    ShowOn(before, {safe.X, safe.Y, before.X - safe.Right(), before.Y - safe.Bottom()});
}

// Takes the language by value, because a coroutine may go on after the caller's temporary string
// is gone. If the asset can't be loaded, the task still ends and the texts stay as they were.
Task<> GameWindows::LoadTexts(std::string language) {
    if (auto texts = co_await AssetPackage::Default().Load<BytesAsset>(Localization::AddressOf(language)))
        Localization::LoadTexts(language, texts->Bytes);
}

}  // namespace Game
