// The game's window. On a desktop it opens where the player left it, as large as it was; without a display nobody looks
// at it, and it has just the size.
#pragma once

#include <SDL.h>

#include <optional>
#include <string>

#include "Engine/Platform/Application.h"

namespace Engine {

class SdlWindow {
public:
    // What it remembers lies in the folder.
    SdlWindow(const ApplicationFacts& facts, const StartOptions& options, const std::string& folder);
    ~SdlWindow();
    SdlWindow(const SdlWindow&) = delete;
    SdlWindow& operator=(const SdlWindow&) = delete;

    SDL_Window* Get() const { return _window; }
    Vec2 Pixels() const { return Measure(SDL_GL_GetDrawableSize); }
    Vec2 Points() const { return Measure(SDL_GetWindowSize); }
    int RefreshRate() const;  // of the display on which it stands, pictures a second
    void Hide();              // for good
    void Show() { SDL_GL_SwapWindow(_window); }

    void SwitchFullScreen();
    void NotePlace();  // after it was moved or changed its size

private:
    void SetIcon() const;
    std::optional<SDL_Rect> Recall();
    void Remember() const;
    Vec2 Measure(void (*measure)(SDL_Window*, int*, int*)) const;

    SDL_Window* _window = nullptr;
    SDL_GLContext _context = nullptr;
    Vec2 _unseenSize;
    std::string _memory;  // a file; empty: nothing is remembered
    Uint32 _state = 0;    // in which it opens: free, maximized or full
    SDL_Rect _place{};    // while it doesn't fill the screen
};

}  // namespace Engine
