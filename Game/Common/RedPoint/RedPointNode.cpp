/*
 * Creates the three kinds of badges and keeps their lit state current. Init stores the parameter,
 * then SetEventType moves the node from its old subjects to the new ones and tests it at once.
 * Later announcements arrive at Notify, which redraws and tells the parent only when the state
 * flips. The timer and the bubble hook into DoAwake, and the timer also into ChangeRedPointState,
 * to fill in their texts.
 */
#include "Game/Common/RedPoint/RedPointNode.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(RedPointNodeBase);
UI_CLASS(RedPointNodeTimer);
UI_CLASS(RedPointNodeBubble);

Handle<RedPointNodeBase> RedPointFactory::CreateRedPoint(RedPointType redPointType) {
    switch (redPointType) {
        case RedPointType::Normal: return UIPackage::Create<RedPointNodeBase>("ui://CommonRedPointPackage/RedPoint");
        case RedPointType::BubbleTips:
            return UIPackage::Create<RedPointNodeBubble>("ui://CommonRedPointPackage/RedTip");
        case RedPointType::Countdown:
            return UIPackage::Create<RedPointNodeTimer>("ui://CommonRedPointPackage/RedTimer");
    }
    throw std::invalid_argument("There is no badge of the type " + EnumName(redPointType));
}

void RedPointNodeBase::Constructed() {
    _pointGroup = Need("Point");
    // Matches the initial _isNotice of false: Notify does nothing while the state is unchanged, so
    // it wouldn't hide the point.
    Hide();
}

void RedPointNodeBase::Init(RedPointEventType eventType, Value parameter) {
    // Must come before SetEventType, whose DoAwake and Notify already read the parameter.
    _parameter = std::move(parameter);
    SetEventType(eventType);
}

void RedPointNodeBase::SetEventType(RedPointEventType newEventType) {
    // Runs while _eventType still holds the old type, because the subjects to leave are looked up
    // by it.
    LeaveSubjects();
    _eventType = newEventType;
    DoAwake();
    Notify();
}

void RedPointNodeBase::LeaveSubjects() {
    for (SubjectType subject : RedPointEventUtil::GetSubjectTypeList(_eventType))
        RedPointEventSystem::Instance().DeregisterObserver(subject, {this, &RedPointNodeBase::Notify});
}

void RedPointNodeBase::DoAwake() {
    // Children report through their parent link, so a node that already has some needs no
    // subjects.
    if (!_childList.empty()) return;
    for (SubjectType subject : RedPointEventUtil::GetSubjectTypeList(_eventType))
        RedPointEventSystem::Instance().RegisterObserver(subject, {this, &RedPointNodeBase::Notify});
}

void RedPointNodeBase::Notify() {
    bool isLit = _childList.empty() ? RedPointEventUtil::CheckNoticState(_eventType, _parameter) : IsAnyChildLit();
    if (_isReachable && !_isReachable()) isLit = false;
    // Stops the climb as well: when one of two lit children goes dark, the parent is still lit and
    // its own parent hears nothing.
    if (isLit == _isNotice) return;
    _isNotice = isLit;
    ChangeRedPointState();
    if (_parentNode) _parentNode->Notify();
}

void RedPointNodeBase::OnlyWhile(std::function<bool()> isReachable) {
    _isReachable = std::move(isReachable);
    Notify();
}

void RedPointNodeBase::ReFreshNoticeState() {
    // Without children this turns the badge dark, since any_of is false for an empty list.
    _isNotice = IsAnyChildLit();
    ChangeRedPointState();
}

bool RedPointNodeBase::IsAnyChildLit() const {
    return std::any_of(_childList.begin(), _childList.end(),
                       [](const Handle<RedPointNodeBase>& child) { return child && child->IsNotice(); });
}

void RedPointNodeBase::AddChildList(const std::vector<Handle<RedPointNodeBase>>& children) {
    // Links downwards only. A child reports its changes to this node once SetParent was called on
    // it too.
    _childList.insert(_childList.end(), children.begin(), children.end());
}

void RedPointNodeBase::SetPointVisible(bool visible) {
    if (_pointGroup) _pointGroup->SetVisible(visible);
}

void RedPointNodeTimer::Constructed() {
    RedPointNodeBase::Constructed();
    _timerText = Need<UIText>("TimerText");
}

void RedPointNodeTimer::DoAwake() {
    RedPointNodeBase::DoAwake();
    // Matters when a badge that is already lit gets a new type: Notify then sees no change and
    // wouldn't restart the countdown.
    RefreshTimer();
}

void RedPointNodeTimer::ChangeRedPointState() {
    RedPointNodeBase::ChangeRedPointState();
    RefreshTimer();
}

void RedPointNodeTimer::UpdateTime(DateTime dateTime) {
    _parameter = dateTime;
    RefreshTimer();
}

DateTime RedPointNodeTimer::EndTime() const {
    if (const auto* time = _parameter.As<DateTime>()) return *time;
    // The function is asked anew at each refresh, so the end may move. An empty function or
    // another kind of value throws.
    if (const auto* get = _parameter.As<GetEndTime>(); get && *get) return (*get)();
    throw std::invalid_argument("the init parameter of RedPointTimer is must be a function or DateTime");
}

void RedPointNodeTimer::RefreshTimer() {
    if (!IsNotice()) return;
    DateTime end = EndTime();
    // An end at or before the Unix epoch starts no countdown and leaves the point as it is.
    if (end <= DateTime::FromUnix(0)) return;
    // Otherwise the earlier timer would hide the badge at the old end.
    Timer::Cancel(_timer);
    double secondsLeft = end - TimeKit::GetServerTimeUtc();
    // Only the view changes: IsNotice stays true, so a parent still counts this badge as lit.
    if (secondsLeft <= 0) return Hide();
    Show();  // an earlier countdown may have hidden it
    auto showTime = [this](double seconds) {
        _timerText->SetText(TimeKit::GetLeftTimeText(static_cast<int64_t>(seconds)));
    };
    showTime(secondsLeft);
    _timer = Timer::Register(secondsLeft, [this] { Hide(); },
                             {.OnUpdate = showTime, .UsesRealTime = true, .LinkedObject = this});
}

void RedPointNodeBubble::Constructed() {
    RedPointNodeBase::Constructed();
    _textBubble = Find<UIComponent>("Bubble");
    if (_textBubble) _bubbleText = _textBubble->Need<UIText>("BubbleTxt");
}

void RedPointNodeBubble::DoAwake() {
    constexpr float WideText = 165;
    RedPointNodeBase::DoAwake();
    if (!_bubbleText) return;
    _bubbleText->SetText(StringUtils::GetLocalizedString(_parameter.Or<std::string>("BUTTON_CLAIM")));
    // Measured after the text is set, since the width depends on the word: 165 or more selects
    // page 1, 164 page 0.
    _textBubble->SelectPage("BgCtr", _bubbleText->Width() >= WideText ? 1 : 0);
}

}  // namespace Game
