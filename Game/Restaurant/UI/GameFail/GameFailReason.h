// Shows where a level went wrong before any window opens: all but the burnt dish, the angry guest or the missed goal
// goes dark for a moment. Whoever reported the failure waits for it, so it always ends, even with nothing to point at.
#pragma once

#include <string>

#include "Engine/Animation/Animator.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

class ProductHolder;
struct LevelFailure;
enum class LevelGoal : int;
enum class LevelResult : int;

class GameFailReason : public Component {
public:
    static constexpr Vec2 CircleMask{384, 384}, SquareMask{450, 110}, HpMask{430, 140};

    Handle<SceneObject> Root;         // active while it shows
    Handle<SceneObject> HighLightGo;  // moves onto the cause
    Handle<CanvasRect> MaskRectTrans;
    Handle<CanvasImage> TargetIcon, FailIcon, MaskImg;
    Handle<Animator> StateControl, HudStateControl;  // their "Pos" 1 brings a text in
    std::string TargetSA, MaskSA;                    // folders of pictures: goals and limits, shapes of masks
    Handle<CanvasText> TextDes;                      // beside the cause
    Handle<SceneObject> FailReasonTips;              // the box beside the display, for broken limits
    Handle<CanvasText> HudTextDes;

protected:
    void OnCreate() override;

private:
    enum class MaskStyle { Circle, Square };
    void SetThrowTrans(Handle<ProductHolder>, int, Handle<SceneObject> place) { _throwTrans = place; }
    void SetBurntTrans(Handle<ProductHolder>, int, Handle<SceneObject> place) { _burntTrans = place; }
    void SetLostCustomTrans(int, int, Handle<SceneObject> customer);

    void ShowGameFailReason(LevelResult result, const Callback& callback);
    Task<> Show(LevelResult result, Callback callback);
    Handle<SceneObject> ShowReason(LevelResult result);  // answers where it happened
    void ShowMissedGoal();
    void ShowBrokenLimit(const LevelFailure& failure);
    void ShowLostHitPoints();
    Task<> ShowTargetHighLight(Vec3 place);
    static Vec3 PlaceOf(const Handle<SceneObject>& cause);
    void SetMaskImg(MaskStyle style, Vec2 size, Vec2 offset = {});
    static std::string GetGoalFailTips(LevelGoal goal);  // empty for goals that nobody can miss
    void Rest();

    Handle<SceneObject> _burntTrans, _throwTrans, _lostCustomTrans;  // the last ones of this level
    Vec2 _maskRest;

    CLASS(GameFailReason, Component, Root, HighLightGo, MaskRectTrans, TargetIcon, FailIcon, MaskImg, StateControl,
          HudStateControl, TargetSA, MaskSA, TextDes, FailReasonTips, HudTextDes)
};

// Darkens the screen around its picture.
class SpotlightImage : public CanvasImage {
public:
    Rect LocalBounds() const override { return {-Far, -Far, 2 * Far, 2 * Far}; }
    void Draw(DrawList& list, const Affine& place, Color tint) override;

    CLASS(SpotlightImage, CanvasImage)

private:
    static constexpr float Far = 8000;  // beyond every screen, wherever the light stands
};

}  // namespace Game
