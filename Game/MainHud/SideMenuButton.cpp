/*
 * Puts an entry's icon in place and runs its countdown. InitUI ends with RefreshUI, which by
 * default starts the countdown, so the end time should be set by then. A timer renews the text
 * every second; once the time has passed, it stops, the zero text appears and TimeEndAction
 * follows.
 */
#include "Game/MainHud/SideMenuButton.h"

#include "Engine/Core/Guard.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

void SideMenuButton::Constructed() {
    _baseNode = Need<UIComponent>("BaseNode");
    _render = _baseNode->Need("Render");
    _textCountDown = _baseNode->Need("TextCountDown");
}

std::string SideMenuButton::IconAddress(const std::string& iconName) {
    return "Assets/Game/Common/Prefabs/ActivityIcon/" + iconName + ".prefab";
}

Task<> SideMenuButton::InitUI(std::string iconName) {
    Handle<SceneObject> icon = co_await UIHolder::Put(IconAddress(iconName), _render);
    if (icon) _entryAni = icon->GetInChildren<SkeletalAnimation>();
    RefreshUI();
}

void SideMenuButton::PlayIcon(const std::string& animation) {
    if (_entryAni) _entryAni->PlaySkeletonAnim(animation, true);
}

void SideMenuButton::ShowText(std::string text) {
    _textCountDown->SetText(std::move(text));
}

void SideMenuButton::ShowCountDown() {
    // A refresh may come while a timer runs; without this, two would tick.
    StopCountDown();
    SetCountDownText();
    // The call above has dealt with a time that has passed, so no timer may start.
    if (TimeKit::GetTimeSpanByDate(_endTime, _useLocalTime) <= 0) return;
    _timerCountDown = Timer::Register(1, [this] { SetCountDownText(); },
                                      {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
}

// What follows the end may find a time that has passed too, and would begin again without end.
void SideMenuButton::SetCountDownText() {
    double left = TimeKit::GetTimeSpanByDate(_endTime, _useLocalTime);
    if (left > 0) return ShowText(TimeKit::GetLeftTimeText(static_cast<int64_t>(left)));
    StopCountDown();
    ShowText(NoTimeLeft());
    if (std::exchange(_isAtEnd, true)) return;
    // TimeEndAction may remove the entry itself, hence the handle: the flag is reset only if the
    // entry still exists.
    AtScopeEnd done([entry = Handle<SideMenuButton>(this)] {
        if (entry) entry->_isAtEnd = false;
    });
    TimeEndAction();
}

std::string SideMenuButton::NoTimeLeft() {
    return StringUtils::GetLocalizedString("TIME_TIPS_M", 0) + " " + StringUtils::GetLocalizedString("TIME_TIPS_S", 0);
}

}  // namespace Game
