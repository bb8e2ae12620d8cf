// Plays one timeline at a time on game time. An appearance track shows its object during its clips and hides it between
// them; what an animation track has moved stays as it is in the end.
#pragma once

#include <map>
#include <string_view>

#include "Engine/Audio/AudioSource.h"
#include "Engine/Core/Event.h"
#include "Game/Common/Timeline/Timeline.h"

namespace Game {

class TimelineDirector : public Component {
public:
    Timeline Playable;  // its own copy: changing it changes nothing for others
    void Bind(const std::string& track, Handle<SceneObject> object) { _bindings[track] = object; }
    void ClearBindings() { _bindings.clear(); }

    void Play();  // from the beginning
    void Stop();
    bool IsPlaying() const { return _isPlaying; }
    Event<> Stopped;  // at the end, or before it

protected:
    void OnUpdate() override;
    void OnDisable() override { Stop(); }

private:
    void Evaluate(float from, float to);
    void Begin(const TimelineTrack& track, const TimelineClip& clip);

    std::map<std::string, Handle<SceneObject>, std::less<>> _bindings;
    std::map<const TimelineClip*, AudioSource> _sounds;
    float _time = 0;
    bool _isPlaying = false;

    CLASS(TimelineDirector, Component)
};

}  // namespace Game
