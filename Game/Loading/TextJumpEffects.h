// Gives a text its words in the player's language and lets its letters jump, one after the other, for ever.
#pragma once

#include <string>

#include "Engine/Canvas/CanvasText.h"
#include "Game/Engine.h"

namespace Game {

class TextJumpEffects : public CanvasTextEffect {
public:
    std::string LanguageKey = "LOADING";
    float EachCharTime = 0.5f;
    float JumpHeight = 50;  // in units of the text
    float FixPosX = 0;      // moves the letter that jumps aside

    void Change(std::span<Vertex> corners, size_t glyph) override;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    float Height() const;

    size_t _curJumpCharIndex = 0;
    size_t _charCount = 1;
    float _curTime = 0;  // seconds into the jump

    CLASS(TextJumpEffects, CanvasTextEffect, LanguageKey, EachCharTime, JumpHeight, FixPosX)
};

}  // namespace Game
