/*
 * Draws the figure with its subtree into an off-screen square texture and saves that as a PNG
 * whose name carries the suffix. Callers that hold just an object go through the static entry,
 * which looks for the component on it and reports whether there was one.
 */
#include "Game/Common/Avatar/CaptureAvatarController.h"

#include "Engine/Graphics/DrawList.h"
#include "Engine/Stage/StageRenderer.h"
#include "Game/Common/Utilities/FileUtils.h"
#include "Game/Common/Utilities/SharedConsts.h"

namespace Game {

REGISTER_CLASS(CaptureAvatarController);

void CaptureAvatarController::CaptureAvatar() {
    constexpr int Size = 220;  // pixels, of every avatar
    SceneObject& figure = GetObject();
    const Vec3 at = figure.LocalPosition(), scale = figure.LocalScale();
    const Affine inParent = Affine::From(at.XY(), figure.LocalRotation().Z, scale.XY());
    DrawList list;
    // The inverse cancels the figure's own place, turn and scale, so Center and Side hold in its
    // units wherever it stands. A flip mirrors x, hence the camera's x changes sign too: Center
    // 2,9 is looked at from -2,9.
    DrawSubtree(list, figure, Affine::Scaling({IsFlipX ? -1.0f : 1.0f, 1}) * inParent.Inverse());
    std::shared_ptr<Texture> picture = Texture::Target(Size, Size);
    Renderer::Clear(Transparent, picture.get());
    Renderer::Draw(list, {{IsFlipX ? -Center.X : Center.X, Center.Y}, {Side, Side}}, picture.get());
    ScreenShotUtils::CaptureScreenShot(*picture, SharedConsts::SavePath() + "Avatar_" + AvatarSuffix + ".png");
}

bool CaptureAvatarController::Capture(const Handle<SceneObject>& figure) {
    auto capture = figure ? figure->Get<CaptureAvatarController>() : nullptr;
    if (capture) capture->CaptureAvatar();
    return static_cast<bool>(capture);
}

}  // namespace Game
