#include "Game/Common/Message/MessageManager.h"

namespace Game {

void MessageManager::RemoveMessage(LifeId receiver) {
    for (auto& [number, event] : _events) event.RemoveOf(receiver);
}

void MessageManager::RemoveMessage() {
    for (auto& [number, event] : _events) event.Clear();
}

}  // namespace Game
