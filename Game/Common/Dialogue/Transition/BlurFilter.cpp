/*
 * Softens a texture in place: BlurTexture copies it into a work texture, sends it to and fro
 * between that and a second one, and writes the result back.
 */
#include "Game/Common/Dialogue/Transition/BlurFilter.h"

#include <stdexcept>

namespace Game {

BlurFilter::BlurFilter(int iterations, bool downsample) : _iterations(iterations), _downsample(downsample) {
    if (iterations < 1) throw std::out_of_range("A blur needs at least one iteration");
    for (int pass = 0; pass < 3; ++pass) {
        _passes[pass].Shader = "Blur";
        _passes[pass].Pass = pass;
    }
}

std::shared_ptr<Texture> BlurFilter::GetTemporaryTexture(const Texture& source) const {
    // Downsampled, a source of 1024 by 512 is worked on at 256 by 128.
    const int part = _downsample ? 4 : 1;
    return Texture::Target(source.Width() / part, source.Height() / part);
}

void BlurFilter::BlurTexture(Texture& texture, float intensity) {
    for (Material& pass : _passes) pass.Values["Intensity"] = {intensity};
    auto fitting = GetTemporaryTexture(texture);
    if (!_first || _first->Size() != fitting->Size()) {
        _first = fitting;
        _second = GetTemporaryTexture(texture);
    }
    Renderer::Blit(texture, *_first, _downsample ? &_passes[0] : nullptr);
    // Each round ends in _first, which is therefore what the last copy must read.
    for (int i = 0; i < _iterations; ++i) {
        Renderer::Blit(*_first, *_second, &_passes[1]);
        Renderer::Blit(*_second, *_first, &_passes[2]);
    }
    Renderer::Blit(*_first, texture);
}

}  // namespace Game
