// The one channel by which features tell each other that something happened. A message is sent inside the call, to the
// listeners as they stand at that moment, in the order of their registration; an error of a listener reaches the
// sender.
//
//     Messages().RegisterMessage(MessageKey::SceneController_JumpScene, this, &GameSave::OnJumpScene);
//     Messages().DispatchMessage(MessageKey::SceneController_JumpScene, "MainTown");
//
// Sending or listening with other types than the message's does not compile. A listener falls silent when its receiver
// is destroyed; scene changes remove nothing.
#pragma once

#include <type_traits>
#include <unordered_map>

#include "Engine/Core/Event.h"
#include "Game/Common/Message/Message.h"
#include "Game/Common/Utilities/Singleton.h"

namespace Game {

namespace MessageParts {

// Small values are passed as they are, everything else by reference to the sender's copy.
template <class T>
using Passed = std::conditional_t<std::is_trivially_copyable_v<T> && sizeof(T) <= 16, T, const T&>;

template <class Operation, class... Types>
inline constexpr bool Takes = false;
template <class Owner, class Result, class... Taken, class... Types>
inline constexpr bool Takes<Result (Owner::*)(Taken...), Types...> =
    std::is_same_v<Message<std::remove_cvref_t<Taken>...>, Message<Types...>>;

}  // namespace MessageParts

class MessageManager : public Singleton<MessageManager> {
public:
    template <class... Types, class T, class Operation>
    requires std::is_member_function_pointer_v<Operation>
    void RegisterMessage(Message<Types...> key, T* receiver, Operation operation) {
        static_assert(MessageParts::Takes<Operation, Types...>,
                      "the listener must take exactly the message's arguments");
        EventOf(key.Number).AddListener(ListenerOf<Types...>(receiver, operation));
    }
    // A function that listens as long as its owner lives; it takes the message's arguments or none.
    template <class... Types, class Function>
    void RegisterMessage(Message<Types...> key, LifeId owner, Function function) {
        EventOf(key.Number).AddListener(ListenerOf<Types...>(owner, std::move(function)));
    }
    // Takes the newest equal registration away.
    template <class... Types, class T, class Operation>
    void RemoveMessage(Message<Types...> key, T* receiver, Operation operation) {
        EventOf(key.Number).RemoveListener(ListenerOf<Types...>(receiver, operation));
    }
    template <class... Types>
    void RemoveMessage(Message<Types...> key) {  // all its listeners
        EventOf(key.Number).Clear();
    }
    void RemoveMessage(LifeId receiver);  // all that it listens to
    void RemoveMessage();                 // all listeners of all messages

    template <class... Types>
    void DispatchMessage(Message<Types...> key, std::type_identity_t<MessageParts::Passed<Types>>... arguments) {
        if (const EventBase* event = FindEvent(key.Number))
            event->CallWith<MessageParts::Passed<Types>...>(arguments...);
    }
    template <class... Types>
    size_t ListenerCount(Message<Types...> key) {
        return EventOf(key.Number).Count();
    }

private:
    friend class Singleton<MessageManager>;
    MessageManager();
    ~MessageManager();

    // A message's number always comes with the same types.
    template <class... Types>
    using ListenerOf = Listener<MessageParts::Passed<Types>...>;

    EventBase& EventOf(uint64_t number);
    const EventBase* FindEvent(uint64_t number) const;

    std::unordered_map<uint64_t, EventBase> _events;  // an event stays where it is while others come
};

inline MessageManager& Messages() {
    return MessageManager::Instance();
}

}  // namespace Game
