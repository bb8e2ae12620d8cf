// Listeners that end with their owner, and the events that call them. A listener is a receiver with an operation, or a
// function bound to an owner; once the owner is gone it is silent, so nobody has to remove it. Two listeners are equal
// when receiver and operation are, which is how one is removed again; a function equals only its own copies.
//
// What doesn't depend on the arguments stands in ListenerBase and EventBase, and is compiled once. Use them only where
// something else vouches for the types.
#pragma once

#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "Engine/Core/Handle.h"

namespace Engine {

class ListenerBase {
public:
    // With exactly the arguments that the listener was made for.
    template <class... Args>
    void CallWith(Args... args) const {
        if (CanBeCalled()) reinterpret_cast<RealCall<Args...>>(_call)(*this, std::forward<Args>(args)...);
    }
    bool CanBeCalled() const { return _call && (!_hasOwner || _owner.IsAlive()); }
    LifeId Owner() const { return _owner; }
    explicit operator bool() const { return _call != nullptr; }
    friend bool operator==(const ListenerBase& a, const ListenerBase& b);

private:
    template <class... Args>
    friend class Listener;
    template <class... Args>
    using RealCall = void (*)(const ListenerBase& self, Args... args);
    struct Function {
        virtual ~Function() = default;
    };

    void BindOwner(LifeId owner);
    void BindFunction(Function* function);  // takes it over

    LifeId _owner;
    bool _hasOwner = false;
    const void* _receiver = nullptr;
    unsigned char _operation[16] = {};
    std::shared_ptr<Function> _function;  // instead of receiver and operation
    void (*_call)() = nullptr;            // in truth a RealCall
};

template <class Call, class... Args>
concept TakesAllOrNone = std::invocable<Call&, Args...> || std::invocable<Call&>;

template <class... Args>
class Listener : public ListenerBase {
public:
    Listener() = default;

    // An operation of the receiver; it may leave out trailing arguments it has no use for only by taking none at all.
    template <class T, class Base, class Result, class... Taken>
    requires std::derived_from<T, Base> Listener(T* receiver, Result (Base::*operation)(Taken...)) {
        using Operation = Result (Base::*)(Taken...);
        static_assert(sizeof(operation) <= sizeof(_operation));
        std::memcpy(_operation, &operation, sizeof(operation));
        _receiver = receiver;
        if constexpr (std::derived_from<T, Object>) BindOwner(static_cast<const Object*>(receiver));
        SetCall([](const ListenerBase& self, Args... args) {
            auto* called = static_cast<T*>(const_cast<void*>(self._receiver));
            Operation chosen;
            std::memcpy(&chosen, self._operation, sizeof(chosen));
            if constexpr (sizeof...(Taken) == 0) {
                (called->*chosen)();
            } else {
                (called->*chosen)(std::forward<Args>(args)...);
            }
        });
    }
    // A function that is called while the owner lives. It takes the arguments or none.
    template <class Call>
    requires TakesAllOrNone<Call, Args...> Listener(LifeId owner, Call call) {
        BindOwner(owner);
        if constexpr (requires { typename Call::result_type; }) {  // a std::function may be empty
            if (!call) return;
        }
        BindFunction(new FunctionOf<Call>(std::move(call)));
        SetCall([](const ListenerBase& self, Args... args) {
            Call& body = static_cast<FunctionOf<Call>&>(*self._function).Body;
            if constexpr (std::invocable<Call&, Args...>) {
                body(std::forward<Args>(args)...);
            } else {
                body();
            }
        });
    }
    // A function or a static operation that lives as long as the program.
    template <class Call>
    static Listener Lasting(Call call) {
        Listener listener(LifeId(), std::move(call));
        listener._hasOwner = false;
        return listener;
    }

    void operator()(Args... args) const { this->template CallWith<Args...>(std::forward<Args>(args)...); }

private:
    template <class Call>
    struct FunctionOf final : Function {
        explicit FunctionOf(Call call) : Body(std::move(call)) {}
        Call Body;
    };
    void SetCall(RealCall<Args...> call) { _call = reinterpret_cast<void (*)()>(call); }
};

// Calls its listeners in the order in which they were added, as they stood when the call began: one removed meanwhile
// is still called, one added is not. An error of a listener reaches the caller.
class EventBase {
public:
    void AddListener(ListenerBase listener);
    bool RemoveListener(const ListenerBase& listener);  // takes the newest equal one away; an unknown one is no error
    bool HasListener(const ListenerBase& listener) const;
    void RemoveOf(LifeId owner);
    void Clear() { _listeners.reset(); }
    bool IsEmpty() const { return Count() == 0; }
    size_t Count() const;

    // With exactly the arguments that all its listeners were made for.
    template <class... Args>
    void CallWith(Args... args) const {
        std::shared_ptr<const List> snapshot = _listeners;
        if (!snapshot) return;
        for (const ListenerBase& listener : *snapshot) listener.CallWith<Args...>(args...);
    }

private:
    using List = std::vector<ListenerBase>;
    List& Own();
    std::shared_ptr<List> _listeners;
};

template <class... Args>
class Event : public EventBase {
public:
    void Add(Listener<Args...> listener) { AddListener(std::move(listener)); }
    template <class T, class Operation>
    requires std::is_member_function_pointer_v<Operation>
    void Add(T* receiver, Operation operation) { Add(Listener<Args...>(receiver, operation)); }
    template <class Call>
    requires TakesAllOrNone<Call, Args...>
    void Add(LifeId owner, Call call) { Add(Listener<Args...>(owner, std::move(call))); }

    // Adds it unless it is there already.
    void AddOnce(Listener<Args...> listener) {
        if (!HasListener(listener)) Add(std::move(listener));
    }
    // Replaces all listeners by this one.
    void Set(Listener<Args...> listener) {
        Clear();
        Add(std::move(listener));
    }
    template <class Call>
    requires TakesAllOrNone<Call, Args...>
    void Set(LifeId owner, Call call) { Set(Listener<Args...>(owner, std::move(call))); }
    bool Remove(const Listener<Args...>& listener) { return RemoveListener(listener); }
    bool Has(const Listener<Args...>& listener) const { return HasListener(listener); }

    void operator()(Args... args) const { this->template CallWith<Args...>(std::forward<Args>(args)...); }
};

}  // namespace Engine
