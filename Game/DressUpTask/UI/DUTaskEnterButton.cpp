/*
 * Keeps the town's styling button in step with the tasks and opens the system for the first time.
 * The registered messages and InitUI end in CheckPlayButtonAnim, which takes the look from the
 * lock and the profile and decides on the sound. The first opening is a chain of its own:
 * ShowUnlock starts Unlock, which hands BeginFirstTask to the dialogue trigger as its callback.
 */
#include "Game/DressUpTask/UI/DUTaskEnterButton.h"

#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DressUp/DressUpMessages.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/DressUpTask/StylingMessages.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

UI_CLASS(DUTaskEnterButton);

void DUTaskEnterButton::InitData(int systemId, Callback clickAction, bool checkUnlock, std::string lockTipTxt) {
    SystemButton::InitData(systemId, std::move(clickAction), checkUnlock, std::move(lockTipTxt));
    Profile<DressUpTaskProfile>()->CheckResetDailyTasksData();
    using namespace MessageKey;
    Messages().RegisterMessage(DressUpTask_MainWindowOnClose, *this, [this] { CheckPlayButtonAnim(Sound::Allowed); });
    Messages().RegisterMessage(DressUpTask_EnterShowNewTaskTips, *this,
                               [this] { CheckPlayButtonAnim(Sound::Allowed); });
    Messages().RegisterMessage(DressUpShop_OnClose, *this, [this] {  // the closet may now suffice for somebody
        Profile<DressUpTaskProfile>()->CheckNewSystemTask();
        CheckPlayButtonAnim(Sound::Allowed);
    });
    Messages().RegisterMessage(Dialogue_End, *this, [this] { CheckPlayButtonAnim(Sound::None); });
}
void DUTaskEnterButton::InitUI() {
    UIObject::OnClick.Set(this, [this] { OnClick(); });
    SetVisible(IsUnlock());
    CheckPlayButtonAnim(Sound::None);
}

// The lock goes before the tasks. After it only the least status counts: New gives "work",
// Finished "idle", and whatever else "done".
const char* DUTaskEnterButton::StatusAnimation() const {
    const DressUpTaskStatus least = Profile<DressUpTaskProfile>()->QueryTaskMinStatus();
    if (!IsUnlock() || least == DressUpTaskStatus::Finished) return "idle";
    return least == DressUpTaskStatus::New ? "work" : "done";
}

void DUTaskEnterButton::CheckPlayButtonAnim(Sound sound) {
    Handle<DressUpTaskProfile> tasks = Profile<DressUpTaskProfile>();
    const std::string status = StatusAnimation();
    SelectPage("Status", status);
    // The ring is left alone while it plays, so several messages in a row don't start it anew.
    if (status != "work")
        Transition("Ring").Stop();
    else if (!Transition("Ring").IsPlaying())
        Transition("Ring").Play({}, -1);
    const bool isNew = IsUnlock() && tasks->IsNeedShowNewTaskTips && status == "work";
    // None stays silent, and Forced sounds even without news. Allowed needs an open system, a
    // pending tip and "work"; a silent call returns before ShowNewTaskTips and so leaves the tip
    // pending.
    if (sound != Sound::Forced && !(sound == Sound::Allowed && isNew)) return;
    PlaySound(SoundEffect::DUTaskPhone);
    tasks->ShowNewTaskTips();
}

void DUTaskEnterButton::ShowUnlock() {
    if (IsCanUnlock()) Unlock().Detach();
}
Task<> DUTaskEnterButton::Unlock() {
    Profile<SystemProfile>()->Unlock(SystemId());
    SetVisible(true);
    CheckPlayButtonAnim(Sound::Forced);
    // Lives in the coroutine's frame, so the hold lasts through the ringing and ends with the
    // function.
    TouchHold hold;
    IsPlayingUnlockAnim = true;
    constexpr float Ringing = 1.5f;
    // Begun at once, it is told later should the game end while the phone rings: a system opens only once.
    DialogueManager::Instance()->CheckDialogueTrigger<TriggerDialogueType::CustomCondition>(
        "DressUpTaskUnlock",
        [self = Handle<DUTaskEnterButton>(this)] {
            // The dialogue may call back after the button is gone.
            if (self) self->BeginFirstTask().Detach();
        },
        Ringing);
    co_await Seconds(Ringing);
    IsPlayingUnlockAnim = false;
}
Task<> DUTaskEnterButton::BeginFirstTask() {
    TouchHold hold;
    SelectPage("Status", "idle");
    co_await Milliseconds(800);
    // Before the ring, so that the status it reads already counts the first client.
    Profile<DressUpTaskProfile>()->CheckNewSystemTask();
    CheckPlayButtonAnim(Sound::Forced);
    GuideManager::Instance().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"DUTaskEnterButton"});
}

}  // namespace Game
