/*
 * Creates badges, attaches them to their parent component, and keeps for each subject the
 * listeners to call when it is announced. A node enters itself in these lists while its own Init
 * runs, so a later NotifySubject leads back to its Notify.
 */
#include "Game/Common/RedPoint/RedPointEventSystem.h"

namespace Game {

Handle<RedPointNodeBase> RedPointEventSystem::Init(RedPointEventType eventType, const Handle<UIComponent>& parent,
                                                   RedPointType redPointType, float offsetX, float offsetY,
                                                   Value parameter) {
    if (!parent || parent->IsDisposed()) return nullptr;
    Handle<RedPointNodeBase> node = RedPointFactory::CreateRedPoint(redPointType);
    if (!node) return nullptr;
    parent->Add(node);
    // A parent 300 wide with the default offsets puts the badge at x 190, y -40.
    node->SetPosition({parent->Width() + offsetX, offsetY});
    node->Init(eventType, std::move(parameter));
    return node;
}

void RedPointEventSystem::RegisterObserver(SubjectType subjectType, Listener<> observer) {
    _gameEvents[subjectType].Add(std::move(observer));
}

void RedPointEventSystem::DeregisterObserver(SubjectType subjectType, const Listener<>& observer) {
    _gameEvents[subjectType].Remove(observer);
}

void RedPointEventSystem::NotifySubject(SubjectType subjectType) {
    // A plain find leaves no empty entry behind for a subject that nobody observes.
    if (auto found = _gameEvents.find(subjectType); found != _gameEvents.end()) found->second();
}

}  // namespace Game
