// Leads the player's first hours. Features tell it what has happened; it starts the lesson that waits for that, one at
// a time, and others ask whether it is busy before they show something of their own.
//
//     Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({"LevelSelectWindow"});
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Core/Value.h"
#include "Engine/Stage/SceneObject.h"
#include "Engine/Toolkit/UIObject.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Guide/Lessons.h"

namespace Game {

class GuideProfile;

// What goes with each thing that may have happened.
template <TriggerGuideType Type>
struct GuideParameterOf {
    using Is = std::vector<std::string>;  // a window's class and further words
};
template <>
struct GuideParameterOf<TriggerGuideType::EnterGameScene> {
    using Is = int;  // a level, a goal, a limit; 0: the running level
};
template <>
struct GuideParameterOf<TriggerGuideType::FinishDialogue> {
    using Is = int;  // the story
};
template <>
struct GuideParameterOf<TriggerGuideType::PassedGuide> {
    using Is = int;
};
template <>
struct GuideParameterOf<TriggerGuideType::ChangeSideNotComplate> {
    using Is = int;  // the dish group
};
template <>
struct GuideParameterOf<TriggerGuideType::CookingStepError> {
    using Is = std::vector<int>;  // the ingredients that were refused; the target is the place that refused them
};
template <>
struct GuideParameterOf<TriggerGuideType::ProductNotComplete> {
    using Is = std::vector<int>;  // the product's ingredients
};

// What the hand shall point at, when the step's own path can't say it.
struct GuidePointer {
    Handle<SceneObject> Object;
    Handle<UIObject> Part;

    GuidePointer() = default;
    GuidePointer(Handle<SceneObject> object) : Object(std::move(object)) {}  // NOLINT: converts
    GuidePointer(Handle<UIObject> part) : Part(std::move(part)) {}           // NOLINT: converts
    explicit operator bool() const { return Object || Part; }
};

class GuideManager : public Singleton<GuideManager>, public Object {
public:
    static constexpr int FirstForceGuideId = Lessons::FirstLook, MaxForceGuideId = -1;

    void Init();   // once, when the save is loaded
    void Reset();  // another save has taken its place

    // Starts the first lesson that waits for this; none while one is running. The callback comes when it has closed,
    // and never when none starts.
    template <TriggerGuideType Type>
    void CheckGuideTrigger(typename GuideParameterOf<Type>::Is what = {}, Callback callback = {},
                           GuidePointer at = {}) {
        Report(Type, Value(std::move(what)), std::move(callback), std::move(at));
    }

    bool IsInGuide() const { return _currentEntry != nullptr; }  // a step is being shown
    bool IsForceGuide() const { return _currentEntry && _currentEntry->IsForced(); }
    const GuideEntry* CurrentEntry() const { return _currentEntry; }
    int CurGuideTriggerId() const { return _curGuideTriggerId; }

    int GuideStep() const;  // of the first hour
    void SetGuideStep(int id);
    bool ForceGuideFinished() const;
    bool CheckGuideComplete(int id) const;
    bool CheckForceGuide(int id) const;
    bool CheckForceGuideFinishedById(int guideId) const;  // the first hour has passed this step
    bool CheckGuideIsPlayingById(int guideId) const { return _currentEntry && _currentEntry->Id == guideId; }
    bool CheckIsCookingStepErrorGuide() const;

    void Complete(int id, bool isSkip);  // as if it had been shown
    void ResetAGuide(int id);            // it may come again
    // At the start of the game: jumps to the scene that the next step of the first hour needs. False when none needs
    // one.
    bool CheckAndPreSetForceGuideScene();
    bool PreSetForceGuideScene(int id);

    // For the overlay.
    void Complete(bool isSkip);              // the step that is shown
    void Forget();                           // the same, as if it had never been shown
    void SetSeen(int trigger);               // the whole lesson: from now on it is only a reminder
    const GuideEntry* GetNextGuide() const;  // null after the last one
    void ShowNext(const GuideEntry& entry);
    void GiveGifts(const GuideEntry& step);        // once, also when the lesson is broken off and comes again
    bool HasUsedUp(const GuideEntry& step) const;  // the boosters that it gave, so there is nothing to try

private:
    using Rows = std::vector<const GuideEntry*>;
    void InitTriggerData();
    void Report(TriggerGuideType type, const Value& what, Callback callback, GuidePointer at);
    void Choose(TriggerGuideType type, const Rows& rows, const Value& what, const GuidePointer& at);
    bool KnowsAlready(const GuideEntry& row) const;
    void Remind(const GuideEntry& lesson, GuidePointer at);
    Task<> PlayTriggerGuideAsync(const GuideEntry* entry, GuidePointer at);
    void RecordStep(int id, bool isSkip);
    void CheckNextForceGuide(int finished);
    void CheckForceFailBack(int id);

    Handle<GuideProfile> _guideProfile;
    std::map<TriggerGuideType, Rows> _triggerGuideList;
    const GuideEntry* _currentEntry = nullptr;
    int _curGuideTriggerId = 0;
    Callback _triggerCallBack;
    bool _isInitialized = false;
};

inline GuideManager& Guides() {
    return GuideManager::Instance();
}

}  // namespace Game
