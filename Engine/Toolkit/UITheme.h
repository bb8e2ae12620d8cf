// The common look of the game: a package of ready parts (panels, buttons, bars, tabs, rows) and text styles that every
// layout may use without naming it. All of it is described in UIThemeLayout.inc; the pictures are painted at the start.
#pragma once

#include <string_view>

#include "Engine/Core/Handle.h"

namespace Engine {

class UIPackage;

namespace UITheme {
inline constexpr std::string_view PackageName = "Theme";
std::string_view Layout();        // its source
Handle<UIPackage> MakePackage();  // UIPackage calls this when the theme is first asked for
}  // namespace UITheme

}  // namespace Engine
