// What the command line asks for. Frames count from 1; positions are pixels from the window's top left.
//
//     --headless                 without a display, at a fixed time step
//     --frames N                 ends after so many frames (headless: 60, or as many as the rest needs)
//     --size WxH                 of the window
//     --step SECONDS             every frame lasts exactly this long
//     --png FILE                 saves the last frame
//     --png-at FRAME:FILE        saves that frame; may be repeated, like all that follow
//     --tap FRAME,X,Y
//     --drag FRAME,X1,Y1,X2,Y2,FRAMES
//     --back FRAME               presses the back key
//     --type FRAME,TEXT
//     --scene NAME               starts there instead of at the beginning
//     --seed N                   makes chance the same in every run; with a fixed step, the same taps give the same play
//     --safe-area L,T,R,B        tries the round corners and the notch of a phone, in pixels from the edges
//     --setting KEY=VALUE
#pragma once

#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "Engine/Core/Math.h"
#include "Engine/Platform/Input.h"

namespace Engine {

struct StartOptions {
    struct Picture {
        int Frame = 0;  // 0: the last one
        std::string File;
    };
    struct Gesture {
        int Frame = 0;
        Vec2 From, To;
        int Frames = 1;  // from Down to Up
        int Finger = 0;  // what doesn't overlap is done by the same one, so two taps can be a double tap
    };
    struct Press {
        int Frame = 0;
        KeyPress Key;
    };

    bool Headless = false;
    int Frames = 0;  // 0: until the player leaves
    int Width = 0, Height = 0;
    double Step = 0;  // 0: real time
    std::vector<Picture> Pictures;
    std::vector<Gesture> Gestures;
    std::vector<Press> Presses;
    std::string Scene;
    std::optional<uint64_t> Seed;
    Vec4 UnsafeEdges;  // left, top, right, bottom
    std::map<std::string, std::string> Settings;

    // Throws std::invalid_argument with a sentence for the person at the keyboard.
    static StartOptions Parse(std::span<const std::string> arguments);

    // What the scripted fingers and keys do in this frame, added to what the device reported.
    void AddInput(int frame, double time, RawInput& input) const;
};

}  // namespace Engine
