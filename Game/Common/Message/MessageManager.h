// The one channel by which features tell each other that something happened. A message is sent inside the call, to the
// listeners as they stand at that moment, in the order of their registration; an error of a listener reaches the
// sender.
//
//     auto& messages = MessageManager::Instance();
//     messages.RegisterMessage<MessageKey::SceneController_JumpScene>(this, &GameSave::OnJumpScene);
//     messages.DispatchMessage<MessageKey::SceneController_JumpScene>("MainTown");
//
// A listener falls silent when its receiver is destroyed; scene changes remove nothing.
#pragma once

#include <array>
#include <memory>
#include <stdexcept>
#include <type_traits>

#include "Engine/Core/Event.h"
#include "Game/Common/Message/MessageKey.h"
#include "Game/Common/Utilities/Singleton.h"

namespace Game {

namespace MessageParts {

// Small values are passed as they are, everything else by reference to the sender's copy.
template <class T>
using Passed = std::conditional_t<std::is_trivially_copyable_v<T> && sizeof(T) <= 16, T, const T&>;

std::string ReadableTypes(std::initializer_list<const std::type_info*> types);

struct Channel {
    virtual ~Channel() = default;
    const void* Signature = nullptr;  // one address per argument list
    std::string (*Describe)() = nullptr;
    virtual size_t Count() const = 0;
    virtual void RemoveOf(LifeId receiver) = 0;
};

template <class... Types>
struct ChannelOf final : Channel {
    static const void* SignatureOf() {
        static const char signature = 0;
        return &signature;
    }
    ChannelOf() {
        Signature = SignatureOf();
        Describe = [] { return ReadableTypes({&typeid(Types)...}); };
    }
    size_t Count() const override { return Listeners.Count(); }
    void RemoveOf(LifeId receiver) override { Listeners.RemoveOf(receiver); }
    Event<Passed<Types>...> Listeners;
};

template <class Operation>
struct ArgumentsOf;
template <class Owner, class Result, class... Taken>
struct ArgumentsOf<Result (Owner::*)(Taken...)> {
    using List = ArgumentList<std::remove_cvref_t<Taken>...>;
};

}  // namespace MessageParts

class MessageManager : public Singleton<MessageManager> {
public:
    template <MessageKey Key, class T, class Operation>
        requires std::is_member_function_pointer_v<Operation>
    void RegisterMessage(T* receiver, Operation operation) {
        Check<Key, Operation>();
        WithTypes(ListOf<Key>(), [&]<class... Types>() {
            AddListener<Types...>(Key, Listener<MessageParts::Passed<Types>...>(receiver, operation));
        });
    }
    // A function that listens as long as its owner lives.
    template <MessageKey Key, class Function>
    void RegisterMessage(LifeId owner, Function function) {
        WithTypes(ListOf<Key>(), [&]<class... Types>() {
            AddListener<Types...>(Key, Listener<MessageParts::Passed<Types>...>(owner, std::move(function)));
        });
    }
    // Takes the newest equal registration away.
    template <MessageKey Key, class T, class Operation>
    void RemoveMessage(T* receiver, Operation operation) {
        Check<Key, Operation>();
        WithTypes(ListOf<Key>(), [&]<class... Types>() {
            RemoveListener<Types...>(Key, Listener<MessageParts::Passed<Types>...>(receiver, operation));
        });
    }
    void RemoveMessage(LifeId receiver);  // all that it listens to
    void RemoveMessage(MessageKey key);   // all listeners of the key
    void RemoveMessage();                 // all listeners of all keys

    template <MessageKey Key, class... Arguments>
    void DispatchMessage(Arguments&&... arguments) {
        WithTypes(ListOf<Key>(), [&]<class... Types>() {
            static_assert(sizeof...(Types) == sizeof...(Arguments), "the message has another number of arguments");
            if (_channels[static_cast<size_t>(Key)]) Send<Types...>(Key, std::forward<Arguments>(arguments)...);
        });
    }

    // The untyped core: the first listener fixes the argument types of a key for as long as it has listeners. Another
    // type is refused with an error that names both; a message of another type reaches nobody.
    template <class... Types>
    void AddListener(MessageKey key, Listener<MessageParts::Passed<Types>...> listener) {
        if (!listener) return;
        ChannelFor<Types...>(key, true)->Listeners.Add(std::move(listener));
    }
    template <class... Types>
    void RemoveListener(MessageKey key, const Listener<MessageParts::Passed<Types>...>& listener) {
        if (auto* channel = ChannelFor<Types...>(key, false)) channel->Listeners.Remove(listener);
    }
    template <class... Types>
    void Send(MessageKey key, std::type_identity_t<MessageParts::Passed<Types>>... arguments) {
        auto* channel = _channels[static_cast<size_t>(key)].get();
        if (!channel || channel->Signature != MessageParts::ChannelOf<Types...>::SignatureOf()) return;
        static_cast<MessageParts::ChannelOf<Types...>*>(channel)->Listeners(arguments...);
    }
    size_t ListenerCount(MessageKey key) const;

private:
    friend class Singleton<MessageManager>;
    MessageManager() = default;

    template <MessageKey Key>
    static auto ListOf() {
        return typename MessageArguments<Key>::List{};
    }
    template <class... Types, class Use>
    static void WithTypes(ArgumentList<Types...>, Use&& use) {
        use.template operator()<Types...>();
    }
    template <MessageKey Key, class Operation>
    static void Check() {
        static_assert(
            std::is_same_v<typename MessageParts::ArgumentsOf<Operation>::List, typename MessageArguments<Key>::List>,
            "the listener must take exactly the message's arguments; see MessageKeys.inc");
    }
    template <class... Types>
    MessageParts::ChannelOf<Types...>* ChannelFor(MessageKey key, bool create) {
        auto& channel = _channels[static_cast<size_t>(key)];
        if (channel && channel->Count() == 0) channel = nullptr;
        if (!channel) {
            if (!create) return nullptr;
            channel = std::make_unique<MessageParts::ChannelOf<Types...>>();
        } else if (channel->Signature != MessageParts::ChannelOf<Types...>::SignatureOf()) {
            RefuseTypes(key, *channel, MessageParts::ReadableTypes({&typeid(Types)...}));
        }
        return static_cast<MessageParts::ChannelOf<Types...>*>(channel.get());
    }
    [[noreturn]] static void RefuseTypes(MessageKey key, const MessageParts::Channel& channel,
                                         const std::string& other);

    std::array<std::unique_ptr<MessageParts::Channel>, static_cast<size_t>(MessageKey::Count)> _channels;
};

}  // namespace Game
