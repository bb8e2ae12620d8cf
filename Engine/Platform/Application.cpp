#include "Engine/Platform/Application.h"

#include <SDL.h>
#ifdef __GLIBC__
#include <malloc.h>
#endif
#include <sys/resource.h>

#include <chrono>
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
#include "Engine/Core/Random.h"
#include "Engine/Graphics/DrawList.h"
#include "Engine/Platform/SdlDevice.h"
#include "Engine/Platform/SdlInput.h"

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

[[noreturn]] void FailSdl(const std::string& what) {
    throw std::runtime_error(what + ": " + SDL_GetError());
}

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
        if (SDL_Init(SDL_INIT_VIDEO) != 0) FailSdl("There is no display; --headless needs none");
        SDL_StopTextInput();
    }
    ~Sdl() { SDL_Quit(); }
    Sdl(const Sdl&) = delete;
    Sdl& operator=(const Sdl&) = delete;
};

class Window {
public:
    Window(const ApplicationFacts& facts, const StartOptions& options) {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        // Everything is drawn into the copy that is kept of the window. Without a display nobody looks at the window itself.
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 0);
        Vec2 size = SizeFor(facts.DesignSize, options);
        if (options.Headless) {
            _unseenSize = size;
            size = {16, 16};
        }
        _window = SDL_CreateWindow(facts.ProductName.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                   static_cast<int>(size.X), static_cast<int>(size.Y),
                                   SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        if (!_window) FailSdl("The window can't be opened");
        _context = SDL_GL_CreateContext(_window);
        if (!_context) {
            SDL_DestroyWindow(_window);
            FailSdl("The graphics driver has no OpenGL ES 3");
        }
        SDL_GL_SetSwapInterval(options.Headless ? 0 : 1);
    }
    ~Window() {
        Renderer::LoseDevice();
        SDL_GL_DeleteContext(_context);
        SDL_DestroyWindow(_window);
    }
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    SDL_Window* Get() const { return _window; }
    Vec2 Pixels() const { return Measure(SDL_GL_GetDrawableSize); }
    Vec2 Points() const { return Measure(SDL_GetWindowSize); }
    void Show() { SDL_GL_SwapWindow(_window); }

private:
    // As large as the desktop allows, in the design's proportions. Drawing without a graphics chip is slow, so half
    // the design's size has to do there.
    static Vec2 SizeFor(Vec2 design, const StartOptions& options) {
        if (options.Width > 0) return {static_cast<float>(options.Width), static_cast<float>(options.Height)};
        if (options.Headless) return design / 2;
        SDL_Rect desktop;
        if (SDL_GetDisplayUsableBounds(0, &desktop) != 0) return design / 2;
        float scale = std::min(
            {0.95f * static_cast<float>(desktop.w) / design.X, 0.9f * static_cast<float>(desktop.h) / design.Y, 1.0f});
        return design * scale;
    }
    Vec2 Measure(void (*measure)(SDL_Window*, int*, int*)) const {
        if (_unseenSize.X > 0) return _unseenSize;
        int width = 0, height = 0;
        measure(_window, &width, &height);
        return {static_cast<float>(std::max(width, 1)), static_cast<float>(std::max(height, 1))};
    }

    SDL_Window* _window = nullptr;
    SDL_GLContext _context = nullptr;
    Vec2 _unseenSize;
};

class Loop {
public:
    Loop(const ApplicationFacts& facts, const StartOptions& options)
        : _options(options), _sdl(options.Headless), _device(facts, options.Headless), _window(facts, options) {
        _device.SetWindow(_window.Get());
        _device.SetUnsafeEdges(options.UnsafeEdges);
        FitWindow();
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
        Guarded("quitting", [this] { _device.Quitting(); });
        if (_options.Headless) Report();
    }

private:
    void TakeEvents(double time, RawInput& input) {
        SDL_Event event;
        while (SDL_PollEvent(&event) || (_isPaused && !_device.WantsToQuit() && SDL_WaitEvent(&event))) {
            switch (event.type) {
                case SDL_QUIT:
                case SDL_APP_TERMINATING: _device.Quit(); break;
                case SDL_APP_DIDENTERFOREGROUND: SetPaused(false); break;
                case SDL_WINDOWEVENT: TakeWindowEvent(event.window.event); break;
                default: _input.Take(event, time, input);
            }
            if (_lostTouches) _input.CancelTouches(time, input);
            _lostTouches = false;
        }
    }

    void TakeWindowEvent(int event) {
        switch (event) {
            case SDL_WINDOWEVENT_SIZE_CHANGED:
            case SDL_WINDOWEVENT_EXPOSED: FitWindow(); break;  // both paint all of it
            case SDL_WINDOWEVENT_MINIMIZED: SetPaused(true); break;
            case SDL_WINDOWEVENT_RESTORED: SetPaused(false); break;
            case SDL_WINDOWEVENT_FOCUS_GAINED: SetFocused(true); break;
            case SDL_WINDOWEVENT_FOCUS_LOST: SetFocused(false); break;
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
        Guarded("changing the focus", [&] { _device.Focused(focused); });
    }

    void FitWindow() {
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

    // The display sets the pace, but only for what it is shown.
    void Pace(Time::time_point frameStart, bool wasShown) const {
        const int rate = _device.FrameRate() > 0 ? _device.FrameRate() : wasShown ? 0 : 60;
        if (rate > 0 && !_options.Headless)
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
    Window _window;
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
    try {
        const std::vector<std::string> arguments(argv + 1, argv + argc);
        const StartOptions options = StartOptions::Parse(arguments);
        if (options.Seed) Random::MakeRepeatable(*options.Seed);
        Loop loop(facts, options);
        start(options);
        loop.Run();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s: %s\n", facts.ProductName.c_str(), error.what());
        return 1;
    }
}

}  // namespace Engine
