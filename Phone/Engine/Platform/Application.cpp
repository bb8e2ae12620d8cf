// The page calls once to start and then for each frame; between two calls the browser shows the picture.
#include "Engine/Platform/Application.h"

#include <chrono>
#include <cstdio>
#include <memory>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Random.h"
#include "Engine/Graphics/DrawList.h"
#include "Phone/Engine/Platform/Page.h"
#include "Phone/Engine/Platform/PageDevice.h"

FROM_PAGE(quit) void PageQuit();
FROM_PAGE(fail) void PageFail(const char* text, size_t size);

// Clang's name for a main with arguments on WebAssembly; StartGame calls it directly.
extern "C" int __main_argc_argv(int count, char** arguments);

namespace Engine {
namespace {

// Leaves main at the point where the computer's loop would run, so that what main does at the end isn't done yet.
struct PageGoesOn {};

// Keeps what must last from one call of the page to the next: the device, the input since the last
// frame and the time of that frame.
class Loop {
public:
    Loop(const ApplicationFacts& facts, StartOptions options) : _options(std::move(options)), _device(facts) {
        // The device is a part of this object, so the object must stay where it is for as long as
        // the device is in use.
        Device::Use(&_device);
    }

    void SetScreen(Vec2 pixels, const Rect& safeArea) {
        Renderer::SetWindowSize(static_cast<int>(pixels.X), static_cast<int>(pixels.Y));
        Guarded("changing the screen's size", [&] { _device.SetScreen(pixels, safeArea); });
    }

    void DrawFrame(double now) {
        // A fixed step from the options wins over real time. Without one the first frame lasts 0
        // seconds, as there is nothing to measure from.
        const double seconds = _options.Step > 0 ? _options.Step : _last > 0 ? now - _last : 0;
        // A screen refreshes at its own pace; a frame that comes a little early is no frame too many.
        if (_device.FrameRate() > 0 && _last > 0 && now - _last < 0.9 / _device.FrameRate()) return;
        // Only a drawn frame moves this on. At 30 frames a second the least gap is 0.03: after a
        // frame at 10.000 a call at 10.017 is skipped, and the one at 10.033 counts the full 0.033
        // seconds.
        _last = now;
        ++_frame;

        RawInput& input = RawInput::OfFrame();
        // Takes the gathered input and leaves an empty one to fill. A skipped frame returns before
        // this, so its touches wait for the next drawn one.
        input = std::exchange(_coming, {});
        // Touches arrive with a time of 0 and get the time this frame will have.
        const double time = Clock::UnscaledTime() + seconds;
        for (Touch& touch : input.Touches) touch.Time = time;
        _options.AddInput(_frame, time, input);

        Renderer::BeginFrame();
        Renderer::PaintOnlyChanges(false);
        Renderer::Clear(Black);
        Frame::Step(seconds);
        // Asked after the step, so a wish to quit from this very frame counts. The game hears of
        // it before the page does.
        if (!_device.WantsToQuit()) return;
        Guarded("quitting", [this] { _device.Quitting(); });
        PageQuit();
    }

    void SetPaused(bool paused) {
        // PageDevice::SetScreen does nothing for an unchanged size, but the Renderer is told its
        // size again.
        if (!paused) SetScreen(_device.ScreenSize, _device.SafeArea);  // the browser may have dropped the picture
        Guarded("pausing or resuming", [&] { _device.Paused(paused); });
    }
    void SetFocused(bool focused) {
        Guarded("changing the focus", [&] { _device.Focused(focused); });
    }

    RawInput& Coming() { return _coming; }

private:
    const StartOptions _options;
    PageDevice _device;
    RawInput _coming;  // since the last frame
    // 0 stands for no frame yet.
    double _last = 0;
    int _frame = 0;
};

// Empty until RunApplication. As it is global, it survives the exception that leaves main.
std::unique_ptr<Loop> g_loop;
Vec2 g_screen{1, 1};
Rect g_safeArea{0, 0, 1, 1};

}  // namespace

int RunApplication(const ApplicationFacts& facts, int argc, char** argv,
                   const std::function<void(const StartOptions&)>& start) {
    const std::vector<std::string> arguments(argv + 1, argv + argc);
    const StartOptions options = StartOptions::Parse(arguments);
    if (options.Seed) Random::MakeRepeatable(*options.Seed);
    // The seed is set before this and before start, so that whatever they draw at random repeats.
    g_loop = std::make_unique<Loop>(facts, options);
    g_loop->SetScreen(g_screen, g_safeArea);
    start(options);
    throw PageGoesOn();
}

}  // namespace Engine

using namespace Engine;

// One byte more than asked for leaves space for an end mark. It comes from malloc because FromPage
// gives it back with free.
FOR_PAGE(room) char* Room(size_t size) {
    return static_cast<char*>(std::malloc(size + 1));
}

// The arguments stand one after another, each with its own end.
FOR_PAGE(start) void StartGame(char* bytes, int size) {
    const FromPage given(bytes, size);
    static std::string text;
    // Static, as the words point into this text and must stay valid after this function has
    // returned.
    text = given.Text();
    static std::vector<char*> words;
    // "a", end, "bc", end is 5 bytes long: words start at 0 and 2, and the search stops at 5.
    for (size_t at = 0; at < text.size(); at = text.find('\0', at) + 1) words.push_back(text.data() + at);
    words.push_back(nullptr);
    std::string error;
    try {
        // The closing null pointer isn't counted, as is usual for main.
        __main_argc_argv(static_cast<int>(words.size()) - 1, words.data());
    } catch (const PageGoesOn&) {
        return;
    } catch (const std::exception& failure) {
        error = failure.what();
    }
    // A main that returns by itself gets here too, with an empty text.
    PageFail(error.data(), error.size());
}

FOR_PAGE(screen)
void ScreenChanged(float width, float height, float left, float top, float right, float bottom) {
    g_screen = {width, height};
    // The page gives the margins, the game wants a rectangle: 400 wide with 20 on both sides
    // leaves 360. It never gets smaller than 1.
    g_safeArea = {left, top, std::max(width - left - right, 1.0f), std::max(height - top - bottom, 1.0f)};
    // The page may tell the size before the game has started; RunApplication then picks up the
    // kept values.
    if (g_loop) g_loop->SetScreen(g_screen, g_safeArea);
}
FOR_PAGE(picturesLost) void PicturesLost() {
    Renderer::LoseDevice();
    Renderer::SetWindowSize(static_cast<int>(g_screen.X), static_cast<int>(g_screen.Y));
}
// Needs a started game, like the calls for touches, keys, pause and focus below.
FOR_PAGE(frame) void DrawFrame(double now) {
    g_loop->DrawFrame(now);
}
FOR_PAGE(touch) void FingerChanged(int id, int phase, float x, float y) {
    g_loop->Coming().Touches.push_back({id, static_cast<TouchPhase>(phase), {x, y}, 0});
}
FOR_PAGE(key) void KeyPressed(int key, char* bytes, int size) {
    g_loop->Coming().Keys.push_back({static_cast<Key>(key), FromPage(bytes, size).Text()});
}
FOR_PAGE(paused) void PauseChanged(bool paused) {
    g_loop->SetPaused(paused);
}
FOR_PAGE(focused) void FocusChanged(bool focused) {
    g_loop->SetFocused(focused);
}
