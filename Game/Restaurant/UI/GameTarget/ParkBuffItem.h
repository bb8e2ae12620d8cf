// One temporary skill of a wave challenge, with the uses that are left.
#pragma once

#include <memory>

#include "Engine/Canvas/CanvasText.h"
#include "Game/Engine.h"

namespace Game {

struct BuffEntity;

class ParkBuffItem : public Component {
public:
    Handle<SceneObject> Root;
    Handle<CanvasText> TextCount;
    Handle<CanvasImage> ImgIcon;
    Handle<CanvasImage> ImgCostEffect;  // may be missing
    Handle<SceneObject> CountNode;

    void Initialize(std::shared_ptr<Sprite> icon, std::shared_ptr<BuffEntity> data);
    void RefreshCount(bool isSpent);
    void ChangeDisplayState(bool isShown);
    int GetCount() const;  // 0: nothing to count
    Vec3 Pos() const { return Root->Position(); }

private:
    std::shared_ptr<BuffEntity> _data;

    CLASS(ParkBuffItem, Component, Root, TextCount, ImgIcon, ImgCostEffect, CountNode)
};

}  // namespace Game
