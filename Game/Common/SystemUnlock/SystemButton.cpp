/*
 * Ties a button to a system that may still be locked: it lays a lock over the button, chooses what
 * a tap does and plays the unlocking. Whether the system is unlocked stands in its profile entry
 * and not in the button, so each check asks that entry. InitData has to run before InitUI, which
 * draws the lock by it. ShowUnlock changes the profile first and lets the button follow, with or
 * without the animation.
 */
#include "Game/Common/SystemUnlock/SystemButton.h"

#include <charconv>

#include "Engine/Core/Guard.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/SystemUnlockMessages.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Find/GuildUnlockWindow.h"
#include "Game/Restaurant/Model/LevelConfig.h"

namespace Game {

UI_CLASS(SystemButton);

namespace {

constexpr const char* UnlockEffect = "Assets/Game/Effects/Effect_UI_BtnUnlock.prefab";
constexpr std::string_view DialogueFinished = "DialogueFinished";

// "DialogueFinished_1801001"
bool IsConditionMet(const std::string& conditions) {
    // Conditions that don't name a dialogue count as met. Otherwise the digits after the first
    // underscore are the id, 1801001 in the example; without an underscore or digits it stays 0.
    if (conditions.find(DialogueFinished) == std::string::npos) return true;
    size_t underscore = conditions.find('_');
    int dialogueId = 0;
    if (underscore != std::string::npos)
        std::from_chars(conditions.data() + underscore + 1, conditions.data() + conditions.size(), dialogueId);
    return Profile<DialogueProfile>()->IsCompleted(dialogueId);
}

}  // namespace

void SystemButton::Initialize(int systemId, Callback clickAction, bool checkUnlock, std::string lockTipTxt) {
    InitData(systemId, std::move(clickAction), checkUnlock, std::move(lockTipTxt));
    InitUI();
}

void SystemButton::InitData(int systemId, Callback clickAction, bool checkUnlock, std::string lockTipTxt) {
    _systemId = systemId;
    _clickAction = std::move(clickAction);
    const SystemUnlockConfig& systems = Config<SystemUnlockConfig>();
    Handle<SystemProfile> profile = Profile<SystemProfile>();
    _unlockLvlId = systems.GetUnlockLevelUId(systemId);
    _entity = profile->FindOrCreateEntryById(systemId);

    // The caller's text comes first, then the album's own, then one with the level and the
    // system's name. If none applies the text stays empty, and a tap on the locked button shows no
    // tip.
    _lockTipTxt = std::move(lockTipTxt);
    if (_lockTipTxt.empty() && systemId == Systems::Album)
        _lockTipTxt = StringUtils::GetLocalizedText("TIPS_LOCKED");
    else if (_lockTipTxt.empty() && _unlockLvlId > 0)
        _lockTipTxt =
            StringUtils::GetLocalizedString("UNLOCK_FEATURES_TIPS", Config<LevelConfig>().GetCityLvlById(_unlockLvlId),
                                            systems.GetSystemName(systemId));

    // A level of -1 unlocks the system at once, whatever checkUnlock says and without a look at
    // the conditions. The next line then does nothing more, as CheckCanUnlock is false for an
    // unlocked system.
    if (!IsUnlock() && _unlockLvlId == -1) profile->Unlock(systemId);
    if (checkUnlock && CheckCanUnlock()) profile->Unlock(systemId);
    CheckAchievementSystemUnlock();
}

bool SystemButton::IsUnlock() const {
    return _entity && _entity->IsUnLock;
}

// False once the system is unlocked, so a second call of ShowUnlock ends without playing anything
// again.
bool SystemButton::CheckCanUnlock() const {
    const SystemUnlockConfig& systems = Config<SystemUnlockConfig>();
    return !IsUnlock() && systems.GetFlag(_systemId) && systems.CheckUnlock(_systemId) &&
           IsConditionMet(systems.GetUnlockConditions(_systemId));
}

// The achievements follow the daily tasks: only the button of the daily tasks gets past the first
// check, and only when it is unlocked itself. It is therefore called again after each unlocking.
void SystemButton::CheckAchievementSystemUnlock() {
    constexpr int Achievements = Systems::Achievements;
    if (_systemId != Systems::DailyTasks || !IsUnlock()) return;
    Handle<SystemProfile> profile = Profile<SystemProfile>();
    if (!profile->QuerySystemIsUnlockById(Achievements) && Config<SystemUnlockConfig>().CheckUnlock(Achievements))
        profile->Unlock(Achievements);
}

void SystemButton::InitUI() {
    UIObject::OnClick.Set(this, [this] { OnClick(); });
    // A second Initialize would otherwise put another lock on top of the first.
    if (_lockNode) _lockNode->Dispose();
    if (IsUnlock()) return;
    _lockNode = UIPackage::Create<UIComponent>("ui://CommonResUIPackage/CompLock");
    if (!_lockNode) return;
    Add(_lockNode);
    // Fits the lock to the button's height: a button of 120 and a lock of 80 give a scale of 1.5.
    // A lock without height keeps its scale, as there is nothing to divide by.
    if (_lockNode->Height() > 0) _lockNode->SetScale(Height() / _lockNode->Height());
    if (Handle<UIObject> lock = _lockNode->Find("Lock")) lock->SetVisible(false);
}

void SystemButton::OnClick() {
    if (IsUnlock()) {
        if (_clickAction) _clickAction();
    } else if (_systemId == Systems::Guild) {
        Windows().Open<GuildUnlockWindow>().Detach();
    } else if (_lockTipTxt.find_first_not_of(" \t\r\n") != std::string::npos) {
        Messages().DispatchMessage(MessageKey::SystemButon_ShowLockTips, _lockTipTxt, this);
    }
}

// Only takes the lock away; to bring one back, InitUI has to run again.
void SystemButton::ForceRefreshUnlockState() {
    if (IsUnlock() && _lockNode) _lockNode->SetVisible(false);
}

void SystemButton::ShowUnlock() {
    if (!CheckCanUnlock()) return;
    Profile<SystemProfile>()->Unlock(_systemId);
    Handle<UIComponent> list = Parent();
    // Nobody would see the animation of a button that is scrolled out of view, so it only changes
    // its state, without holding the touch.
    if (list && list->Scroll() && !list->Scroll()->IsInView(*this)) {
        ForceRefreshUnlockState();
        CheckAchievementSystemUnlock();
        return;
    }
    PlayUnlock().Detach();
}

Task<> SystemButton::PlayUnlock() {
    // A local of the coroutine, so it lasts for the whole animation and goes even if a step
    // throws.
    TouchHold hold;
    IsPlayingUnlockAnim = true;
    Handle<SceneObject> effect;
    // Without a lock, or a holder in it, there is no effect and the handle stays empty, hence the
    // check before Destroy.
    if (Handle<UIHolder> holder = _lockNode ? _lockNode->Find<UIHolder>("GraphEffect") : nullptr)
        effect = co_await ToolkitUtils::CreateObjectToGoWrapper(UnlockEffect, holder, 60);
    TrySetActive(effect, false);

    if (Pivot() == Vec2{} && !IsPivotAnchor()) SetPivot({0.5f, 0.5f});  // grows around its middle
    // Kept so that the button returns to its own scale and not to 1: from 0.8 it grows to 1.2 and
    // goes back to 0.8.
    Vec2 scale = Scale();
    auto scaleTo = [this](Vec2 to) {
        Tween::To<Vec2>(
            this, [this] { return Scale(); }, [this](Vec2 now) { SetScale(now); }, to, 0.2f);
    };
    scaleTo(scale * 1.5f);
    // The effect starts halfway through the growth of 0.2 seconds. The button shrinks again at 700
    // ms, together with the lock's transition, which has 800 ms until the effect goes; the waits
    // add up to 1.7 seconds.
    co_await Milliseconds(100);
    TrySetActive(effect, true);
    co_await Milliseconds(600);
    scaleTo(scale);
    if (_lockNode) _lockNode->Transition("Show").Play();
    co_await Milliseconds(800);
    if (effect) effect->Destroy();
    co_await Milliseconds(200);

    IsPlayingUnlockAnim = false;
    // The profile has been unlocked since before the animation; the lock goes only now, so that
    // its transition could be seen.
    ForceRefreshUnlockState();
    CheckAchievementSystemUnlock();
}

}  // namespace Game
