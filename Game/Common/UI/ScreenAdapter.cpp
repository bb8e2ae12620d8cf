/*
 * Works out from a screen's proportions how high the black bars above and below must be, and fits
 * canvases, cameras and camera bounds to them. The components ask ScreenAdapterUtil again when the
 * screen changes. The bars, canvases and cameras remember the bar height they applied last and add
 * only the difference, so their Fit can run again without adding up. The bounds start from saved
 * values instead, which is why Initialize has to come after the rig is set up. CameraAdapter works
 * from a saved size too, but takes no account of the bars.
 */
#include "Game/Common/UI/ScreenAdapter.h"

#include <algorithm>

namespace Game {

REGISTER_CLASS(ScreenAdapterBlackMaskController);
REGISTER_CLASS(ScreenAdapterCanvasController);
REGISTER_CLASS(ScreenAdapterCameraController);
REGISTER_CLASS(ScreenAdapterBoundariesCorrection);
REGISTER_CLASS(CameraAdapter);

constexpr float DesignHeight = 1536;
constexpr float LeastWidth = 2848;  // what a screen of 4:3 shows between its bars
constexpr float PixelsPerWorldUnit = 100;

// Compares proportions, not pixels: 1600x1000 is 1.6, below 2500 / 1536 = 1.63, so it gets bars;
// 1920x1080 is 1.78 and gets none.
static bool IsAtMostAsWide(Vec2 screen, float widthForDesignHeight) {
    return screen.X / screen.Y <= widthForDesignHeight / DesignHeight;
}

bool ScreenAdapterUtil::IsActivateTopAndBottomBlackMask(Vec2 screen) {
    return IsAtMostAsWide(screen, ActivationScreenWidth);
}

int ScreenAdapterUtil::BlackMaskUnilateralHeight(Vec2 screen) {
    if (!IsAtMostAsWide(screen, ScreenWidth_2)) return BlackMaskUnilateralDefaultHeight / 2;
    // Half a computer's screen may be narrower than any phone's; then more than the bars would hide the kitchen's
    // sides.
    const float needed = LeastWidth * screen.Y / screen.X - DesignHeight;
    // On 4:3 the height needed is 2848 * 3 / 4 = 2136, which leaves 600, so 300 a bar, just the
    // default; a square screen needs 2848 and gets bars of 656.
    return std::max(BlackMaskUnilateralDefaultHeight, static_cast<int>(needed / 2));
}

float ScreenAdapterUtil::ShownHeight(Vec2 screen) {
    return IsActivateTopAndBottomBlackMask(screen) ? static_cast<float>(BlackMaskUnilateralHeight(screen)) : 0;
}

float ScreenAdapterUtil::ShareBetweenBars(Vec2 screen) {
    return DesignHeight / (DesignHeight + 2 * ShownHeight(screen));
}

void ScreenAdapterBlackMaskController::CheckActivate() {
    if (Instance && Instance != this) return;  // the game went back to its start; the first bars are still there
    Instance = this;
    GetObject().KeepAlive();
    Device::Current().ScreenChanged.AddOnce({this, &ScreenAdapterBlackMaskController::Fit});
    Fit();
}
void ScreenAdapterBlackMaskController::Fit() {
    float bar = ScreenAdapterUtil::ShownHeight();
    if (bar == _shown) return;
    Canvas->ReferenceSize.Y += 2 * (bar - _shown);
    Top->Size = Bottom->Size = {400, bar};  // beyond the screen's width, to which they are anchored
    _shown = bar;
    GetObject().SetActive(bar > 0);
}

void ScreenAdapterCanvasController::OnCreate() {
    Device::Current().ScreenChanged.AddOnce({this, &ScreenAdapterCanvasController::Fit});
    Fit();
}
void ScreenAdapterCanvasController::Fit() {
    float more = ScreenAdapterUtil::ShownHeight() - _shown;
    if (more == 0) return;
    _shown += more;
    if (auto canvas = GetObject().Get<Canvas>()) canvas->ReferenceSize.Y += 2 * more;
    for (const auto& child : GetObject().Children())
        if (auto rect = child->Get<CanvasRect>()) rect->Inset(0, more, 0, more);
}

void ScreenAdapterCameraController::OnCreate() {
    Device::Current().ScreenChanged.AddOnce({this, &ScreenAdapterCameraController::Fit});
    Fit();
}
void ScreenAdapterCameraController::Fit() {
    float bar = ScreenAdapterUtil::ShownHeight();
    // Half the view's height grows by one bar: 300 design units are 3 world units.
    GetObject().Get<Camera>()->HalfHeight += (bar - _shown) / PixelsPerWorldUnit;
    _shown = bar;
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
    Device::Current().ScreenChanged.AddOnce({this, &ScreenAdapterBoundariesCorrection::Fit});
}
void ScreenAdapterBoundariesCorrection::OnUpdate() {
    // The size is compared at each update to notice a zoom; the -1 it starts with brings the first
    // fit.
    if (_isInitialized && _camera->HalfHeight != _lastOrthographicSize) Fit();
}
void ScreenAdapterBoundariesCorrection::Fit() {
    _lastOrthographicSize = _camera->HalfHeight;
    // With bars of 300 the share is 1536 / 2136 = 0.72, so a camera of half height 10 has 2.8
    // world units behind either bar.
    float behindBar = _camera->HalfHeight * (1 - ScreenAdapterUtil::ShareBetweenBars());
    _boundaries->Bounds.Top = _sourceTopBoundary + behindBar;
    _boundaries->Bounds.Bottom = _sourceBottomBoundary - behindBar;
}

void CameraAdapter::OnCreate() {
    _camera = Camera::Main();
    if (!_camera) return;
    // Read before the first Fit overwrites it, so every later fit starts from the same size
    // instead of from the last result.
    _size = _camera->HalfHeight;
    Device::Current().ScreenChanged.AddOnce({this, &CameraAdapter::Fit});
    Fit();
}
void CameraAdapter::Fit() {
    if (!_camera) return;
    Vec2 screen = Device::Current().ScreenSize;
    int designRatio = DesignResolutionWidth / DesignResolutionHeight;
    _camera->HalfHeight = _size * screen.Y / screen.X * static_cast<float>(designRatio);
}

}  // namespace Game
