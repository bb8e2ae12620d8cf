// Draws a skeleton into a picture every frame instead of onto the screen, so that windows can show a living character
// as an ordinary image. The picture has the pose of the last frame.
#pragma once

#include <memory>

#include "Engine/Animation/Skeleton.h"
#include "Game/Engine.h"

namespace Game {

// The part of the scene that is drawn, in scene units: as large as Size, its middle at the object's place plus Offset.
// It always fills the whole picture.
class RenderCanvas : public Component {
public:
    Vec2 Size{1, 1};
    Vec2 Offset;

    Engine::Rect Rect() const { return {Offset.X, Offset.Y, Size.X, Size.Y}; }
    CLASS(RenderCanvas, Component, Size, Offset)
};

class SkeletonRenderTextureDrawer : public Component {
public:
    std::shared_ptr<Texture> RenderTexture;  // 512 x 512 unless another one is set
    float PicturesPerSecond = 0;             // 0: one each frame. Two that draw at 30 take turns at 60 frames

    void SetRenderTexture(std::shared_ptr<Texture> renderTexture);  // one made by Texture::Target
    void Draw();                                                    // now

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    int64_t _beat = -1;
    bool _isOffBeat = false;
    Handle<Skeleton> _skeleton;
    Handle<RenderCanvas> _renderCanvas;

    CLASS(SkeletonRenderTextureDrawer, Component)
};

}  // namespace Game
