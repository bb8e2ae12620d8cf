// The game's own start on a device with the content and the save of an earlier version, to which a test may do
// anything.
#pragma once

#include <filesystem>
#include <thread>

#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/Resource/ContentSources.h"
#include "Game/GameStart/GameStartWindow.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/RunningGame.h"
#include "Tests/Game/SkipStories.h"

namespace Game {

// Start, PressPlay and Choose answer "plays" or a text that says why not, so a test can compare
// one string. A test may change files or the device between construction and Start, and may call
// Start again, which ends the earlier session first.
class StartWorld {
public:
    // The device comes first, because the folders used below belong to it. The built content is
    // linked, not copied: a test may remove or replace a link freely, but writing through one
    // would change the built file for every other test.
    StartWorld() {
        Device::Use(&Phone);
        Phone.NetworkNow = NetworkKind::None;
        for (const auto& file : std::filesystem::directory_iterator(RunningGame::BuiltContent()))
            std::filesystem::create_symlink(file.path(), Content(file.path().filename()));
        Settings::Load();
        Settings::Set("SavePassword", "secret");
        Frame::SetDrawing(false);
        InstallContentSources();
        TakeOldSave();
    }
    // The session and the windows go while Phone is still the device in use. Phone dies with this
    // object, so the device has to be let go here.
    ~StartWorld() {
        Session::End();
        UIRoot::Get().RemoveAll(true);
        Frame::SetDrawing(true);
        Device::Use(nullptr);
    }

    std::filesystem::path Content(const std::filesystem::path& name) const { return Phone.ContentFolder / name; }
    std::string Save() const { return Phone.PersistentFolder + "/Save"; }
    void TakeOldSave() {
        for (const char* file : {"Save", "Settings.txt"})
            std::filesystem::copy("Tests/Game/Common/Persistence/OldSave/" + std::string(file), Phone.PersistentFolder,
                                  std::filesystem::copy_options::overwrite_existing);
    }

    // Finds the page by its TryAgain part, whether that part is shown or hidden. Null means that
    // there is no such page or that the part asked for is hidden, so the name has to be one the
    // page really has.
    static Handle<UIObject> Answer(const char* name) {
        for (const Handle<UIObject>& child : UIRoot::Get().Children())
            if (auto screen = child.As<UIComponent>(); screen && screen->Find("Page/TryAgain"))
                if (auto part = screen->Find("Page/" + std::string(name)); part->IsShown()) return part;
        return nullptr;
    }
    // False as long as the start screen or its LoadWindow does not exist yet, so a slow start is
    // not taken for a finished one.
    static bool IsPlaying() {
        auto bar = SceneObject::FindComponent<GameStartWindow>();
        auto loading = bar ? bar->GetObject().Find("LoadWindow") : nullptr;
        return !Answer("TryAgain") && loading && !loading->IsActive();
    }
    // Until the player sees the start screen, or why there is none.
    std::string Wait() { return WaitFor(3, IsPlaying); }
    // From the start screen into the game.
    std::string PressPlay() {
        // Needs the start screen, so call it after Start or Wait has answered "plays". The button
        // is looked up afresh each time instead of being held across frames.
        auto button = [] { return SceneObject::FindComponent<GameStartWindow>()->PlayButton; };
        std::string answer = WaitFor(5, [&] { return button()->GetObject().IsActive(); });
        if (answer != "plays") return answer;
        button()->Click();
        return WaitFor(20, [] {  // a new player hears a story first
            SkipStories();
            bool isThere = !Scene::FindLoaded("GameStart") && !Scene::FindLoaded("Loading");
            return isThere && UITouchController::IsEnabled();
        });
    }
    // The limit is in game time: 3 seconds are about 100 frames of 0.03. While the page shows
    // "Why" without TryAgain, a frame counts for just 0.001 and sleeps a real millisecond, so the
    // same limit then lasts about 3000 frames. A shown TryAgain is looked at before the condition
    // and wins over it.
    template <class Condition>
    std::string WaitFor(double limit, Condition isThere) {
        for (double seconds = 0; seconds < limit; seconds += 0.03) {
            Frame::Step(0.03);
            if (Answer("TryAgain")) return Answer("Why")->Text();
            if (isThere()) return "plays";
            // What it fetches comes in real time.
            if (Answer("Why")) seconds -= 0.029, std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        std::string all = "neither plays nor says why";
        for (const std::string& error : Log.Texts(LogLevel::Error)) all += "\n" + error;
        return all;
    }
    std::string Start() {
        Session::End();
        UIRoot::Get().RemoveAll(true);
        // Detached, so nothing here waits for it; it goes on while Wait steps the frames.
        AssetPackage::Default().Start(HotUpdaterConfigHelper::PackageSettings()).Detach();
        Scene::Load("GameStart", false);
        return Wait();
    }
    std::string Choose(const char* answer) {
        // The answer has to be showing at this moment, since a hidden one is found as null.
        Answer(answer)->FireClick();
        Frame::Step(0.03);
        return Wait();
    }
    static int Level() { return Profile<RestaurantProfile>()->GetNextLevelId(false); }

    FakeDevice Phone;
    LogCapture Log;
};

}  // namespace Game
