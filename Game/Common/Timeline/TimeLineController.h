// Plays the story's cut-scenes in the home. It stands on the home's object "TimeLineDirector"; cut-scene 7 is
// Assets/Game/Dialogue/Timelines/BindingsAsset/Cinematics_7_bindings.
#pragma once

#include "Engine/Core/Task.h"
#include "Game/Common/Timeline/TimelineDirector.h"

namespace Game {

class TimeLineController : public Component {
public:
    Handle<TimelineDirector> Director;  // that of its own object unless set

    // Ends when the cut-scene has begun, or has lasted its whole length; at once when there is no such cut-scene. One
    // that still plays is stopped.
    Task<> PlayTimeLine(int id, bool awaitPlayComplete = true);

protected:
    void OnCreate() override;

private:
    void Bind(const TimelineBindingsAsset& asset);
    void MuteAudio();
    void DirectorComplete();

    int _currentTimeLineId = -1;

    CLASS(TimeLineController, Component, Director)
};

}  // namespace Game
