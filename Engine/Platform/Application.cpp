#include "Engine/Platform/Application.h"

#include <SDL.h>
#ifdef __GLIBC__
#include <malloc.h>
#endif
#include <sys/resource.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <fstream>
#include <memory>
#include <span>
#include <stdexcept>
#include <thread>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/MainThreadActions.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Http.h"
#include "Engine/Graphics/DrawList.h"
#include "Engine/Platform/SdlDevice.h"
#include "Engine/Platform/SdlInput.h"
#include "Engine/Platform/SdlWindow.h"

namespace Engine {
namespace {

// Goes on while the device sleeps, when the steady clock stands still.
struct Time {
    using duration = std::chrono::nanoseconds;
    using rep = duration::rep;
    using period = duration::period;
    using time_point = std::chrono::time_point<Time>;
    static constexpr bool is_steady = true;
    static time_point now() {
        timespec time{};
        clock_gettime(CLOCK_BOOTTIME, &time);
        return time_point(std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec));
    }
};
const Time::time_point g_programStart = Time::now();

double Seconds(Time::duration duration) {
    return std::chrono::duration<double>(duration).count();
}

constexpr auto LongestGoodbye = std::chrono::seconds(2);

class Sdl {
public:
    explicit Sdl(bool headless) {
        if (headless) {
            setenv("SDL_VIDEODRIVER", "offscreen", 1);
            setenv("SDL_AUDIODRIVER", "dummy", 0);
            setenv("LIBGL_ALWAYS_SOFTWARE", "1", 0);
            // That driver's helper threads write into memory that it has freed.
            setenv("LP_NUM_THREADS", "0", 0);
        }
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
        SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
        SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");  // but for the time in which it is played
        if (SDL_Init(SDL_INIT_VIDEO) != 0)
            throw std::runtime_error(std::string("There is no display; --headless needs none: ") + SDL_GetError());
        SDL_StopTextInput();
        // The terminal was closed, of which SDL knows nothing. With nohup the game goes on.
        if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    }
    ~Sdl() { SDL_Quit(); }
    Sdl(const Sdl&) = delete;
    Sdl& operator=(const Sdl&) = delete;
};

class Loop {
public:
    Loop(const ApplicationFacts& facts, const StartOptions& options)
        : _options(options),
          _sdl(options.Headless),
          _device(facts, options.Headless),
          _window(facts, options, _device.PersistentFolder) {
        _device.SetWindow(_window.Get());
        _device.SetUnsafeEdges(options.UnsafeEdges);
        FitWindow();
        _device.KeepAwake(true);
        Device::Use(&_device);
        SDL_AddEventWatch(WhenBackgrounded, this);
    }
    ~Loop() {
        SDL_DelEventWatch(WhenBackgrounded, this);
        Device::Use(nullptr);
    }

    void Run() {
        Time::time_point last = Time::now();
        for (int frame = 1; !_device.WantsToQuit(); ++frame) {
            Time::time_point now = Time::now();
            double seconds = _options.Step > 0 ? _options.Step : Seconds(now - last);
            last = now;

            RawInput& input = RawInput::OfFrame();
            input.Clear();
            double time = Clock::UnscaledTime() + seconds;
            TakeEvents(time, input);
            _options.AddInput(frame, time, input);

            Renderer::BeginFrame();
            Renderer::PaintOnlyChanges(_options.Headless);
            Renderer::Clear(Black);
            Frame::Step(seconds);
            bool isLast = frame == _options.Frames || _device.WantsToQuit();
            SavePictures(frame, isLast);
            const bool isNew = Renderer::ThisFrame().Painted > 0;
            if (isNew) _window.Show();
            if (frame == 1) _firstFrame = Seconds(Time::now() - g_programStart);
            if (_options.Headless)
                _frames.push_back({Seconds(Time::now() - now), CpuSeconds(CLOCK_THREAD_CPUTIME_ID),
                                   CpuSeconds(CLOCK_PROCESS_CPUTIME_ID), Renderer::ThisFrame().Painted});
            if (isLast) break;
            Pace(now, isNew);
        }
        _window.Hide();
        Guarded("quitting", [this] { _device.Quitting(); });
        // The player has left, but what is on its way arrives: his other device goes on from there.
        for (const auto latest = Time::now() + LongestGoodbye; !Http::IsQuiet() && Time::now() < latest;) {
            std::this_thread::sleep_for(std::chrono::milliseconds(4));
            MainThread::RunActions();
        }
        if (_options.Headless) Report();
    }

private:
    void TakeEvents(double time, RawInput& input) {
        SDL_Event event;
        while (SDL_PollEvent(&event) || (_isPaused && !_device.WantsToQuit() && Sleep(event))) {
            switch (event.type) {
                case SDL_QUIT:
                case SDL_APP_TERMINATING: _device.Quit(); break;
                case SDL_APP_DIDENTERFOREGROUND: SetPaused(false); break;
                case SDL_WINDOWEVENT: TakeWindowEvent(event.window.event, input); break;
                case SDL_KEYDOWN:
                    if (SwitchesFullScreen(event.key)) {
                        if (!event.key.repeat) _window.SwitchFullScreen();
                        break;
                    }
                    [[fallthrough]];
                default: _input.Take(event, time, input);
            }
            if (_lostTouches) _input.CancelTouches(time, input);
            _lostTouches = false;
        }
    }

    // Until something happens. What was asked of servers goes on meanwhile, such as the upload of the progress.
    static bool Sleep(SDL_Event& event) {
        while (!Http::IsQuiet()) {
            if (SDL_WaitEventTimeout(&event, 10)) return true;
            MainThread::RunActions();
        }
        return SDL_WaitEvent(&event);
    }

    static bool SwitchesFullScreen(const SDL_KeyboardEvent& key) {
        return key.keysym.sym == SDLK_F11 || (key.keysym.sym == SDLK_RETURN && (key.keysym.mod & KMOD_ALT));
    }

    void TakeWindowEvent(int event, RawInput& input) {
        switch (event) {
            case SDL_WINDOWEVENT_MOVED: _window.NotePlace(); break;
            case SDL_WINDOWEVENT_SIZE_CHANGED:
            case SDL_WINDOWEVENT_EXPOSED: FitWindow(); break;  // both paint all of it
            case SDL_WINDOWEVENT_MINIMIZED: SetPaused(true); break;
            case SDL_WINDOWEVENT_RESTORED: SetPaused(false); break;
            case SDL_WINDOWEVENT_FOCUS_GAINED: SetFocused(true); break;
            case SDL_WINDOWEVENT_FOCUS_LOST:
                _input.FinishComposing(input);
                SetFocused(false);
                break;
            default: break;
        }
    }

    // A phone may stop the process right after this call, before the next look at the event queue.
    static int WhenBackgrounded(void* loop, SDL_Event* event) {
        if (event->type == SDL_APP_WILLENTERBACKGROUND && MainThread::IsCurrent())
            static_cast<Loop*>(loop)->SetPaused(true);
        return 0;
    }

    void SetPaused(bool paused) {
        if (paused == _isPaused) return;
        _isPaused = paused;
        _lostTouches |= paused;
        Guarded("pausing or resuming", [&] { _device.Paused(paused); });
    }
    void SetFocused(bool focused) {
        if (focused == _isFocused) return;
        _isFocused = focused;
        _lostTouches |= !focused;
        _device.KeepAwake(focused);
        Guarded("changing the focus", [&] { _device.Focused(focused); });
    }

    void FitWindow() {
        _window.NotePlace();
        Vec2 pixels = _window.Pixels();
        _input.SetWindow(pixels, _window.Points());
        Renderer::SetWindowSize(static_cast<int>(pixels.X), static_cast<int>(pixels.Y));
        Guarded("changing the screen's size", [&] { _device.SetScreenSize(pixels); });
    }

    void SavePictures(int frame, bool isLast) {
        for (const auto& picture : _options.Pictures) {
            if (picture.Frame != frame && !(isLast && picture.Frame == 0)) continue;
            std::ofstream file(picture.File, std::ios::binary);
            file << Renderer::ReadWindow().EncodePng();
            file.close();
            if (!file) throw std::runtime_error("The picture " + picture.File + " can't be written");
        }
    }

    // The display sets the pace, but only for what it is shown, and not with every driver. Its own number is a rounded
    // one: a picture more each second doesn't hold up those that wait for it.
    void Pace(Time::time_point frameStart, bool wasShown) const {
        if (_options.Headless) return;
        const int rate = _device.FrameRate() > 0 ? _device.FrameRate() : wasShown ? _window.RefreshRate() + 1 : 60;
        std::this_thread::sleep_until(frameStart + std::chrono::microseconds(1000000 / rate));
    }

    static double CpuSeconds(clockid_t whose) {
        timespec time{};
        clock_gettime(whose, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
    }

    // Of the second half, when everything was loaded. Others may use the computer too: the time of its processor says
    // more than the clock on the wall.
    void Report() const {
        rusage usage{};
        getrusage(RUSAGE_SELF, &usage);
        const std::span late(_frames.begin() + static_cast<std::ptrdiff_t>(_frames.size() / 2), _frames.end());
        double passed = 0, painted = 0;
        for (const FrameCost& frame : late) {
            passed += frame.Seconds;
            painted += frame.Painted;
        }
        const auto count = static_cast<double>(late.size());
        const auto each = [&](double FrameCost::* time) {
            return (late.back().*time - late.front().*time) * 1000 / std::max(count - 1, 1.0);
        };
        std::printf(
            "First frame after %.0f ms; %zu frames, the later ones of %.2f ms each; of the processor, %.2f ms in the "
            "main "
            "thread and %.2f ms altogether; %.0f %% of the picture painted; at most %ld MB of memory\n",
            _firstFrame * 1000, _frames.size(), passed * 1000 / count, each(&FrameCost::MainThread),
            each(&FrameCost::AllThreads), painted * 100 / count, usage.ru_maxrss / 1024);
    }

    const StartOptions& _options;
    Sdl _sdl;
    SdlDevice _device;
    SdlWindow _window;
    SdlInput _input;
    bool _isPaused = false, _isFocused = true, _lostTouches = false;
    double _firstFrame = 0;
    struct FrameCost {
        double Seconds;
        double MainThread, AllThreads;  // on the processor, since the start
        float Painted;
    };
    std::vector<FrameCost> _frames;
};

// Pictures come and go in large blocks. The system gets those back at once; by itself the C library would learn to keep
// them.
void ReturnLargeBlocks() {
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 512 * 1024);
#endif
}

}  // namespace

int RunApplication(const ApplicationFacts& facts, int argc, char** argv,
                   const std::function<void(const StartOptions&)>& start) {
    ReturnLargeBlocks();
    const std::vector<std::string> arguments(argv + 1, argv + argc);
    try {
        const StartOptions options = StartOptions::Parse(arguments);
        if (options.Seed) Random::MakeRepeatable(*options.Seed);
        Loop loop(facts, options);
        start(options);
        loop.Run();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s: %s\n", facts.ProductName.c_str(), error.what());
        // Whoever starts the program from a menu doesn't see what it prints.
        const bool isWatched = isatty(STDIN_FILENO) || isatty(STDERR_FILENO) ||
                               std::ranges::find(arguments, "--headless") != arguments.end();
        if (!isWatched)
            SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, facts.ProductName.c_str(), error.what(), nullptr);
        return 1;
    }
}

}  // namespace Engine
