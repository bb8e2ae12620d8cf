// The two bars above the dive: the event with its time, and how deep Voraz is.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class VorazDivingProfile;

class VorazDivingUICompTitle : public UIComponent {
public:
    void Init(Callback close, Callback help);
    Task<> Show();
    Task<> Hide();

private:
    Task<> Slide(float to, Ease ease);
};

// A number for each level.
class VorazDivingUICompLevelList : public UIComponent {
public:
    Task<> Init(Handle<VorazDivingProfile> profile);
    void SetLevel(int level);

private:
    int _nowLevelNum = 0;
};

}  // namespace Game
