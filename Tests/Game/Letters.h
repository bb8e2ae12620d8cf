// The letters of a text as they are shown: they may have shrunk.
#pragma once

#include "Engine/Toolkit/UIText.h"

namespace Game {

struct Letters : Engine::UIText {
    static const std::vector<Engine::TextLayout::Glyph>& Of(const Engine::UIText& text) {
        return (text.*&Letters::Layout)().Glyphs();
    }
    static Engine::Rect Box(const Engine::UIText& text) {  // in the text's own units
        Engine::Rect box;
        for (const Engine::TextLayout::Glyph& glyph : Of(text))
            if (glyph.Letter != ' ') box = box.Union(glyph.Box);
        return box;
    }
};

}  // namespace Game
