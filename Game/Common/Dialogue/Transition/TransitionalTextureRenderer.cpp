/*
 * Changes a picture's look over time and draws it into RenderTexture. The async methods don't
 * draw: they change Look, FlipX and BlurIntensity, mostly through tweeners, and OnUpdate calls
 * RenderToTexture once these differ from what was last drawn. Tint, fade and blur share Move; a
 * change of picture goes its own way, because at its end the new picture must become the main one.
 * Turning sets FlipX at once and then uses such a change to show it.
 */
#include "Game/Common/Dialogue/Transition/TransitionalTextureRenderer.h"

#include <cmath>

#include "Engine/Core/Frame.h"

namespace Game {

REGISTER_CLASS(TransitionalTextureRenderer);

// The parameters are settled here, so later drawing needs no look at the defaults. A transition
// without a dissolve texture also removes the earlier one.
void TransitionalMaterial::Apply(const Transition& transition) {
    TransitionName = transition.Name;
    TransitionParams = transition.Parameters();
    DissolveTexture = transition.DissolveTexture;
}

// All but the change of the picture follow one pattern.
template <class Tween, class Value>
static Task<> Move(Tweener<Tween>& tweener, Value to, float duration, std::function<void(Value)> set, Tween tween,
                   CancellationToken token) {
    if (tweener.Running()) tweener.CompleteInstantly();
    // Without a duration the value is set at once and no tween runs.
    if (duration > 0) return tweener.RunAsync(std::move(tween), std::move(token));
    set(to);
    return {};
}

Task<> TransitionalTextureRenderer::TransitionToAsync(std::shared_ptr<Texture> texture, float duration,
                                                      EasingType easingType, std::optional<Transition> transition,
                                                      CancellationToken token) {
    // The interrupted call still has its last steps to do: it sets its own picture as the main one
    // and clears TransitionTexture. Were this call to go on at once, those steps would overwrite
    // what it has set up.
    if (_transitionTweener.Running()) {
        _transitionTweener.CompleteInstantly();
        co_await FrameEnd();  // whoever was interrupted takes over its picture first
        if (token.CancelASAP()) co_return;
    }
    // Without a transition, the kind used last stays in force.
    if (transition) Look.Apply(*transition);
    Look.TransitionProgress = 0;
    if (duration <= 0) {
        Look.MainTexture = std::move(texture);
        co_return;
    }
    // Where there is no picture yet, the new one stands at both ends, since OnUpdate draws nothing
    // without a main texture.
    if (!Look.MainTexture) Look.MainTexture = texture;
    Look.TransitionTexture = texture;
    const auto time = static_cast<float>(Clock::Time());
    // Taken once for each change, so that it stays the same throughout; both numbers lie between 0
    // and 1.
    Look.RandomSeed = {std::abs(std::sin(time)), std::abs(std::cos(time))};
    co_await _transitionTweener.RunAsync(
        FloatTween(
            0, 1, duration, [this](float progress) { Look.TransitionProgress = progress; }, false, easingType),
        token);
    if (token.CancelASAP()) co_return;
    // There must be no wait among these three steps, or OnUpdate could draw the new main picture
    // with the old progress.
    Look.MainTexture = std::move(texture);
    Look.TransitionProgress = 0;
    Look.TransitionTexture = nullptr;
}

Task<> TransitionalTextureRenderer::TintToAsync(Color color, float duration, EasingType easingType,
                                                CancellationToken token) {
    // Sets the whole colour, its alpha included, so a fade running at the same time writes to the
    // same opacity.
    std::function<void(Color)> set = [this](Color tint) { Look.TintColor = tint; };
    return Move(_colorTweener, color, duration, set,
                ColorTween(Look.TintColor, color, ColorTweenMode::All, duration, set, false, easingType), token);
}

Task<> TransitionalTextureRenderer::FadeToAsync(float opacity, float duration, EasingType easingType,
                                                CancellationToken token) {
    std::function<void(float)> set = [this](float alpha) { Look.TintColor.A = alpha; };
    return Move(_fadeTweener, opacity, duration, set,
                FloatTween(Look.TintColor.A, opacity, duration, set, false, easingType), token);
}

Task<> TransitionalTextureRenderer::BlurAsync(float intensity, float duration, EasingType easingType,
                                              CancellationToken token) {
    std::function<void(float)> set = [this](float blur) { BlurIntensity = blur; };
    return Move(_blurTweener, intensity, duration, set,
                FloatTween(BlurIntensity, intensity, duration, set, false, easingType), token);
}

ActorLookDirection TransitionalTextureRenderer::GetLookDirection(ActorLookDirection bakedDirection) const {
    using enum ActorLookDirection;
    if (bakedDirection == Center) return Center;
    // Painted to the right and not flipped, true == false gives Right; flipped, true == true gives
    // Left. Painted to the left and flipped, false == true gives Right.
    return (bakedDirection == Right) == FlipX ? Left : Right;
}

void TransitionalTextureRenderer::SetLookDirection(ActorLookDirection direction, ActorLookDirection bakedDirection) {
    // A picture painted facing the viewer has no side and is never turned. Asking for Center,
    // below, brings back the side as painted.
    if (bakedDirection == ActorLookDirection::Center) return;
    if (direction == ActorLookDirection::Center)
        FlipX = false;
    else if (direction != GetLookDirection(bakedDirection))
        FlipX = !FlipX;
}

Task<> TransitionalTextureRenderer::ChangeLookDirectionAsync(ActorLookDirection direction,
                                                             ActorLookDirection bakedDirection, float duration,
                                                             EasingType easingType, CancellationToken token) {
    const ActorLookDirection before = GetLookDirection(bakedDirection);
    SetLookDirection(direction, bakedDirection);
    // SetLookDirection has already turned the picture, so without a duration, or if its side is
    // the same as before, nothing is left to do.
    if (before == GetLookDirection(bakedDirection) || duration <= 0) return {};
    return FlipXAsync(duration, easingType, std::move(token));
}

// The picture has been turned already: it changes from its mirrored self.
Task<> TransitionalTextureRenderer::FlipXAsync(float duration, EasingType easingType, CancellationToken token) {
    // FlipX now mirrors both pictures; mirroring the first once more makes the change begin with
    // what was visible before.
    Look.FlipMain = true;
    // A new change would cut the running one short, so this only waits for its end, frame by
    // frame.
    if (_transitionTweener.Running()) {  // the change that is under way shows the turn as well
        while (_transitionTweener.Running() && !token.CancellationRequested()) co_await FrameEnd();
    } else {
        co_await TransitionToAsync(Look.MainTexture, duration, easingType, {}, token);
    }
    if (!token.CancelASAP()) Look.FlipMain = false;
}

TransitionalTextureRenderer::UVModifiers TransitionalTextureRenderer::GetUVModifiers(Vec2 renderSize,
                                                                                     Vec2 textureSize) const {
    UVModifiers fitted{{0, 0}, {1, 1}};
    if (renderSize != textureSize) {
        Vec2 shown = renderSize;
        // The picture's longer side is fitted to the target. For a target of 100 by 100 and a
        // picture of 200 by 100, shown becomes 200 by 200, the scale 1, 2 and, with the pivot in
        // the middle, the offset 0, -0.5: the picture fills the width with room above and below. A
        // picture that is smaller both ways skips this and isn't enlarged.
        if (renderSize.X < textureSize.X || renderSize.Y < textureSize.Y)
            shown = shown / (textureSize.X > textureSize.Y ? shown.X / textureSize.X : shown.Y / textureSize.Y);
        fitted.Scale = {shown.X / textureSize.X, shown.Y / textureSize.Y};
        fitted.Offset = (Vec2{1, 1} - fitted.Scale) * Vec2{Pivot.X, 1 - Pivot.Y};  // coordinates run down
    }
    const Rect& part = RenderRectangle;
    return {{(fitted.Offset.X + part.X) / part.Width, (fitted.Offset.Y + part.Y) / part.Height},
            {fitted.Scale.X / part.Width, fitted.Scale.Y / part.Height}};
}

void TransitionalTextureRenderer::OnUpdate() {
    if (!RenderTexture || !Look.MainTexture) return;
    // Whatever RenderToTexture reads must be in Drawn, or a change of it won't be drawn. Textures
    // are compared by pointer, so new contents in the same texture go unnoticed.
    Drawn now{Look, RenderTexture.get(), RenderRectangle, FlipX, FlipY, BlurIntensity, Pivot};
    if (now == _drawn) return;
    _drawn = std::move(now);
    RenderToTexture();
}

void TransitionalTextureRenderer::RenderToTexture() {
    const Vec2 size = RenderTexture->Size();
    auto placeOf = [&](const Texture& picture) -> Vec4 {
        auto [offset, scale] = GetUVModifiers(size, picture.Size());
        return {offset.X, offset.Y, scale.X, scale.Y};
    };
    Material material("Transition");
    material.Keywords = {"TRANSPARENT_OUTSIDE"};
    TransitionUtils::EnableKeyword(material.Keywords, Look.TransitionName);
    // Without a second picture the progress counts as 0, whatever Look says.
    material.Values = {{"Progress", {Look.TransitionTexture ? Look.TransitionProgress : 0}},
                       {"Place1", placeOf(*Look.MainTexture)},
                       {"FlipFirst", {Look.FlipMain ? 1.0f : 0.0f}},
                       {"Way", Look.TransitionParams},
                       {"Seed", {Look.RandomSeed.X, Look.RandomSeed.Y}}};
    if (Look.DissolveTexture) material.Textures["Noise"] = Look.DissolveTexture;
    if (Look.TransitionTexture) {
        material.Values["Place2"] = placeOf(*Look.TransitionTexture);
        material.Textures["Next"] = Look.TransitionTexture;
    }
    DrawList list;
    // Flipped, the texture coordinates start at 1 and run back by 1, which mirrors the picture
    // within the same area.
    list.Quad(Look.MainTexture.get(), &material, {}, {0, 0, size.X, size.Y},
              {FlipX ? 1.0f : 0.0f, FlipY ? 1.0f : 0.0f, FlipX ? -1.0f : 1.0f, FlipY ? -1.0f : 1.0f}, Look.TintColor);
    Renderer::Clear(Transparent, RenderTexture.get());
    Renderer::Draw(list, {size / 2, size, true}, RenderTexture.get());
    // Works on the finished texture, so it must come after the drawing.
    if (BlurIntensity > 0) _blurFilter.BlurTexture(*RenderTexture, BlurIntensity);
}

}  // namespace Game
