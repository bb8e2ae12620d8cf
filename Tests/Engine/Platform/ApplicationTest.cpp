/*
 * Runs the whole application repeatedly inside the test process and checks exit codes, saved
 * pictures, error output, and what happens around quitting, pausing and restarting. A test puts
 * its per-frame work into g_inEveryFrame, which a hook in the Update phase calls, and hands its
 * start-up work to Run. Run sets headless arguments in front of the test's own and goes through
 * RunExactly to RunApplication. The fixture points the XDG folders at its own folders before the
 * first run, so several runs within one test find the same saved data. A table of culture names
 * and their languages closes the tests.
 */
#include "Engine/Platform/Application.h"

#include <gtest/gtest.h>
#include <sys/file.h>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <stdexcept>
#include <thread>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Task.h"
#include "Engine/Data/Http.h"
#include "Engine/Graphics/DrawList.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/SdlDevice.h"
#include "Tests/Engine/Data/LoopbackServer.h"

namespace Engine {
namespace {

// The tests store lambdas here that capture their local variables by reference, so it must not be
// called once the test body has returned. The fixture's destructor empties it for that reason.
std::function<void()> g_inEveryFrame;
const PhaseHook g_update(Phase::Update, [] {
    // Several tests run frames without setting a function, and calling an empty std::function
    // would throw.
    if (g_inEveryFrame) g_inEveryFrame();
});

class Application : public testing::Test {
protected:
    Application() {
        // The last argument lets setenv replace a value that is already there. Both variables must
        // be set before RunApplication starts, since the tests expect its files below these
        // folders.
        setenv("XDG_DATA_HOME", _folders.PersistentFolder.c_str(), 1);
        setenv("XDG_CACHE_HOME", _folders.TemporaryFolder.c_str(), 1);
    }
    ~Application() override { g_inEveryFrame = nullptr; }

    int Run(
        std::vector<std::string> arguments, std::function<void()> start = [] {}) {
        // "program" stands where argv[0] belongs. The size of 64x32 is what the tests of the
        // pictures and of ScreenSize compare with.
        arguments.insert(arguments.begin(), {"program", "--headless", "--size", "64x32"});
        return RunExactly(arguments, start);
    }
    static int RunExactly(
        std::vector<std::string> arguments, const std::function<void()>& start = [] {}) {
        // The pointers lead into the strings of this function's own copy of the arguments, so that
        // vector must stay unchanged until RunApplication has returned.
        std::vector<char*> pointers;
        for (std::string& argument : arguments) pointers.push_back(argument.data());
        return RunApplication({"Test Kitchen", "1.2.3", "test-kitchen"}, static_cast<int>(pointers.size()),
                              pointers.data(), [&](const StartOptions&) { start(); });
    }
    std::string File(const std::string& name) const { return _folders.PersistentFolder + "/" + name; }

private:
    FakeDevice _folders;
};

TEST_F(Application, SavesThePictureOfTheFrameThatWasAskedFor) {
    int frame = 0;
    // Frame 2 is cleared to red, the others to blue. The picture asked for with "2:" must
    // therefore be red, and the one saved at the end, after frame 3, blue.
    g_inEveryFrame = [&] { Renderer::Clear(++frame == 2 ? Color{1, 0, 0, 1} : Color{0, 0, 1, 1}); };
    ASSERT_EQ(Run({"--frames", "3", "--png-at", "2:" + File("second.png"), "--png", File("last.png")}), 0);
    EXPECT_EQ(frame, 3);

    auto firstPixel = [&](const std::string& name) {
        std::ifstream file(File(name), std::ios::binary);
        Image image = Image::Decode(std::string(std::istreambuf_iterator<char>(file), {}));
        EXPECT_EQ(image.Width, 64);
        EXPECT_EQ(image.Height, 32);
        // One clear fills the whole picture, so the first pixel, four bytes of red, green, blue
        // and alpha, speaks for the rest.
        image.Pixels.resize(4);
        return image.Pixels;
    };
    EXPECT_EQ(firstPixel("second.png"), (std::vector<uint8_t>{255, 0, 0, 255}));
    EXPECT_EQ(firstPixel("last.png"), (std::vector<uint8_t>{0, 0, 255, 255}));
}

TEST_F(Application, QuitsAfterTheFrameInWhichTheGameAskedForIt) {
    int frames = 0;
    bool saved = false;
    g_inEveryFrame = [&] {
        // The 50 frames are just an upper limit. Quit comes in the middle of frame 2, which is
        // still finished, and no third one begins.
        if (++frames == 2) Device::Current().Quit();
    };
    EXPECT_EQ(
        Run({"--frames", "50"}, [&] { Device::Current().Quitting.Add(Listener<>::Lasting([&] { saved = true; })); }),
        0);
    EXPECT_EQ(frames, 2);
    EXPECT_TRUE(saved);
}

TEST_F(Application, SavesWhenItsTerminalIsClosedUnlessItWasToldToStay) {
    int frames = 0, saved = 0;
    g_inEveryFrame = [&] {
        // The count is compared with exactly 2, so the signal is raised once per run, on condition
        // that the counter starts again at 0.
        if (++frames == 2) std::raise(SIGHUP);
    };
    auto run = [&] {
        frames = 0;
        EXPECT_EQ(
            Run({"--frames", "50"}, [&] { Device::Current().Quitting.Add(Listener<>::Lasting([&] { ++saved; })); }), 0);
    };
    run();
    // The limit is loose because the run may need a moment to notice the signal; it must merely
    // end long before frame 50.
    EXPECT_LT(frames, 5);
    // A process that finds SIGHUP ignored at its start, as under nohup, is meant to outlive its
    // terminal. The second run must leave that setting alone and play its 50 frames. Its listener
    // still hears the normal end, which makes saved 2.
    const auto before = std::signal(SIGHUP, SIG_IGN);
    run();
    EXPECT_EQ(frames, 50);
    EXPECT_EQ(saved, 2);
    // How a signal is handled belongs to the whole process, so later tests would inherit the
    // change.
    std::signal(SIGHUP, before);
}

// Three answers, each asked for when the one before has come.
Task<> AskThreeTimes(std::string url, int& heard) {
    // The coroutine has its own copy of url, but heard is a reference, so the caller's counter
    // must live until the third answer is in.
    for (int i = 0; i < 3; ++i) {
        const HttpReply reply = co_await Http::Fetch(Http::Get(url));
        heard += reply.IsDone();
    }
}

TEST_F(Application, EndsWhenAnswersHaveArrivedButWaitsForNobodyLong) {
    LoopbackServer server;
    int frames = 0, heard = 0;
    g_inEveryFrame = [&] { ++frames; };
    auto runAndAsk = [&](auto ask) {
        // The question is asked from a Quitting listener, when the run is already ending. Answers
        // that arrive can no longer rely on ordinary frames.
        EXPECT_EQ(Run({"--frames", "2"}, [&] { Device::Current().Quitting.Add(Listener<>::Lasting(ask)); }), 0);
    };
    server.AnswerTo = [](const std::string&) { return Reply("200 OK", "well"); };
    // The second and third requests go out only after the answer before them, so a count of 3
    // shows that the ending carries on coroutines too, and not just requests that were already
    // under way.
    runAndAsk([&] { AskThreeTimes(server.Url, heard).Detach(); });
    EXPECT_EQ(heard, 3);
    EXPECT_EQ(frames, 2) << "the game itself stands still";

    server.AnswerTo = [](const std::string&) {
        // The answer takes four seconds, longer than the application may wait. The call must still
        // be running when Run returns.
        std::this_thread::sleep_for(std::chrono::seconds(4));
        return "";
    };
    HttpCall late;
    runAndAsk([&] { late = Http::Send(Http::Get(server.Url)); });
    EXPECT_TRUE(late.IsRunning());
    late.Cancel();
}

TEST_F(Application, AnswersArriveWhileItsWindowIsPutAway) {
    LoopbackServer server;
    server.AnswerTo = [](const std::string&) { return Reply("200 OK", "well"); };
    int frames = 0, heard = 0, heardAsleep = 0;
    // SDL_PushEvent copies the event, so the local one may go, and it may be called from another
    // thread, as the thread further down does.
    auto tell = [](Uint8 what) {
        SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = what}};
        SDL_PushEvent(&event);
    };
    std::thread back;
    g_inEveryFrame = [&] {
        if (++frames == 1) tell(SDL_WINDOWEVENT_MINIMIZED);
        // Frame 2 can begin only after the window is back. What has been counted by then arrived
        // while no frames ran.
        if (frames == 2) heardAsleep = heard;
    };
    EXPECT_EQ(Run({"--frames", "2"},
                  [&] {
                      Device::Current().Paused.Add(Listener<bool>::Lasting([&](bool paused) {
                          // The listener hears about waking up as well. Without this line the
                          // questions would be asked again, and assigning to a thread that has not
                          // been joined ends the program.
                          if (!paused) return;
                          AskThreeTimes(server.Url, heard).Detach();
                          back = std::thread([&] {
                              // This second is the time in which the three answers must arrive,
                              // with the window still minimized.
                              std::this_thread::sleep_for(std::chrono::seconds(1));
                              tell(SDL_WINDOWEVENT_RESTORED);
                          });
                      }));
                  }),
              0);
    // A thread must be joined before its object is destroyed, and this one uses local variables of
    // the test.
    back.join();
    EXPECT_EQ(heardAsleep, 3);
}

TEST_F(Application, FixedStepsMakeTimePassTheSameInEveryRun) {
    // The test measures a difference because the clock may already have run in this process: 4
    // frames of 0.25 seconds make 1.
    double before = Clock::UnscaledTime();
    EXPECT_EQ(Run({"--frames", "4", "--step", "0.25"}), 0);
    EXPECT_DOUBLE_EQ(Clock::UnscaledTime() - before, 1);
}

TEST_F(Application, ReportsWhatWentWrongWhileStarting) {
    testing::internal::CaptureStderr();
    // Three kinds of failure, an exception from the start function, an unknown argument and a
    // picture that cannot be written, must each give exit code 1 and name their cause on stderr.
    EXPECT_EQ(Run({}, [] { throw std::runtime_error("The content folder is empty"); }), 1);
    EXPECT_EQ(Run({"--nonsense"}), 1);
    EXPECT_EQ(Run({"--frames", "1", "--png", "/nowhere/a.png"}), 1);
    std::string errors = testing::internal::GetCapturedStderr();
    for (const char* part : {"The content folder is empty", "--nonsense", "/nowhere/a.png"})
        EXPECT_NE(errors.find(part), std::string::npos) << part << " is missing in:\n" << errors;
}

TEST_F(Application, IsNotPlayedUnseenAndNotTwiceWithOneFolder) {
    testing::internal::CaptureStderr();
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    for (const char* display : {"DISPLAY", "WAYLAND_DISPLAY"}) unsetenv(display);  // nobody would close its message
    // RunExactly is used because Run would add --headless, and the refusal concerns a game with a
    // window that nobody can see.
    EXPECT_EQ(RunExactly({"program", "--frames", "1"}), 1);
    EXPECT_NE(testing::internal::GetCapturedStderr().find("no display"), std::string::npos);

    ASSERT_EQ(Run({"--frames", "1"}), 0);
    std::shared_ptr<std::FILE> other(std::fopen(File("test-kitchen/installation").c_str(), "r"), std::fclose);
    // flock ties a lock to the opened file, so this second handle competes with the application
    // although both live in one process. LOCK_NB makes a taken lock fail at once instead of
    // waiting. The lock is held until other closes the file at the end of the test.
    ASSERT_EQ(flock(fileno(other.get()), LOCK_EX | LOCK_NB), 0) << "the first one has given it back";
    LogCapture log;
    // A folder in use is no reason to fail: the run still returns 0 and leaves a message in the
    // log.
    EXPECT_EQ(Run({"--frames", "1"}), 0);
    EXPECT_TRUE(log.Has("Another game plays"));
}

TEST_F(Application, KnowsTheDeviceAndKeepsItsIdBetweenStarts) {
    std::string id, folder;
    auto look = [&] {
        Device& device = Device::Current();
        EXPECT_EQ(device.Version, "1.2.3");
        EXPECT_EQ(device.ScreenSize, (Vec2{64, 32}));
        EXPECT_GT(device.MemoryMegabytes, 0);
        id = device.UniqueId;
        folder = device.PersistentFolder;
    };
    ASSERT_EQ(Run({"--frames", "1"}, look), 0);
    // The next run writes into id again, so the first value is set aside.
    std::string first = id;
    ASSERT_EQ(Run({"--frames", "1"}, look), 0);
    EXPECT_EQ(id.size(), 32u);
    EXPECT_EQ(id, first);
    EXPECT_EQ(folder, File("test-kitchen/"));

    setenv("XDG_DATA_HOME", "", 1);  // the same as none
    // The value is copied because a later setenv may make the pointer from getenv invalid.
    const std::string home = std::getenv("HOME");
    setenv("HOME", File("home").c_str(), 1);
    ASSERT_EQ(Run({"--frames", "1"}, look), 0);
    setenv("HOME", home.c_str(), 1);
    EXPECT_EQ(folder, File("home/.local/share/test-kitchen/"));
}

TEST(SystemLanguage, FollowsTheCulture) {
    // Both separators occur. Chinese is told apart by region or script: CN means simplified, TW
    // and Hant mean traditional, and a bare zh stays plain Chinese.
    const std::pair<const char*, Language> cases[] = {{"de-DE", Language::German},
                                                      {"pt_BR", Language::Portuguese},
                                                      {"zh", Language::Chinese},
                                                      {"zh-CN", Language::ChineseSimplified},
                                                      {"zh-TW", Language::ChineseTraditional},
                                                      {"zh-Hant-HK", Language::ChineseTraditional},
                                                      {"nb-NO", Language::Norwegian},
                                                      {"tlh", Language::Unknown}};
    for (auto [culture, language] : cases) EXPECT_EQ(LanguageOf(culture), language) << culture;
}

}  // namespace
}  // namespace Engine
