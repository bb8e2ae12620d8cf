#include "Game/Common/Message/MessageManager.h"

#include "Engine/Core/Names.h"

namespace Game {

std::string MessageParts::ReadableTypes(std::initializer_list<const std::type_info*> types) {
    std::string text = "(";
    for (const std::type_info* type : types) {
        if (text.size() > 1) text += ", ";
        text += ReadableName(*type);
    }
    return text + ")";
}

void MessageManager::RefuseTypes(MessageKey key, const MessageParts::Channel& channel, const std::string& other) {
    throw std::invalid_argument("Listeners of " + std::string(NameOf(key)) + " take " + channel.Describe() +
                                "; one that takes " + other + " can't join them");
}

void MessageManager::RemoveMessage(LifeId receiver) {
    for (auto& channel : _channels)
        if (channel) channel->RemoveOf(receiver);
}

void MessageManager::RemoveMessage(MessageKey key) {
    _channels[static_cast<size_t>(key)] = nullptr;
}

void MessageManager::RemoveMessage() {
    for (auto& channel : _channels) channel = nullptr;
}

size_t MessageManager::ListenerCount(MessageKey key) const {
    const auto& channel = _channels[static_cast<size_t>(key)];
    return channel ? channel->Count() : 0;
}

}  // namespace Game
