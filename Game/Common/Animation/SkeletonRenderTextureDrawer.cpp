#include "Game/Common/Animation/SkeletonRenderTextureDrawer.h"

namespace Game {

REGISTER_CLASS(RenderCanvas);
REGISTER_CLASS(SkeletonRenderTextureDrawer);

void SkeletonRenderTextureDrawer::OnCreate() {
    if (!RenderTexture) RenderTexture = Texture::Target(512, 512);
    _renderCanvas = GetObject().GetOrAdd<RenderCanvas>();
    _skeleton = GetObject().GetOrAdd<Skeleton>();
    _skeleton->ForcedOff = true;
}

void SkeletonRenderTextureDrawer::SetRenderTexture(std::shared_ptr<Texture> renderTexture) {
    RenderTexture = std::move(renderTexture);
}

void SkeletonRenderTextureDrawer::Draw() {
    if (!RenderTexture || !_skeleton || !_skeleton->IsEnabled()) return;
    DrawList list;
    _skeleton->Draw(list, GetObject().World(), _skeleton->Tint);
    Renderer::Clear(Transparent, RenderTexture.get());
    Renderer::Draw(list, {GetObject().Position().XY() + _renderCanvas->Offset, _renderCanvas->Size},
                   RenderTexture.get());
}

}  // namespace Game
