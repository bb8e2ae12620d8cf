// Puts badges on buttons and brings them the news. Whoever changes what a badge may stand for announces it:
//
//     _mailRedPoint = badges.Init(RedPointEventType::MainMailBtn, _btnMail);
//     RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_MainMailBtn);
#pragma once

#include <unordered_map>

#include "Engine/Core/Event.h"
#include "Game/Common/RedPoint/RedPointNode.h"
#include "Game/Common/Utilities/Singleton.h"

namespace Game {

class RedPointEventSystem : public Singleton<RedPointEventSystem> {
public:
    // The offsets count from the parent's upper right corner. Absent when the parent is gone.
    Handle<RedPointNodeBase> Init(RedPointEventType eventType, const Handle<UIComponent>& parent,
                                  RedPointType redPointType = RedPointType::Normal, float offsetX = -110,
                                  float offsetY = -40, Value parameter = {});

    void RegisterObserver(SubjectType subjectType, Listener<> observer);
    void DeregisterObserver(SubjectType subjectType, const Listener<>& observer);
    void NotifySubject(SubjectType subjectType);
    void Release() { _gameEvents.clear(); }

private:
    std::unordered_map<SubjectType, Event<>> _gameEvents;
};

}  // namespace Game
