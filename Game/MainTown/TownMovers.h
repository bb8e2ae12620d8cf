// What moves through a town by itself, and what rests while nobody sees it.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Motion/Tween.h"
#include "Engine/Stage/CameraRig.h"
#include "Engine/Stage/EventBinding.h"
#include "Game/Engine.h"

namespace Game {

// One leg of a way: the object appears at its beginning and moves to its end.
struct TweenMoveData {
    std::string Introduce;  // for whoever edits the way
    Vec3 SourcePosition, TargetPosition;
    Vec3 Scale{1, 1, 1}, Rotation;
    Ease MoveEase = Ease::Linear;
    bool UseCustom = false;  // CustomMoveEase instead
    Curve CustomMoveEase;
    float Duration = 1, EndDelay = 0;  // in seconds
    EventBinding StartEvent, EndEvent;
    RECORD(TweenMoveData, Introduce, SourcePosition, TargetPosition, Scale, Rotation, MoveEase, UseCustom,
           CustomMoveEase, Duration, EndDelay, StartEvent, EndEvent)
};

// Carts, boats, clouds and walkers: one leg after the other, again and again, until the player goes home.
//
//     MapAnimMoveCtrl
//         MoveDataArray SourcePosition=-20,-3 TargetPosition=20,-3 Duration=40 EndDelay=5
class MapAnimMoveCtrl : public Component {
public:
    std::vector<TweenMoveData> MoveDataArray;

    void StartMove();
    void StopAnimation();

protected:
    void OnCreate() override;
    void OnStart() override { StartMove(); }

private:
    void MoveNext();
    int _currentMoveIndex = -1;
    Tween _moving;

    CLASS(MapAnimMoveCtrl, Component, MoveDataArray)
};

// A part of the town that is switched off as a whole while the camera doesn't see it, with a margin around it.
class HideTarget : public Component {
public:
    static constexpr float Margin = 5;

    void CheckInCameraViewAndHide(const Rect& seen);

private:
    std::optional<Rect> _square;  // as it was first seen; a hidden one has no bounds

    CLASS(HideTarget, Component)
};

class OcclusionHiding : public Component {
public:
    std::vector<Handle<HideTarget>> Targets;

protected:
    void OnLateUpdate() override;

private:
    Rect _seen;

    CLASS(OcclusionHiding, Component, Targets)
};

}  // namespace Game
