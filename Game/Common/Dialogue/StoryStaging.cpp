// The commands by which a story shows something. While the player skips, they only note down what would stand on the
// stage afterwards.
#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/StoryInProgress.h"
#include "Game/Common/Timeline/TimeLineController.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Dialogue/DialogueWindow.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/MainTown/HomeBuilding.h"
#include "Game/MainTown/TownBuilding.h"

namespace Game {

namespace {

// Counts an actor who is on his way to his seat, also when the window goes before he arrives.
class Entrance {
public:
    explicit Entrance(std::shared_ptr<int> count) : _count(std::move(count)) { ++*_count; }
    ~Entrance() { Arrive(); }
    void Arrive() {
        if (_count) --*std::exchange(_count, nullptr);
    }

private:
    std::shared_ptr<int> _count;
};

ActorEnterData* FindActor(SkippedStage& stage, const std::string& name) {
    auto found = std::ranges::find(stage.ActorEnter, name, &ActorEnterData::ActorName);
    return found == stage.ActorEnter.end() ? nullptr : &*found;
}
void RemoveActor(SkippedStage& stage, const std::string& name) {
    std::erase_if(stage.ActorEnter, [&](const ActorEnterData& actor) { return actor.ActorName == name; });
}

}  // namespace

Task<> DialogueManager::ActorEnter(std::string actorName, std::string leftOrRight, std::string mood, int seatIndex,
                                   std::string specialParam) {
    if (_story->IsOnBacking) co_return;
    if (_skipped) {
        _skipped->UpdateHighlightActor.reset();
        RemoveActor(*_skipped, actorName);
        _skipped->ActorEnter.push_back({actorName, leftOrRight, mood, seatIndex, specialParam});
        co_return;
    }
    auto entrance = std::make_shared<Entrance>(_story->ActorsEntering);
    if (auto stage = co_await CheckOpenDialogueWindow())
        co_await stage->ActorEnter(actorName, leftOrRight, mood, seatIndex, specialParam,
                                   [entrance] { entrance->Arrive(); });
}

Task<> DialogueManager::AllActorExit() {
    if (_skipped) {
        _skipped->ActorEnter.clear();
        _skipped->UpdateHighlightActor.reset();
    }
    if (_dialogueWindow) co_await _dialogueWindow->AllActorExit();
}

Task<> DialogueManager::ActorExit(std::string actorName) {
    if (_skipped) RemoveActor(*_skipped, actorName);
    if (_dialogueWindow) co_await _dialogueWindow->ActorExit(actorName);
}

Task<> DialogueManager::ChangeActorMood(std::string actorName, std::string mood) {
    if (_dialogueWindow && !_skipped) co_await _dialogueWindow->UpdateActorMood(actorName, mood);
}

void DialogueManager::ChangeActorOrientation(std::string actorName, std::string leftOrRight) {
    if (_dialogueWindow && !_skipped) _dialogueWindow->UpdateActorOrientation(actorName, leftOrRight);
}

Task<> DialogueManager::UpdateHighlightActor(std::string actorName, std::string mood) {
    if (_skipped)
        _skipped->UpdateHighlightActor = actorName;
    else if (_dialogueWindow)
        co_await _dialogueWindow->UpdateHighlightActor(actorName, mood);
}

Task<> DialogueManager::ChangeDirection(std::string actorName, std::string leftOrRight) {
    if (_skipped) {
        if (ActorEnterData* actor = FindActor(*_skipped, actorName)) actor->LeftOrRight = leftOrRight;
    } else if (_dialogueWindow) {
        co_await _dialogueWindow->ChangeDirection(actorName, leftOrRight);
    }
}

void DialogueManager::SetDialogueCanSkip(bool isCanSkip) {
    if (_dialogueWindow && !_skipped) _dialogueWindow->SetSkipButtonActive(isCanSkip);
}

Task<> DialogueManager::HideDialogueBox() {
    if (_dialogueWindow) co_await _dialogueWindow->HideDialogueBox();
}

Task<> DialogueManager::HideAll(bool canClickOtherWindow) {
    co_await CancelSkip(false);
    if (_dialogueWindow) co_await _dialogueWindow->HideAll(canClickOtherWindow);
}

Task<> DialogueManager::ShowLetterBox() {
    if (_story->IsOnBacking) co_return;
    if (auto stage = co_await CheckOpenDialogueWindow()) co_await stage->ShowLetterBox();
}
Task<> DialogueManager::HideLetterBox() {
    if (_dialogueWindow) co_await _dialogueWindow->HideLetterBox();
}

Task<> DialogueManager::ShowBackground(std::string name, bool isOnlyRecapsShow) {
    if (_story->IsOnBacking || (isOnlyRecapsShow && !_isDialogueRecaps)) co_return;
    if (_skipped)
        _skipped->ShowBackground = {name, isOnlyRecapsShow};
    else
        co_await ShowBackgroundByShowSkipped(name, isOnlyRecapsShow);
}
Task<> DialogueManager::ShowBackgroundByShowSkipped(std::string name, bool isOnlyRecapsShow) {
    if (isOnlyRecapsShow && !_isDialogueRecaps) co_return;
    if (auto stage = co_await CheckOpenDialogueWindow()) co_await stage->ShowBackground(name);
}
void DialogueManager::HideBackground() {
    if (_skipped) _skipped->ShowBackground.reset();
    if (_dialogueWindow) _dialogueWindow->HideBackground();
}

Task<> DialogueManager::ShowIllustration(std::string illustrationName) {
    if (_story->IsOnBacking) co_return;
    if (_skipped)
        _skipped->ShowIllustration = illustrationName;
    else if (auto stage = co_await CheckOpenDialogueWindow())
        co_await stage->ShowIllustration(illustrationName);
}
void DialogueManager::HideIllustration() {
    if (_skipped) _skipped->ShowIllustration.clear();
    if (_dialogueWindow) _dialogueWindow->HideIllustration();
}

// After a skip only the animation that goes on is worth showing.
Task<> DialogueManager::ShowAnimation(std::string objectName, std::string animationName, bool isLoop,
                                      std::string nextAnimationName, bool nextIsLoop) {
    if (_story->IsOnBacking) co_return;
    if (_skipped) {
        if (nextAnimationName.empty())
            _skipped->ShowAnimation = {objectName, animationName, isLoop};
        else
            _skipped->ShowAnimation = {objectName, nextAnimationName, nextIsLoop};
    } else if (auto stage = co_await CheckOpenDialogueWindow()) {
        co_await stage->ShowAnimation(objectName, animationName, isLoop, nextAnimationName, nextIsLoop, true);
    }
}
Task<> DialogueManager::ShowAnimationByShowSkipped(std::string objectName, std::string animationName, bool isLoop,
                                                   bool isShowLetterBox) {
    if (auto stage = co_await CheckOpenDialogueWindow())
        co_await stage->ShowAnimation(objectName, animationName, isLoop, "", true, isShowLetterBox);
}
void DialogueManager::HideAnimation() {
    if (_skipped) _skipped->ShowAnimation.reset();
    if (_dialogueWindow) _dialogueWindow->HideAnimation();
}

Task<> DialogueManager::ShowItemBubble(std::string name) {
    if (_story->IsOnBacking) co_return;
    if (_skipped)
        _skipped->ShowItemBubble = name;
    else if (auto stage = co_await CheckOpenDialogueWindow())
        co_await stage->ShowItemBubble(name);
}
void DialogueManager::HideItemBubble() {
    if (_skipped) _skipped->ShowItemBubble.clear();
    if (_dialogueWindow) _dialogueWindow->HideItemBubble(false);
}

Task<> DialogueManager::ShowPhoneBackground(std::string phoneBgName, std::string leftOrRight) {
    if (_story->IsOnBacking) co_return;
    if (_skipped)
        _skipped->ShowPhoneBackground = {phoneBgName, leftOrRight};
    else if (auto stage = co_await CheckOpenDialogueWindow())
        co_await stage->ShowPhoneBackground(phoneBgName, leftOrRight);
}
void DialogueManager::HidePhoneBackground() {
    if (_skipped) _skipped->ShowPhoneBackground.reset();
    if (_dialogueWindow) _dialogueWindow->HidePhoneBackground();
}

Task<> DialogueManager::ShowPhone(std::string phoneAvatarName, std::string displayName, std::string specialParam) {
    if (_story->IsOnBacking || _skipped) co_return;
    if (auto stage = co_await CheckOpenDialogueWindow())
        co_await stage->ShowPhone(phoneAvatarName, displayName, specialParam);
}
void DialogueManager::HidePhone() {
    if (_dialogueWindow) _dialogueWindow->HidePhone();
}

Task<> DialogueManager::ShowBlackCurtain(std::string title) {
    if (_story->IsOnBacking || _skipped) co_return;
    if (auto stage = co_await CheckOpenDialogueWindow()) co_await stage->ShowBlackCurtain(title);
}
// A curtain that fell before the skip must rise all the same.
Task<> DialogueManager::HideBlackCurtain() {
    if (_dialogueWindow) co_await _dialogueWindow->HideBlackCurtain();
}

// One that is played twice sounds twice, and all of them end with the story.
Task<> DialogueManager::PlaySound(std::string soundName, bool isLoop) {
    if (_story->IsOnBacking || _skipped) co_return;
    std::optional<SoundEffect> sound = EnumValue<SoundEffect>(soundName);
    if (!sound) {
        DebugLogError("播放声音失败，没有找到声音枚举 soundName = " + soundName);
        co_return;
    }
    auto playing = std::make_unique<SoundLoop>();
    playing->Play(*sound, {.IsLoop = isLoop});
    _story->Sounds.emplace_back(soundName, std::move(playing));
}

void DialogueManager::StopSound(std::string soundName) {
    auto& sounds = _story->Sounds;
    auto newest = std::ranges::find_if(sounds.rbegin(), sounds.rend(),
                                       [&](const auto& sound) { return sound.first == soundName; });
    if (newest == sounds.rend())
        return DebugLogError("停止播放声音失败，没有找到正在播放的剧情声音 soundName = " + soundName);
    sounds.erase(std::next(newest).base());
}

Task<> DialogueManager::ShowTimeLine(int id, bool awaitPlayComplete) {
    if (_isDialogueRecaps) co_return;
    co_await CancelSkip(false);
    Handle<SceneObject> director = SceneObject::FindActive("TimeLineDirector");
    Handle<TimeLineController> timeline = director ? director->Get<TimeLineController>() : nullptr;
    if (!timeline) co_return;
    co_await CheckOpenDialogueWindow();
    if (timeline) co_await timeline->PlayTimeLine(id, awaitPlayComplete);
}

Task<> DialogueManager::SkippableWait(float waitTime) {
    const double end = Clock::Time() + waitTime;
    while (!_skipped && Clock::Time() < end) co_await NextFrame();
}

// The town's camera

Task<> DialogueManager::MoveCameraToTargetById(int id) {
    if (_isDialogueRecaps) co_return;
    Handle<SceneObject> town = SceneObject::FindActive("TownRoot");
    if (!town) {
        DebugLogError("调用剧情移动镜头，但是场景找不到 TownRoot 对象");
        co_return;
    }
    Handle<SceneObject> target;
    for (const auto& home : town->GetAllInChildren<HomeBuilding>(true))
        if (!target && home->BuildingId == id) target = home->Center();
    for (const auto& building : town->GetAllInChildren<TownBuilding>(true))
        if (!target && building->BuildingId == id) target = building->Center();
    if (target) co_await MoveCamera(target->Position());
}
Task<> DialogueManager::MoveCameraToTargetByName(std::string name) {
    if (_isDialogueRecaps) co_return;
    if (Handle<SceneObject> target = SceneObject::FindActive(name)) co_await MoveCamera(target->Position());
}
Task<> DialogueManager::MoveCameraToPosition(float x, float y) {
    if (!_isDialogueRecaps) co_await MoveCamera({x, y, 0});
}

Task<> DialogueManager::MoveCamera(Vec3 target) {
    constexpr float UnitsPerSecond = 30;
    co_await CheckOpenDialogueWindow();
    Handle<CameraController> camera = CameraController::Instance();
    if (!camera) co_return;
    const float duration = camera->Get2dDistanceFromTarget(target) / UnitsPerSecond;
    camera->MoveToTarget(target, duration);
    co_await Seconds(duration);
}

Task<> DialogueManager::ChangeCameraSize(float size) {
    constexpr float Duration = 0.5f;
    if (_isDialogueRecaps) co_return;
    co_await CheckOpenDialogueWindow();
    Handle<CameraController> camera = CameraController::Instance();
    if (!camera) co_return;
    camera->ZoomToValue(size, Duration);
    co_await Seconds(Duration);
}

// Pictures

std::string DialogueManager::GetPackageName(const std::string& assetName) {
    size_t last = assetName.rfind('_');
    if (last == std::string::npos || last == 0)
        throw std::invalid_argument("the story picture " + assetName + " names no package; call it like Bg_Home_01");
    size_t before = assetName.rfind('_', last - 1);
    return "DialogueExtend" + (before == std::string::npos ? assetName : assetName.substr(before + 1)) + "Package";
}

Task<std::string> DialogueManager::CreateAsset(std::string assetName) {
    std::string package = GetPackageName(assetName);
    co_await ToolkitUtils::AddPackage("UI/", package);
    co_return "ui://" + package + "/" + assetName;
}

}  // namespace Game
