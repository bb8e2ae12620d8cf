// Lets the camera on the same object follow targets, and fingers pan and zoom it. To move the camera, move the first
// target: the camera comes after it, and panning moves that target too. Touches that began over a window do nothing.
#pragma once

#include <functional>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Stage/Camera.h"

namespace Engine {

class CameraRig : public Component {
public:
    // What the picture never goes beyond. A picture larger than that stays in the middle.
    struct Edges {
        float Left = 0, Right = 0, Top = 0, Bottom = 0;  // Top is the greater y
        RECORD(Edges, Left, Right, Top, Bottom)
    };

    std::vector<Handle<SceneObject>> Targets;  // the camera looks at their middle
    float FollowSeconds = 0.12f;               // how far it lags behind; 0: not at all
    bool HasBounds = false;
    Edges Bounds;
    bool CanPan = true, CanZoom = true;
    float SmallestSize = 2, LargestSize = 12;  // half heights that a pinch can reach
    Event<> PanStarted, PanFinished;

    void CenterOnTargets();  // at once
    bool IsMoving() const { return _isMoving || _resizing.IsActive(); }
    bool IsPanning() const { return _isPanning; }

    // The size is the camera's half height. Finished hears the new one; a new request replaces an unfinished one
    // together with its callback.
    float Size() const;
    Vec2 ViewSize() const;  // width and height of the picture in world units
    void SetSize(float size, float seconds = 0, std::function<void(float)> finished = {});
    void ZoomBy(float amount, float seconds = 0, std::function<void(float)> finished = {});  // less than 0: closer
    void ResetSize(float seconds = 0);                                                       // as authored

protected:
    void Enlist(bool enabled) override;

private:
    friend class CameraRigs;
    void Follow(float seconds);
    void Touch();
    void Zoom(float factor, Vec2 around);
    void MoveTargets(Vec2 by);
    Vec2 Middle() const;
    Vec2 WithinBounds(Vec2 center) const;
    Camera& View() const;

    Tween _resizing;
    float _authoredSize = 0;
    float _fingerDistance = 0;
    Vec2 _glide;  // world units a second, while a finger pans
    bool _isPanning = false, _isMoving = false;

    CLASS(CameraRig, Component, Targets, FollowSeconds, HasBounds, Bounds, CanPan, CanZoom, SmallestSize, LargestSize)
};

}  // namespace Engine
