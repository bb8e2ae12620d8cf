// The game is made for wide screens, 1536 units high. On a taller one it lies between two black bars, and everything
// that was laid out for the design height is laid out as if the screen were higher by both bars. All of this follows
// when the window's size changes.
#pragma once

#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/CanvasRect.h"
#include "Engine/Platform/Device.h"
#include "Engine/Stage/CameraRig.h"
#include "Game/Engine.h"

namespace Game {

namespace ScreenAdapterUtil {

inline constexpr int BlackMaskUnilateralDefaultHeight = 300;  // on the tallest screens; else half of it
inline constexpr float ActivationScreenWidth = 2500;          // widest screens with bars, for a height of 1536
inline constexpr float ScreenWidth_2 = 2200;                  // widest ones with bars of the full height

bool IsActivateTopAndBottomBlackMask(Vec2 screen = Device::Current().ScreenSize);
// Of each bar, in design units; also answers when there are none.
int BlackMaskUnilateralHeight(Vec2 screen = Device::Current().ScreenSize);
float ShownHeight(Vec2 screen = Device::Current().ScreenSize);       // the same, or 0 when there are none
float ShareBetweenBars(Vec2 screen = Device::Current().ScreenSize);  // of the screen's height; 1 without bars

}  // namespace ScreenAdapterUtil

// The bars before the windows start, which bring bars of their own that lie over everything. They are on a canvas,
// which is off until the start scene asks for them and then stays.
class ScreenAdapterBlackMaskController : public Component {
public:
    static inline Handle<ScreenAdapterBlackMaskController> Instance;
    Handle<Engine::Canvas> Canvas;
    Handle<CanvasRect> Top, Bottom;

    void CheckActivate();

private:
    void Fit();
    float _shown = 0;

    CLASS(ScreenAdapterBlackMaskController, Component, Canvas, Top, Bottom)
};

// On a canvas: keeps what it holds between the bars.
class ScreenAdapterCanvasController : public Component {
protected:
    void OnCreate() override;

private:
    void Fit();
    float _shown = 0;
    CLASS(ScreenAdapterCanvasController, Component)
};

// On a camera: lets it see as much between the bars as it would see without them.
class ScreenAdapterCameraController : public Component {
public:
    float OrthographicSizeOffset() const;  // by how much it must see more, in world units

protected:
    void OnCreate() override;

private:
    void Fit();
    float _shown = 0;
    CLASS(ScreenAdapterCameraController, Component)
};

// On a camera with a rig: widens the rig's bounds by what lies behind the bars, anew whenever the camera zooms.
class ScreenAdapterBoundariesCorrection : public Component {
public:
    void Initialize();  // after the rig's bounds were set

protected:
    void OnUpdate() override;

private:
    void Fit();
    Handle<Camera> _camera;
    Handle<CameraRig> _boundaries;
    float _lastOrthographicSize = -1;
    bool _isInitialized = false;
    float _sourceTopBoundary = 0, _sourceBottomBoundary = 0;

    CLASS(ScreenAdapterBoundariesCorrection, Component)
};

// Makes the main camera see the same width on every screen.
class CameraAdapter : public Component {
public:
    int DesignResolutionHeight = 1536, DesignResolutionWidth = 3326;

protected:
    void OnCreate() override;

private:
    void Fit();
    Handle<Camera> _camera;
    float _size = 0;
    CLASS(CameraAdapter, Component, DesignResolutionHeight, DesignResolutionWidth)
};

}  // namespace Game
