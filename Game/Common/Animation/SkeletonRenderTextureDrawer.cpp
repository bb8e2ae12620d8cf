/*
 * Keeps a skeleton off the screen and draws it into a texture instead, after the frame's updates.
 * The RenderCanvas on the same object gives the part of the scene that is painted, and both
 * components are added when they are missing.
 */
#include "Game/Common/Animation/SkeletonRenderTextureDrawer.h"

#include "Engine/Core/Frame.h"

namespace Game {

REGISTER_CLASS(RenderCanvas);
REGISTER_CLASS(SkeletonRenderTextureDrawer);

void SkeletonRenderTextureDrawer::OnCreate() {
    if (!RenderTexture) RenderTexture = Texture::Target(512, 512);
    _renderCanvas = GetObject().GetOrAdd<RenderCanvas>();
    _skeleton = GetObject().GetOrAdd<Skeleton>();
    _skeleton->ForcedOff = true;
    static bool isOffBeat = false;
    _isOffBeat = isOffBeat = !isOffBeat;
}

void SkeletonRenderTextureDrawer::OnLateUpdate() {
    // The beat counts pictures since the clock's start, and a new one is drawn when it changes. At
    // 30 a second and 60 frames, times 1, 1 + 1/60 and 1 + 2/60 give 30, 30, 31, and with the half
    // beat 30, 31, 31: the two kinds draw in different frames. Drawers get the half beat by turns
    // as they are created.
    const auto beat = static_cast<int64_t>(Clock::Time() * PicturesPerSecond + (_isOffBeat ? 0.5 : 0));
    if (PicturesPerSecond <= 0 || std::exchange(_beat, beat) != beat) Draw();
}

void SkeletonRenderTextureDrawer::SetRenderTexture(std::shared_ptr<Texture> renderTexture) {
    RenderTexture = std::move(renderTexture);
}

void SkeletonRenderTextureDrawer::Draw() {
    if (!RenderTexture || !_skeleton || !_skeleton->IsEnabled()) return;
    DrawList list;
    _skeleton->Draw(list, GetObject().World(), _skeleton->Tint);
    // Without clearing, earlier poses would show through the transparent parts.
    Renderer::Clear(Transparent, RenderTexture.get());
    Renderer::Draw(list, {GetObject().Position().XY() + _renderCanvas->Offset, _renderCanvas->Size},
                   RenderTexture.get());
}

}  // namespace Game
