// A flat picture that lives: it turns into another one, takes a tint, fades, blurs and looks the other way, each over
// time. It is drawn into a texture that somebody else shows, and only when something about it has changed.
//
//     auto face = object->Add<TransitionalTextureRenderer>();
//     face->RenderTexture = picture;
//     co_await face->TransitionToAsync(smile, 0.3f, EasingType::EaseInQuad);
//
// A new wish about the same thing first completes the one before it. An actor's side is where his picture looks as it
// was painted.
#pragma once

#include <memory>
#include <optional>

#include "Engine/Stage/Component.h"
#include "Game/Common/Dialogue/DialogueActorConfig.h"
#include "Game/Common/Dialogue/Transition/BlurFilter.h"
#include "Game/Common/Dialogue/Transition/Transition.h"
#include "Game/Common/Dialogue/Tween/Tweener.h"

namespace Game {

// All that tells how the picture looks now.
struct TransitionalMaterial {
    std::shared_ptr<Texture> MainTexture, TransitionTexture, DissolveTexture;  // from the first to the second
    std::string TransitionName{TransitionUtils::DefaultTransition};
    Vec4 TransitionParams;
    float TransitionProgress = 0;
    Vec2 RandomSeed;
    Color TintColor = White;  // its alpha is the picture's opacity
    bool FlipMain = false;    // the first picture alone

    void Apply(const Transition& transition);
    bool operator==(const TransitionalMaterial&) const = default;
};

class TransitionalTextureRenderer : public Component {
public:
    std::shared_ptr<Texture> RenderTexture;  // made by Texture::Target
    Rect RenderRectangle{0, 0, 1, 1};        // the part of the pictures that fills it
    TransitionalMaterial Look;
    bool FlipX = false, FlipY = false;
    float BlurIntensity = 0;
    Vec2 Pivot{0.5f, 0.5f};  // the part that stays visible where a picture is too large; 0, 0: bottom left

    Task<> TransitionToAsync(std::shared_ptr<Texture> texture, float duration, EasingType easingType = {},
                             std::optional<Transition> transition = {}, CancellationToken token = {});
    Task<> TintToAsync(Color color, float duration, EasingType easingType = {}, CancellationToken token = {});
    Task<> FadeToAsync(float opacity, float duration, EasingType easingType = {}, CancellationToken token = {});
    Task<> BlurAsync(float intensity, float duration, EasingType easingType = {}, CancellationToken token = {});

    ActorLookDirection GetLookDirection(ActorLookDirection bakedDirection) const;
    void SetLookDirection(ActorLookDirection direction, ActorLookDirection bakedDirection);
    Task<> ChangeLookDirectionAsync(ActorLookDirection direction, ActorLookDirection bakedDirection, float duration,
                                    EasingType easingType = {}, CancellationToken token = {});

    // Where a picture's texture coordinates begin and how far they reach, so that it keeps its shape.
    struct UVModifiers {
        Vec2 Offset, Scale;
    };
    UVModifiers GetUVModifiers(Vec2 renderSize, Vec2 textureSize) const;

protected:
    void OnUpdate() override;

private:
    struct Drawn {
        TransitionalMaterial Look;
        const Texture* Target = nullptr;
        Rect Part;
        bool FlipX = false, FlipY = false;
        float Blur = 0;
        Vec2 Pivot;
        bool operator==(const Drawn&) const = default;
    };
    Task<> FlipXAsync(float duration, EasingType easingType, CancellationToken token);
    void RenderToTexture();
    Tweener<FloatTween> _blurTweener, _fadeTweener, _transitionTweener;
    Tweener<ColorTween> _colorTweener;
    BlurFilter _blurFilter{2, true};
    Drawn _drawn;  // what the texture shows

    CLASS(TransitionalTextureRenderer, Component)
};

}  // namespace Game
