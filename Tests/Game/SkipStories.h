// A player who wants to get on: skips the opening and every story, and takes the first of several answers. Once a frame.
#pragma once

#include "Engine/Platform/Input.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"

namespace Game {

inline void SkipStories() {
    RawInput::OfFrame().Keys.assign(Windows().IsShowingWindow("BeginCGWindow"), {.Key = Key::Back});
    Handle<UIWindowView> story = Windows().FindUIView("DialogueWindow");
    if (!story || !UITouchController::IsEnabled()) return;
    auto question = story->Content()->Need<UIComponent>("CompListOptions");
    if (question->IsVisible())
        question->Need<UIList>("ListOptions")->ItemAt(0)->FireClick();
    else if (Handle<UIObject> skip = story->Content()->Need("BtnSkip"); skip->IsVisible())
        skip->FireClick();
}

}  // namespace Game
