// A cut-scene as people write it: tracks that play sounds, animations and appearances at their times, and the objects
// of the scene that they move.
//
//     TimelineBindingsAsset
//         Bindings Key=Rud BindingPath=Root/Rud
//         PlayableAsset Seconds=6
//             Tracks Name=Rud Kind=Animation
//                 Clips Start=0.5 Seconds=2 DisplayName=Wave
//             Tracks Name="Audio Door" Kind=Audio
//                 Clips Start=1 Sound=Assets/Game/Audio/SE/OpenDoor.wav
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Audio/AudioClip.h"
#include "Engine/Stage/DataObject.h"
#include "Game/Engine.h"

namespace Game {

// An animation in a file of its own.
class AnimationClip : public DataObject {
public:
    Clip Motion;
    CLASS(AnimationClip, DataObject, Motion)
};

ENUM(TimelineTrackKind, Animation, Audio, Activation)

struct TimelineClip {
    float Start = 0;          // in seconds, like its length
    float Seconds = 0;        // 0: as long as the sound, or until the cut-scene's end
    std::string DisplayName;  // also the animation of the bound object that plays, unless there is another one:
    std::shared_ptr<AnimationClip> Animation;
    std::shared_ptr<AudioClip> Sound;
    RECORD(TimelineClip, Start, Seconds, DisplayName, Animation, Sound)
};

struct TimelineTrack {
    std::string Name;
    TimelineTrackKind Kind = TimelineTrackKind::Animation;
    bool Muted = false;
    std::vector<TimelineClip> Clips;
    RECORD(TimelineTrack, Name, Kind, Muted, Clips)
};

struct Timeline {
    float Seconds = 0;
    std::vector<TimelineTrack> Tracks;
    RECORD(Timeline, Seconds, Tracks)
};

struct BindingAsset {
    std::string Key;          // the track's name
    std::string BindingPath;  // "Root/Rud"
    RECORD(BindingAsset, Key, BindingPath)
};

class TimelineBindingsAsset : public DataObject {
public:
    std::vector<BindingAsset> Bindings;
    Timeline PlayableAsset;
    CLASS(TimelineBindingsAsset, DataObject, Bindings, PlayableAsset)
};

}  // namespace Game
