#include "Benchmarks/Measure.h"
#include "Engine/Core/Frame.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Stage/SpriteRenderer.h"

namespace {

using namespace Engine;

class Drifting : public Component {
public:
    float Phase = 0;
    void OnStart() override { _renderer = GetObject().Get<SpriteRenderer>(); }
    void OnUpdate() override {
        float turn = static_cast<float>(Clock::Time()) + Phase;
        GetObject().SetLocalPosition({std::sin(turn) * 5, std::cos(turn) * 3});
        _renderer->Tint = Color{1, 0.5f + 0.5f * std::sin(turn), 1, 1};
    }

private:
    Handle<SpriteRenderer> _renderer;
    CLASS(Drifting, Component, Phase)
};

// One atlas, so they must end up in one draw call.
void TenThousandMovingTintedSprites(benchmark::State& state) {
    Renderer::SetWindowSize(1663, 768);
    Scene::SetActive(*Scene::Create("Benchmark"));
    SceneObject::Create("Camera")->Add<Camera>();
    auto texture = Texture::Solid();
    std::vector<std::shared_ptr<Sprite>> sprites(16);
    for (auto& sprite : sprites) sprite = Sprite::Whole(texture, 1);
    for (int i = 0; i < 10000; ++i) {
        auto object = SceneObject::Create("Sprite");
        object->Add<SpriteRenderer>()->Sprite = sprites[static_cast<size_t>(i) % sprites.size()];
        object->Add<Drifting>()->Phase = static_cast<float>(i) * 0.01f;
    }
    Measure::Frames(state, 1);
    Scene::Unload("Benchmark");
}
BENCHMARK(TenThousandMovingTintedSprites)->Unit(benchmark::kMillisecond);

}  // namespace
