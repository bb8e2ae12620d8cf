// A lesson that the player has seen to its end and that comes again: a small bubble beside the thing that is meant. It
// stops nothing, and goes when that was touched or after some seconds.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

class LessonReminder : public UIComponent {
public:
    static Task<> Show(const GuideEntry& lesson, GuidePointer at);
    Vec2 Target() const;  // its middle, in the root's units

private:
    Task<bool> Stay(std::string words, GuidePointer target);
    void Place();

    GuidePointer _target;
};

}  // namespace Game
