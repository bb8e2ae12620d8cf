// Pictures that a layout describes instead of drawing: boxes with a soft shadow and a shine, signs, letters and emoji.
// Whole tables get their icons this way. See Content/UI/README.md for the words.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Engine/Data/TextTree.h"
#include "Engine/Graphics/Texture.h"

namespace Engine {

struct UIPaintedPicture {
    Image Content;
    float NineSlice[4] = {};  // left, top, right, bottom; all 0: none
};

// `line` is "picture Name box 120x90 radius=30 …". Mistakes are reported on it.
UIPaintedPicture PaintPicture(const TextLine& line,
                              const std::function<std::optional<std::string>(const std::string& path)>& readFile);

}  // namespace Engine
