// The groups of content that the foundation itself asks for. HotUpdaterConfigHelper has the others.
#pragma once

namespace Game::AssetLabels {

inline constexpr const char* Necessary = "Local";  // nobody can play without it
inline constexpr const char* Extend = "Label_Extend";

}  // namespace Game::AssetLabels
