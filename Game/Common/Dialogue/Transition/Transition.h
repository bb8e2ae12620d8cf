// The ways in which one picture can turn into another, by name; how each looks stands with the shader "Transition". An
// unknown one is a crossfade.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Graphics/Texture.h"
#include "Game/Engine.h"

namespace Game {

struct Transition {
    std::string Name;
    std::optional<Vec4> ExplicitParameters;
    std::shared_ptr<Texture> DissolveTexture;
    Vec4 Parameters() const;  // the usual ones of its name unless said otherwise

    bool operator==(const Transition&) const = default;
};

namespace TransitionUtils {

inline constexpr std::string_view DefaultTransition = "Crossfade";
Vec4 GetDefaultParams(std::string_view transitionName);
std::string ToShaderKeyword(std::string_view transitionName);
void EnableKeyword(std::vector<std::string>& keywords, std::string_view transitionName);  // instead of any other

}  // namespace TransitionUtils
}  // namespace Game
