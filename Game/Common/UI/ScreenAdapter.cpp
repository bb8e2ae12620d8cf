#include "Game/Common/UI/ScreenAdapter.h"

namespace Game {

REGISTER_CLASS(ScreenAdapterBlackMaskController);
REGISTER_CLASS(ScreenAdapterCanvasController);
REGISTER_CLASS(ScreenAdapterCameraController);
REGISTER_CLASS(ScreenAdapterBoundariesCorrection);
REGISTER_CLASS(CameraAdapter);

constexpr float DesignHeight = 1536;
constexpr float PixelsPerWorldUnit = 100;

static bool IsAtMostAsWide(Vec2 screen, float widthForDesignHeight) {
    return screen.X / screen.Y <= widthForDesignHeight / DesignHeight;
}

bool ScreenAdapterUtil::IsActivateTopAndBottomBlackMask(Vec2 screen) {
    return IsAtMostAsWide(screen, ActivationScreenWidth);
}

int ScreenAdapterUtil::BlackMaskUnilateralHeight(Vec2 screen) {
    return IsAtMostAsWide(screen, ScreenWidth_2) ? BlackMaskUnilateralDefaultHeight
                                                 : BlackMaskUnilateralDefaultHeight / 2;
}

void ScreenAdapterBlackMaskController::CheckActivate() {
    if (Instance && Instance != this) return;  // the game went back to its start; the first bars are still there
    Instance = this;
    if (!ScreenAdapterUtil::IsActivateTopAndBottomBlackMask()) return;
    auto bar = static_cast<float>(ScreenAdapterUtil::BlackMaskUnilateralHeight());
    GetObject().SetActive(true);
    GetObject().KeepAlive();
    Canvas->ReferenceSize.Y += 2 * bar;
    Top->Size = Bottom->Size = {400, bar};  // beyond the screen's width, to which they are anchored
}

void ScreenAdapterCanvasController::OnCreate() {
    if (!ScreenAdapterUtil::IsActivateTopAndBottomBlackMask()) return;
    auto bar = static_cast<float>(ScreenAdapterUtil::BlackMaskUnilateralHeight());
    if (auto canvas = GetObject().Get<Canvas>()) canvas->ReferenceSize.Y += 2 * bar;
    for (const auto& child : GetObject().Children())
        if (auto rect = child->Get<CanvasRect>()) rect->Inset(0, bar, 0, bar);
}

void ScreenAdapterCameraController::OnCreate() {
    if (ScreenAdapterUtil::IsActivateTopAndBottomBlackMask())
        GetObject().Get<Camera>()->HalfHeight += OrthographicSizeOffset();
}
float ScreenAdapterCameraController::OrthographicSizeOffset() const {
    return static_cast<float>(ScreenAdapterUtil::BlackMaskUnilateralHeight()) / PixelsPerWorldUnit;
}

void ScreenAdapterBoundariesCorrection::Initialize() {
    _camera = GetObject().Get<Camera>();
    _boundaries = GetObject().Get<CameraRig>();
    _sourceTopBoundary = _boundaries->Bounds.Top;
    _sourceBottomBoundary = _boundaries->Bounds.Bottom;
    _isInitialized = true;
}

void ScreenAdapterBoundariesCorrection::OnUpdate() {
    if (!_isInitialized || _camera->HalfHeight == _lastOrthographicSize) return;
    _lastOrthographicSize = _camera->HalfHeight;
    auto bar = static_cast<float>(ScreenAdapterUtil::BlackMaskUnilateralHeight());
    float behindBar =
        (_camera->ViewportToWorld({0, bar / (2 * bar + DesignHeight)}) - _camera->ViewportToWorld({})).Length();
    _boundaries->Bounds.Top = _sourceTopBoundary + behindBar;
    _boundaries->Bounds.Bottom = _sourceBottomBoundary - behindBar;
}

void CameraAdapter::OnCreate() {
    Handle<Camera> camera = Camera::Main();
    if (!camera) return;
    Vec2 screen = Device::Current().ScreenSize;
    int designRatio = DesignResolutionWidth / DesignResolutionHeight;
    camera->HalfHeight *= screen.Y / screen.X * static_cast<float>(designRatio);
}

}  // namespace Game
