// Hides and moves several children of one component together, and can lay them out in a row or column. Draws nothing
// itself; its members name it with SetGroup.
#pragma once

#include "Engine/Toolkit/UIObject.h"

namespace Engine {

enum class UIGroupLayout { None, Row, Column };

class UIGroup final : public UIObject {
public:
    void SetLayout(UIGroupLayout layout, float gap = 0);

    Handle<UIObject> HitTest(Vec2) override { return nullptr; }

protected:
    void PlaceChanged() override;
    void LayOut() override;

private:
    friend class UIObject;
    void MemberMoved() {
        if (_layout == UIGroupLayout::None && !_busy) LayoutIsOld();
    }
    template <class Visit>
    void EachMember(Visit visit) const;
    UIGroupLayout _layout = UIGroupLayout::None;
    float _gap = 0;
    Vec2 _last;
    bool _busy = false;
};

}  // namespace Engine
