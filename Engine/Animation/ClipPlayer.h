// Plays authored clips: values that change over time on the object and on what lies below it.
//
//     ClipPlayer Default=show
//         Clips Name=show Seconds=0.6
//             Tracks Of=Star:scale Keys="0:0 0.4:1.2 0.6:1"
//             Tracks Of=Star/Shine:alpha Keys="0:0 0.3:1:Linear"
//         Clips Name=idle Loop=yes
//             Tracks Of=:rotation Keys="0:-3 1:3 2:-3"
//
// What stands before the colon is a path below the player; nothing means its own object. Behind it stands position,
// rotation, scale or active; sprite, color, alpha or fill of whatever component has it; or any field, as in
// "Slider.Value". Keys read as Keys.h says.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Animation/Animated.h"
#include "Engine/Animation/Keys.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Stage/Component.h"

namespace Engine {

struct ClipTrack {
    std::string Of;
    std::string Keys;
    std::vector<std::shared_ptr<Sprite>> Sprites;  // a sprite's keys give places in this list, from 0
    RECORD(ClipTrack, Of, Keys, Sprites)
};

struct Clip {
    std::string Name;
    float Seconds = 0;  // 0: until the last key
    bool Loop = false;
    float Speed = 1;
    std::vector<ClipTrack> Tracks;
    RECORD(Clip, Name, Seconds, Loop, Speed, Tracks)
};

class ClipPlayer : public Component, private Animated {
public:
    std::vector<Clip> Clips;
    std::string Default;      // the first clip if empty
    bool PlayOnStart = true;  // the default clip, each time the object becomes active

    // The clip of that name, or null. Speed and loop may be changed while it plays.
    Clip* Find(std::string_view name);
    const Clip* Find(std::string_view name) const { return const_cast<ClipPlayer*>(this)->Find(name); }
    float Length(std::string_view name) const;  // at speed 1; 0 when there is none
    void SetSpeed(float speed);                 // of all clips

    // From its beginning. False, and nothing changes, when there is no such clip.
    bool Play(std::string_view name = {});
    void Stop();    // everything stays as it is now
    void Rewind();  // back to the first picture of the present clip, which goes on if it was playing
    bool IsPlaying() const { return _playing; }
    const std::string& Playing() const { return _name; }

    float Time() const { return _time; }
    void SetTime(float seconds);  // shows that moment at once

protected:
    void OnEnable() override;
    void OnDisable() override { StopMoving(); }
    void OnFieldsLoaded() override { _name.clear(); }

private:
    // Where a track's values go. The address is valid while the component lives.
    struct Output : KeyTrack {
        enum class Kind { Position, Rotation, Scale, Active, Alpha, Sprite, Bool, Int, Floats };
        Kind Type = Kind::Floats;
        Handle<SceneObject> Object;
        Handle<Component> Owner;
        void* Address = nullptr;
        std::vector<std::shared_ptr<Engine::Sprite>> Sprites;
    };
    void Move(float seconds) override;
    bool Bind(const ClipTrack& track, Output& output);
    bool BindField(std::string_view property, Output& output);
    void Show();

    std::string _name;
    std::vector<Output> _outputs;
    float _time = 0, _length = 0;
    bool _playing = false;

    CLASS(ClipPlayer, Component, Clips, Default, PlayOnStart)
    OPERATIONS(ClipPlayer, PlayClip, Stop, Rewind)
    void PlayClip(std::string name) { Play(name); }  // for events that content wires up
};

}  // namespace Engine
