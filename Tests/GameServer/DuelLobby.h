// A cook before a duel: her whole game, on the real server, and whoever else searches there.
#pragma once

#include <filesystem>

#include "Game/Activity/ActivityManager.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/GameServer/DuelKitchen.h"

namespace GameServer {

// Fixture that runs her client against the server inside one process. The constructor leaves a
// signed-in game on day 3 of a season with the duel lesson done and the events fetched. Nothing
// moves by itself: frames advance inside Until, so the helpers that wait go through it.
class DuelLobby : public OnlineTest {
protected:
    // Read as Unix time this is a Monday at midnight UTC: 1 January 1970 was a Thursday, day 4 a
    // Monday, and 7 * 2900 adds whole weeks.
    static constexpr int64_t Day = 86400, Season = (4 + 7 * 2900) * Day;  // its first morning
    static constexpr const char *Lobby = "RestaurantPKMainWindow", *Search = "RestaurantPKMatchmakingWindow";

    DuelLobby() {
        // Profiles and guides belong to a running, signed-in game, so this comes before they are
        // touched.
        Begin();
        constexpr int OpensDuels = 21004006;
        Profile<RestaurantProfile>()->LevelId = OpensDuels;
        Guides().SetGuideStep(GuideManager::MaxForceGuideId);
        Guides().Complete(Lessons::Duel, true);
        AskForEvents();
    }
    ~DuelLobby() override {
        // The search is stopped while the game still exists, a few frames let that take effect,
        // and the save folder goes last, when no game uses it.
        RestaurantPKManager::Instance().ResPKEvent().StopMatchmaking();
        Play(0.1);
        _game.reset();
        std::filesystem::remove_all(_saves);
    }
    // The program starts, with what the disk has.
    void Begin() {
        // Without this the new game would be built while the old one still lived, because
        // assignment destroys the old object last.
        _game.reset();
        std::filesystem::create_directories(_saves);
        _game = std::make_unique<GameWindows>(_saves);
        Game().Phone.NetworkNow = NetworkKind::Local;
        // A restart returns to the last day given to GoTo; seconds added straight to Here.Time are
        // dropped.
        GoTo(_day);
        // Until writes a non-empty Ticket into the session, so the old one must not come back
        // during the login.
        Ticket.clear();
        Wait(UserLogin::Instance()->Login());
        Ticket = BackendSession::Instance().Ticket;
        Guides().Init();
        if (const char* language = std::getenv("SPEAK")) Game().Speak(language);
    }
    GameWindows& Game() { return *_game; }

    // Days count from the season's start and may be fractions: 13.2 is day 13 at about 04:48. Both
    // Here.Time and TimeKit are set.
    void GoTo(double day) {
        _day = day;
        Here.Time = Season + static_cast<int64_t>(day * Day);
        TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(Here.Time));
    }
    void AskForEvents() { Wait(PersistentObjectLocator::Get<ActivityManager>().GetAllServerActivityData()); }
    static Handle<RestaurantPKProfile> Duels() { return Profile<RestaurantPKProfile>(); }

    // Her game goes on while the server works; she asks in her own name.
    template <class Done>
    bool Until(Done isDone) {
        if (!Ticket.empty()) BackendSession::Instance().Ticket = Ticket;
        // At most 4000 frames, about 67 seconds of game time. A condition that already holds costs
        // no frame.
        for (int i = 0; i < 4000 && !isDone(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(1.0 / 60);
        }
        // The condition runs once more here, so it must bear being repeated.
        return isDone();
    }
    void Wait(const Task<>& task) {
        EXPECT_TRUE(Until([&] { return task.IsDone(); }));
    }
    void Play(double seconds) {
        const double end = Clock::UnscaledTime() + seconds;
        Until([end] { return Clock::UnscaledTime() >= end; });
    }
    // Until nothing moves in it any more. Praise for other things is tapped away.
    bool Sees(const std::string& window) {
        return Until([&] {
            Handle<UIWindowView> top = Windows().GetTopWindow();
            if (top && top->ViewName() == "AchievementsTipWindow") Game().RunningGame::Tap(Game().Phone.ScreenSize / 2);
            return top && top->ViewName() == window && !Windows().IsOpening() && UITouchController::IsEnabled();
        });
    }
    Handle<UIObject> In(const std::string& window, const std::string& path) {
        Handle<UIWindowView> view = Windows().FindUIView(window);
        return view ? view->Content()->Find(path) : nullptr;
    }
    void Touch(const std::string& window, const std::string& path) {
        EXPECT_TRUE(Until([&] {
            Handle<UIObject> part = In(window, path);
            return part && part->IsShown() && part->Alpha() > 0.9f && part->IsEnabled() &&
                   UITouchController::IsEnabled();
        })) << window
            << " has no " << path << " to touch";
        // Looked up afresh, since the wait keeps no handle. After a failed wait the tap is still
        // tried.
        Game().Tap(In(window, path));
        Play(0.1);
    }
    // In the town, once it has said what else there is.
    void ComeToTown() {
        Scene::Load("MainTown", false);
        // Ten quiet looks in a row, 0.2 seconds apart, count as calm; another window on top starts
        // the count again. After 300 looks it gives up without failing.
        for (int calm = 0, i = 0; i < 300 && calm < 10; ++i) {
            Play(0.2);
            Handle<UIWindowView> top = Windows().GetTopWindow();
            calm = top && top->ViewName() == "MainMapWindow" && !Windows().IsOpening() ? calm + 1 : 0;
            if (calm == 0 && top) i % 2 ? Game().PressBack() : Game().RunningGame::Tap(Game().Phone.ScreenSize / 2);
        }
    }
    void OpenLobby() {
        UIWindowHelper::OpenActivityWindow("cooking_pvp").Detach();
        EXPECT_TRUE(Sees("RestaurantPKMainWindow"));
    }
    std::string Says(const std::string& window, const std::string& path) { return In(window, path)->Text(); }

    void Photos(const std::string& name) {
        if (!std::getenv("SAVE_PICTURES")) return;
        const Vec2 before = Game().Phone.ScreenSize;
        for (auto [shape, size] :
             {std::pair{"4x3", Vec2{1440, 1080}}, {"20x9", {2400, 1080}}, {"16x9", {1920, 1080}}}) {
            Game().ShowOn(size);
            Photograph(name + "_" + shape);
        }
        Game().ShowOn(before);
    }

    std::string Ticket;

private:
    // The process id keeps runs side by side out of each other's saves.
    const std::string _saves = std::filesystem::temp_directory_path() / ("DuelLobby" + std::to_string(getpid()));
    double _day = 3;
    std::unique_ptr<GameWindows> _game;
};

}  // namespace GameServer
