// One spider: it comes down, hangs about and climbs up again, unless a tap scares it away.
#pragma once

#include "Engine/Canvas/CanvasButton.h"
#include "Game/Common/Animation/SkeletalAnimation.h"

namespace Game {

class LittleSpiderItem : public Component {
public:
    Handle<SkeletalAnimation> SpiderAnim;
    Handle<SceneObject> Body;     // goes where the skeleton does
    Handle<SceneObject> PropPos;  // what it carries
    Handle<CanvasButton> Touch;

    Task<> Visit(bool hasProp, int propId);

    CLASS(LittleSpiderItem, Component, SpiderAnim, Body, PropPos, Touch)

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    Task<> OnTap();
    void Hide();
    bool _haveProp = false;
};

}  // namespace Game
