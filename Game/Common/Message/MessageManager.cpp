/*
 * Keeps one event for each message number. EventOf creates a missing one, while sending goes
 * through FindEvent, so a message that nobody listens to leaves no entry behind.
 */
#include "Game/Common/Message/MessageManager.h"

namespace Game {

MessageManager::MessageManager() = default;
MessageManager::~MessageManager() = default;

EventBase& MessageManager::EventOf(uint64_t number) {
    return _events[number];
}
const EventBase* MessageManager::FindEvent(uint64_t number) const {
    auto found = _events.find(number);
    return found == _events.end() ? nullptr : &found->second;
}

void MessageManager::RemoveMessage(LifeId receiver) {
    for (auto& [number, event] : _events) event.RemoveOf(receiver);
}

void MessageManager::RemoveMessage() {
    for (auto& [number, event] : _events) event.Clear();
}

}  // namespace Game
