// Turns SDL's events into the raw input of the frame.
#pragma once

#include <SDL.h>

#include <string>
#include <vector>

#include "Engine/Platform/Input.h"

namespace Engine {

class SdlInput {
public:
    // `pixels` is the window's size on the screen, `points` the one in which SDL counts the mouse.
    void SetWindow(Vec2 pixels, Vec2 points) {
        _pixels = pixels;
        _points = points;
    }
    void Take(const SDL_Event& event, double time, RawInput& input);
    // A finger or another window comes between: what an input method has composed so far is typed as it stands.
    void FinishComposing(RawInput& input);
    // The system takes the screen away: nobody will hear of these fingers again.
    void CancelTouches(double time, RawInput& input);

private:
    struct Finger {
        bool Down = false;
        SDL_TouchID Device = 0;
        SDL_FingerID Id = 0;
        Vec2 Position;
    };
    void Change(SDL_TouchID device, SDL_FingerID id, TouchPhase phase, Vec2 position, double time, RawInput& input);

    Vec2 InPixels(int x, int y) const {
        return {static_cast<float>(x) * _pixels.X / _points.X, static_cast<float>(y) * _pixels.Y / _points.Y};
    }
    void Compose(std::string text, RawInput& input);

    std::string _composed, _finished;
    std::vector<Finger> _fingers;  // the index is the touch's id
    Vec2 _pixels{1, 1}, _points{1, 1};
};

}  // namespace Engine
