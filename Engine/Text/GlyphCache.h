// Pictures of letters on shared pages. A letter is kept as distances from its edge, which stay crisp at every size and
// give outlines and shadows without further pictures; colour pictures are kept as they are.
#pragma once

#include <cstdint>
#include <memory>

#include "Engine/Text/FontFace.h"

namespace Engine::GlyphCache {

// Letters of large texts are drawn at twice the size.
inline constexpr float LargeFrom = 100;
// How far around a letter the distances reach, as a share of its size; outlines can't be wider.
inline constexpr float Reach(bool isLarge) { return isLarge ? 12.0f / 128 : 12.0f / 64; }
// A letter is widened by whole steps; the vertex carries them in the whole part of Uv.X. A whole part of Uv.Y leaves
// out the letter itself.
inline constexpr int WidenSteps = 32;

struct Glyph {
    std::shared_ptr<Texture> Page;  // none for what has no picture, such as a blank
    Rect Uv;
    Rect Box;  // with the room around it, in shares of the letter size from the baseline
    bool IsPicture = false;
};
// Stays where it is until the generation changes.
const Glyph& Find(Font::Face& face, uint32_t index, bool isLarge);
// A place that is inside everywhere, for lines.
const Glyph& Solid();

// The letters of a face that has ended make room at the end of the frame.
void Forget(const Font::Face& face);

// Changes when the pages were given up, because they had grown too many or held letters of a font that is gone: what was
// found before is void.
uint32_t Generation();

}  // namespace Engine::GlyphCache
