// A bar of windows, such as the player's money along the upper edge. It knows where it rests, and slides in and out
// from beyond an edge of the window. Of two bars of a kind in different windows only the upper one is seen.
#pragma once

#include <optional>

#include "Engine/Core/Fields.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Game {

ENUM(ShowAnimType, None, TopEntry, LeftEntry, RightEntry, UpperLeftEntry, UpperRightEntry)
ENUM(HideAnimType, None, TopExit, LeftExit, RightExit, UpperLeftExit, UpperRightExit)

class CommonHudComponent : public AbstractUIComponent {
public:
    CommonHudComponent();
    // With resetStartPos it first jumps to where the slide begins. Complete is called after the slide, so never for
    // None. While rewards are about to fly in, the bar must not show the latest data yet.
    void Show(ShowAnimType type, bool showLatestData = true, bool resetStartPos = true, float animTime = 0.2f,
              Callback complete = {});
    void Hide(HideAnimType type, bool resetStartPos = true, float animTime = 0.2f, Callback complete = {});
    void InitPos() { _sourcePos = Position(); }  // rests here from now on; else where it is first shown or hidden

    virtual void ImmediatelyChangeAllDisplay() {}  // to what the player really has
    static void HideCovered();                     // each frame

private:
    bool IsSeen() const;
    int Layer() const;                             // of its window
    static constexpr float AdditionalOffset = 10;  // how far beyond the edge it waits
    Vec2 HiddenPlace(Vec2 side) const;
    void Slide(Vec2 from, Vec2 to, float seconds, Callback complete);
    std::optional<Vec2> _sourcePos;
};

}  // namespace Game
