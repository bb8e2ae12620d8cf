// A badge: lit on a button while there is something behind it for the player. It checks that whenever one of its
// subjects is announced, and when Notify is called. A badge with children is lit while one of them is.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Engine/Core/Value.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/RedPoint/RedPointEventType.h"
#include "Game/Common/TimeCore/Timer.h"

namespace Engine {
class UIText;
}

namespace Game {

ENUM(RedPointType, Normal, BubbleTips, Countdown)

class RedPointNodeBase : public UIComponent {
public:
    void Init(RedPointEventType eventType, Value parameter);
    void SetEventType(RedPointEventType newEventType);  // stands for something else from now on
    virtual void Notify();
    void OnlyWhile(std::function<bool()> isReachable);  // else it isn't lit, whatever waits there
    void ReFreshNoticeState();  // from its children alone, without telling its parent

    void AddChild(const Handle<RedPointNodeBase>& child) { _childList.push_back(child); }
    void AddChildList(const std::vector<Handle<RedPointNodeBase>>& children);
    void SetParent(const Handle<RedPointNodeBase>& parent) { _parentNode = parent; }

    bool IsNotice() const { return _isNotice; }  // lit
    void Show() { SetPointVisible(true); }       // these two only change what is seen
    void Hide() { SetPointVisible(false); }

protected:
    void Constructed() override;
    virtual void DoAwake();
    virtual void ChangeRedPointState() { SetPointVisible(_isNotice); }

    Value _parameter;

private:
    void SetPointVisible(bool visible);
    void LeaveSubjects();
    bool IsAnyChildLit() const;

    RedPointEventType _eventType = RedPointEventType::None;
    Handle<UIObject> _pointGroup;
    std::vector<Handle<RedPointNodeBase>> _childList;
    Handle<RedPointNodeBase> _parentNode;
    std::function<bool()> _isReachable;
    bool _isNotice = false;
};

// With the time that is left. Its parameter is the end, as a DateTime or a function that gives one.
class RedPointNodeTimer : public RedPointNodeBase {
public:
    using GetEndTime = std::function<DateTime()>;
    void UpdateTime(DateTime dateTime);

protected:
    void Constructed() override;
    void DoAwake() override;
    void ChangeRedPointState() override;

private:
    void RefreshTimer();
    DateTime EndTime() const;
    Handle<UIText> _timerText;
    TimerRef _timer;
};

// With a word beside the point. Its parameter is the word's key.
class RedPointNodeBubble : public RedPointNodeBase {
protected:
    void Constructed() override;
    void DoAwake() override;

private:
    Handle<UIComponent> _textBubble;
    Handle<UIText> _bubbleText;
};

namespace RedPointFactory {
Handle<RedPointNodeBase> CreateRedPoint(RedPointType redPointType);  // absent when its package has no such badge
}

}  // namespace Game
