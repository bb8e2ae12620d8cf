// Colours as people write them: #rgb, #rrggbb, #rrggbbaa, or one of the web's names such as goldenrod.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Engine/Core/Math.h"

namespace Engine {

std::optional<Color> ReadColor(std::string_view text);
std::string ColorText(Color color);  // "#ff4d2b", with the alpha only when it is not full

}  // namespace Engine
