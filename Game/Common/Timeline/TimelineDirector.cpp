/*
 * Moves a timeline forward by each frame's time and starts every unmuted clip whose start has just
 * been passed. Play and OnUpdate both go through Evaluate, which calls Begin for new clips and
 * drops finished sounds. _sounds is keyed by clip addresses inside Playable, so the tracks must
 * not be replaced or resized before Stop has cleared it.
 */
#include "Game/Common/Timeline/TimelineDirector.h"

#include "Engine/Animation/Skeleton.h"
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Frame.h"
#include "Game/Common/Timeline/PlaysTimelineClips.h"

namespace Game {

REGISTER_CLASS(AnimationClip);
REGISTER_CLASS(TimelineBindingsAsset);
REGISTER_CLASS(TimelineDirector);

namespace {

std::shared_ptr<Asset> ReadData(const std::string& address, std::string bytes) {
    return DataObject::Read(bytes, address);
}
const AssetReader g_clips(typeid(AnimationClip), ReadData);
const AssetReader g_cutScenes(typeid(TimelineBindingsAsset), ReadData);

}  // namespace

void TimelineDirector::Play() {
    Stop();
    _isPlaying = true;
    _time = 0;
    // Evaluate leaves out its lower bound, so starting from -1 lets clips with Start 0 begin; from
    // 0 they never would.
    Evaluate(-1, 0);
}

void TimelineDirector::Stop() {
    // The flag falls before Stopped is raised, so a handler may call Stop again without a second
    // event. Sounds are cleared first too, so a handler may call Play.
    if (!std::exchange(_isPlaying, false)) return;
    _sounds.clear();
    Stopped();
}

void TimelineDirector::OnUpdate() {
    if (!_isPlaying) return;
    // The old time is returned as the new one is stored: at 1.0 with a frame of 0.02 the step
    // covers 1.0 to 1.02. Steps meet without overlapping, so no clip begins twice.
    float from = std::exchange(_time, _time + static_cast<float>(Clock::DeltaTime()));
    Evaluate(from, _time);
    if (_time >= Playable.Seconds) Stop();
}

void TimelineDirector::Evaluate(float from, float to) {
    for (const TimelineTrack& track : Playable.Tracks) {
        if (track.Muted) continue;
        bool isShown = false;
        for (const TimelineClip& clip : track.Clips) {
            if (clip.Start > from && clip.Start <= to) Begin(track, clip);
            // A clip with Start 0.5 and Seconds 2 is over at 2.5. One with Seconds 0 is never over
            // here, and its sound stays until Stop.
            bool isOver = clip.Seconds > 0 && to >= clip.Start + clip.Seconds;
            if (isOver) _sounds.erase(&clip);
            isShown = isShown || (to >= clip.Start && !isOver);
        }
        auto bound = _bindings.find(track.Name);
        if (track.Kind == TimelineTrackKind::Activation && bound != _bindings.end() && bound->second)
            bound->second->SetActive(isShown);
    }
}

void TimelineDirector::Begin(const TimelineTrack& track, const TimelineClip& clip) {
    if (track.Kind == TimelineTrackKind::Audio) {
        AudioSource& sound = _sounds[&clip];
        sound.SetClip(clip.Sound);
        sound.Play();
        return;
    }
    // An animation clip tries its own file first, then the object's IPlaysTimelineClips, its
    // Skeleton and its ClipPlayer. The first one present takes it, and the later ones are not
    // asked.
    auto bound = _bindings.find(track.Name);
    if (track.Kind != TimelineTrackKind::Animation || bound == _bindings.end() || !bound->second) return;
    SceneObject& object = *bound->second;
    if (clip.Animation) {
        const Clip& motion = clip.Animation->Motion;
        Handle<ClipPlayer> player = object.GetOrAdd<ClipPlayer>();
        // The motion is added once per name, so a repeated clip does not make the player's list
        // grow.
        if (!player->Find(motion.Name)) player->Clips.push_back(motion);
        player->Play(motion.Name);
    } else if (Handle<IPlaysTimelineClips> own = object.Get<IPlaysTimelineClips>()) {
        own->PlayTimelineClip(clip.DisplayName);
    } else if (Handle<Skeleton> skeleton = object.Get<Skeleton>()) {
        skeleton->Play(clip.DisplayName, false);
    } else if (Handle<ClipPlayer> player = object.Get<ClipPlayer>()) {
        player->Play(clip.DisplayName);
    }
}

}  // namespace Game
