#include "Engine/Platform/SdlWindow.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <stdexcept>

#include "Engine/Graphics/DrawList.h"

namespace Engine {
namespace {

constexpr int LeastWidth = 640, LeastHeight = 360;  // smaller, no finger and no mouse finds a button

[[noreturn]] void Fail(const std::string& what) {
    throw std::runtime_error(what + ": " + SDL_GetError());
}

// As large as the desktop allows, in the design's proportions. Drawing without a graphics chip is slow, so half the
// design's size has to do there.
Vec2 SizeFor(Vec2 design, const StartOptions& options) {
    if (options.Width > 0) return {static_cast<float>(options.Width), static_cast<float>(options.Height)};
    if (options.Headless) return design / 2;
    SDL_Rect desktop;
    if (SDL_GetDisplayUsableBounds(0, &desktop) != 0) return design / 2;
    float scale = std::min(
        {0.95f * static_cast<float>(desktop.w) / design.X, 0.9f * static_cast<float>(desktop.h) / design.Y, 1.0f});
    return design * scale;
}

// A display may be gone, or smaller than it was.
bool IsOnADisplay(const SDL_Rect& place) {
    const SDL_Point middle{place.x + place.w / 2, place.y + place.h / 2};
    for (int i = 0; i < SDL_GetNumVideoDisplays(); ++i) {
        SDL_Rect desktop;
        if (SDL_GetDisplayUsableBounds(i, &desktop) == 0 && SDL_PointInRect(&middle, &desktop) &&
            place.y >= desktop.y && place.w <= desktop.w && place.h <= desktop.h)
            return true;
    }
    return false;
}

}  // namespace

SdlWindow::SdlWindow(const ApplicationFacts& facts, const StartOptions& options, const std::string& folder) {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    // Everything is drawn into the copy that is kept of the window. Without a display nobody looks at the window
    // itself.
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 0);
    Vec2 size = SizeFor(facts.DesignSize, options);
    if (options.Headless) {
        _unseenSize = size;
        size = {16, 16};
    } else if (options.Width == 0) {
        _memory = folder + "/window";
    }
    constexpr int Middle = SDL_WINDOWPOS_CENTERED;
    const SDL_Rect place =
        Recall().value_or(SDL_Rect{Middle, Middle, static_cast<int>(size.X), static_cast<int>(size.Y)});
    _window = SDL_CreateWindow(facts.ProductName.c_str(), place.x, place.y, place.w, place.h,
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | _state);
    if (!_window) Fail("The window can't be opened");
    _context = SDL_GL_CreateContext(_window);
    if (!_context) {
        SDL_DestroyWindow(_window);
        Fail("The graphics driver has no OpenGL ES 3");
    }
    SDL_GL_SetSwapInterval(options.Headless ? 0 : 1);
    if (options.Headless) return;
    SetIcon();
    if (_memory.empty()) return;
    SDL_SetWindowMinimumSize(_window, LeastWidth, LeastHeight);
    _place = place;
}

SdlWindow::~SdlWindow() {
    Remember();
    Renderer::LoseDevice();
    SDL_GL_DeleteContext(_context);
    SDL_DestroyWindow(_window);
}

void SdlWindow::Hide() {
    Remember();
    _memory.clear();  // a hidden one fills no screen
    SDL_HideWindow(_window);
}

Vec2 SdlWindow::Measure(void (*measure)(SDL_Window*, int*, int*)) const {
    if (_unseenSize.X > 0) return _unseenSize;
    int width = 0, height = 0;
    measure(_window, &width, &height);
    return {static_cast<float>(std::max(width, 1)), static_cast<float>(std::max(height, 1))};
}

int SdlWindow::RefreshRate() const {
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(std::max(SDL_GetWindowDisplayIndex(_window), 0), &mode);
    return mode.refresh_rate > 0 ? mode.refresh_rate : 60;
}

// The content's builder lays it beside the program.
void SdlWindow::SetIcon() const {
    char* folder = SDL_GetBasePath();
    std::ifstream file(std::string(folder ? folder : "") + "AppIcon.png", std::ios::binary);
    SDL_free(folder);
    Image picture = Image::Decode(std::string(std::istreambuf_iterator<char>(file), {}));
    if (picture.IsEmpty()) return;
    SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(picture.Pixels.data(), picture.Width, picture.Height, 32,
                                                           picture.Width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(_window, icon);
    SDL_FreeSurface(icon);
}

void SdlWindow::SwitchFullScreen() {
    const bool isFull = SDL_GetWindowFlags(_window) & SDL_WINDOW_FULLSCREEN;
    SDL_SetWindowFullscreen(_window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void SdlWindow::NotePlace() {
    if (SDL_GetWindowFlags(_window) & (SDL_WINDOW_FULLSCREEN | SDL_WINDOW_MAXIMIZED | SDL_WINDOW_MINIMIZED)) return;
    // A window is put where its frame begins, but asked where its content does.
    int left = 0, top = 0;
    SDL_GetWindowBordersSize(_window, &top, &left, nullptr, nullptr);
    SDL_GetWindowPosition(_window, &_place.x, &_place.y);
    _place.x -= left;
    _place.y -= top;
    SDL_GetWindowSize(_window, &_place.w, &_place.h);
}

std::optional<SDL_Rect> SdlWindow::Recall() {
    std::ifstream file(_memory);
    SDL_Rect place{};
    std::string state;
    if (!(file >> place.x >> place.y >> place.w >> place.h >> state)) return std::nullopt;
    if (place.w < LeastWidth || place.h < LeastHeight || !IsOnADisplay(place)) return std::nullopt;
    _state = state == "full" ? SDL_WINDOW_FULLSCREEN_DESKTOP : state == "maximized" ? SDL_WINDOW_MAXIMIZED : 0;
    return place;
}

void SdlWindow::Remember() const {
    if (_memory.empty()) return;
    const Uint32 flags = SDL_GetWindowFlags(_window);
    std::ofstream(_memory) << _place.x << ' ' << _place.y << ' ' << _place.w << ' ' << _place.h << ' '
                           << (flags & SDL_WINDOW_FULLSCREEN  ? "full"
                               : flags & SDL_WINDOW_MAXIMIZED ? "maximized"
                                                              : "free")
                           << '\n';
}

}  // namespace Engine
