/*
 * Slides the list between its open place at 0 and a place below its own height, and lets only the
 * open list be touched.
 */
#include "Game/MainHud/LeftSystemButtonMenu.h"

namespace Game {

UI_CLASS(LeftSystemButtonMenu);

void LeftSystemButtonMenu::Constructed() {
    _leftListBtn = Need<UIList>("LeftListBtn");
    Hide(false);
}

void LeftSystemButtonMenu::Move(bool isShow, bool playAnim) {
    constexpr float Beyond = 100;
    _isShow = isShow;
    // A slide still under way would otherwise go on moving the list against the new one.
    _slide.Kill();
    SetTouchable(isShow);
    SetClips(true);  // while it is out, a button may grow beyond it
    float to = isShow ? 0 : Height() + Beyond;
    auto moveTo = [this](float y) { _leftListBtn->SetY(y); };
    if (playAnim)
        _slide =
            Tween::FromTo<float>(*this, _leftListBtn->Y(), to, 0.2f, moveTo).OnComplete([this] { SetClips(!_isShow); });
    else
        moveTo(to);
}

}  // namespace Game
