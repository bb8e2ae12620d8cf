/*
 * Loads a numbered cut-scene, ties its tracks to scene objects and has a TimelineDirector play it.
 * Messages tell the rest of the game about the camera position, the start and the end. The end
 * comes from the director's Stopped event, which carries no id, so _currentTimeLineId must keep
 * the running one's id until that event has fired.
 */
#include "Game/Common/Timeline/TimeLineController.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueTimelineConfig.h"
#include "Game/Common/Dialogue/DialogueWindowMessages.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Timeline/TimelineMessages.h"

namespace Game {

REGISTER_CLASS(TimeLineController);

namespace {

// Objects that a cut-scene lets appear are hidden before it, and only hidden ones' parents can be found by name.
Handle<SceneObject> FindInScene(const std::string& path) {
    if (Handle<SceneObject> found = SceneObject::FindActive(path)) return found;
    // For "Root/Rud" this finds the active "Root" and then looks for "Rud" below it. A path
    // without a slash has no parent to go through and gives null, which the director passes over.
    size_t slash = path.find('/');
    Handle<SceneObject> root = slash == std::string::npos ? nullptr : SceneObject::FindActive(path.substr(0, slash));
    return root ? root->Find(path.substr(slash + 1)) : nullptr;
}

}  // namespace

void TimeLineController::OnCreate() {
    if (!Director) Director = GetObject().GetOrAdd<TimelineDirector>();
    Director->Stopped.Add(this, &TimeLineController::DirectorComplete);
    // The player may leave a story at any time; its cut-scene ends with it.
    Messages().RegisterMessage(MessageKey::Dialogue_CompleteAndCloseDialogueWindowFinished, LifeId(this),
                               [this](int) { Director->Stop(); });
}

void TimeLineController::DirectorComplete() {
    Messages().DispatchMessage(MessageKey::TimeLine_Complete, _currentTimeLineId);
}

Task<> TimeLineController::PlayTimeLine(int id, bool awaitPlayComplete) {
    // A running cut-scene goes on while this loads, and also when the asset turns out to be
    // missing.
    auto asset = co_await AssetsManager::Instance().LoadScriptTableObjectAsync<TimelineBindingsAsset>(
        "Assets/Game/Dialogue/Timelines/BindingsAsset/Cinematics_" + std::to_string(id) + "_bindings");
    if (!asset) {
        Log::Error("TimeLine 资源不存在 id = " + std::to_string(id));
        co_return;
    }
    Director->Stop();  // its end is told with its own id
    _currentTimeLineId = id;
    // This must follow Stop: the director keys its sounds by the addresses of clips in Playable,
    // which Bind replaces.
    Bind(*asset);
    if (const DialogueTimelineEntry* entry = Config<DialogueTimelineConfig>().QueryById(id))
        Messages().DispatchMessage(MessageKey::TimeLine_InitCameraPos, entry->CameraPos);
    // Play evaluates time 0 at once, so a sound that starts at 0 would be heard if muting came
    // later.
    MuteAudio();
    Director->Play();
    Messages().DispatchMessage(MessageKey::TimeLine_Start, id);
    if (awaitPlayComplete) co_await Milliseconds(static_cast<int>(Director->Playable.Seconds * 1000));
}

void TimeLineController::Bind(const TimelineBindingsAsset& asset) {
    Director->Playable = asset.PlayableAsset;
    Director->ClearBindings();
    // Objects are looked up once, here. The old bindings are cleared first because a track name
    // used again would otherwise still reach the earlier cut-scene's object.
    for (const BindingAsset& binding : asset.Bindings) Director->Bind(binding.Key, FindInScene(binding.BindingPath));
}

void TimeLineController::MuteAudio() {
    bool isMuted = !Profile<GameSettingProfile>()->SoundEffectEnabled;
    // The name decides, not the track's Kind, and the asset's own Muted value is overwritten
    // either way.
    for (TimelineTrack& track : Director->Playable.Tracks)
        if (track.Name.find("Audio") != std::string::npos) track.Muted = isMuted;
}

}  // namespace Game
