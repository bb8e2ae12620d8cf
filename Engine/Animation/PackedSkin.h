// A skin whose pictures were gathered on one texture, so that a character dressed in many pieces is drawn in one go.
// The old skin, its pictures and whoever still wears them are left alone; let go of them only after this one is worn.
#pragma once

#include <memory>
#include <string>

#include "Engine/Animation/SkeletonData.h"

namespace Engine {

struct PackedSkin {
    std::shared_ptr<Engine::Skin> Skin;
    std::shared_ptr<Engine::Material> Material;
    std::shared_ptr<Engine::Texture> Texture;  // further pictures are on further ones when they don't fit

    // What is never drawn, or drawn without a picture, stays as it is. No skin when a picture can't be read just now.
    static PackedSkin Of(const Engine::Skin& skin, std::string name, int largestSide = 2048);
};

}  // namespace Engine
