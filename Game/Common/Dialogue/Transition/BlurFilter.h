// Makes what a texture shows softer, in place.
#pragma once

#include <memory>

#include "Engine/Graphics/DrawList.h"
#include "Game/Engine.h"

namespace Game {

class BlurFilter {
public:
    // Throws std::out_of_range for fewer than one iteration. Downsampled, it works on a copy of a quarter of the size.
    BlurFilter(int iterations, bool downsample);
    void BlurTexture(Texture& texture, float intensity);

private:
    std::shared_ptr<Texture> GetTemporaryTexture(const Texture& source) const;
    int _iterations;
    bool _downsample;
    std::shared_ptr<Texture> _first, _second;  // kept while textures of the same size are blurred
    Material _passes[3];
};

}  // namespace Game
