// Listeners that end with their owner, and the events that call them. A listener is a receiver with an operation, or a
// function bound to an owner; once the owner is gone it is silent, so nobody has to remove it. Two listeners are equal
// when receiver and operation are, which is how one is removed again; a function equals only its own copies.
#pragma once

#include <cstdint>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "Engine/Core/Handle.h"

namespace Engine {

template <class... Args>
class Listener {
public:
    Listener() = default;

    // An operation of the receiver; it may leave out trailing arguments it has no use for only by taking none at all.
    template <class T, class Base, class Result, class... Taken>
        requires std::derived_from<T, Base>
    Listener(T* receiver, Result (Base::*operation)(Taken...)) {
        static_assert(sizeof(operation) <= sizeof(_operation));
        std::memcpy(_operation, &operation, sizeof(operation));
        _receiver = receiver;
        if constexpr (std::derived_from<T, Object>) {
            _owner = LifeId(static_cast<const Object*>(receiver));
            _hasOwner = true;
        }
        if constexpr (sizeof...(Taken) == 0) {
            _call = [receiver, operation](Args...) { (receiver->*operation)(); };
        } else {
            _call = [receiver, operation](Args... args) { (receiver->*operation)(std::forward<Args>(args)...); };
        }
    }
    // A function that is called while the owner lives.
    Listener(LifeId owner, std::function<void(Args...)> call) : _owner(owner), _hasOwner(true), _call(std::move(call)) {
        _receiver = NextIdentity();
    }
    // A function or a static operation that lives as long as the program.
    static Listener Lasting(std::function<void(Args...)> call) {
        Listener listener({}, std::move(call));
        listener._hasOwner = false;
        return listener;
    }

    bool CanBeCalled() const { return _call && (!_hasOwner || _owner.IsAlive()); }
    void operator()(Args... args) const {
        if (CanBeCalled()) _call(std::forward<Args>(args)...);
    }
    LifeId Owner() const { return _owner; }
    explicit operator bool() const { return static_cast<bool>(_call); }
    friend bool operator==(const Listener& a, const Listener& b) {
        return a._receiver == b._receiver && std::memcmp(a._operation, b._operation, sizeof(a._operation)) == 0 &&
               a._owner == b._owner;
    }

private:
    static const void* NextIdentity() {
        static uintptr_t last = 0;
        return reinterpret_cast<const void*>(++last);  // small numbers are never a receiver's address
    }

    LifeId _owner;
    bool _hasOwner = false;
    const void* _receiver = nullptr;
    unsigned char _operation[16] = {};
    std::function<void(Args...)> _call;
};

// Calls its listeners in the order in which they were added, as they stood when the call began: one removed meanwhile
// is still called, one added is not. An error of a listener reaches the caller.
template <class... Args>
class Event {
public:
    using Function = std::function<void(Args...)>;

    void Add(Listener<Args...> listener) { Own().push_back(std::move(listener)); }
    template <class T, class Operation>
        requires std::is_member_function_pointer_v<Operation>
    void Add(T* receiver, Operation operation) {
        Add(Listener<Args...>(receiver, operation));
    }
    void Add(LifeId owner, Function call) { Add(Listener<Args...>(owner, std::move(call))); }

    // Adds it unless it is there already.
    void AddOnce(Listener<Args...> listener) {
        if (!Has(listener)) Add(std::move(listener));
    }
    // Replaces all listeners by this one.
    void Set(Listener<Args...> listener) {
        Clear();
        Add(std::move(listener));
    }
    void Set(LifeId owner, Function call) { Set(Listener<Args...>(owner, std::move(call))); }
    // Takes the newest equal one away; an unknown one is no error.
    bool Remove(const Listener<Args...>& listener) {
        if (!_listeners) return false;
        for (size_t i = _listeners->size(); i-- > 0;) {
            if (!((*_listeners)[i] == listener)) continue;
            auto& own = Own();
            own.erase(own.begin() + static_cast<std::ptrdiff_t>(i));
            return true;
        }
        return false;
    }
    void RemoveOf(LifeId owner) {
        if (_listeners && owner.IsSet())
            std::erase_if(Own(), [owner](const auto& each) { return each.Owner() == owner; });
    }
    void Clear() { _listeners.reset(); }

    bool Has(const Listener<Args...>& listener) const {
        if (_listeners) {
            for (const auto& each : *_listeners)
                if (each == listener) return true;
        }
        return false;
    }
    bool IsEmpty() const { return Count() == 0; }
    size_t Count() const {
        size_t count = 0;
        if (_listeners) {
            for (const auto& each : *_listeners) count += each.CanBeCalled();
        }
        return count;
    }

    void operator()(Args... args) const {
        std::shared_ptr<const std::vector<Listener<Args...>>> snapshot = _listeners;
        if (!snapshot) return;
        for (const auto& listener : *snapshot) listener(args...);
    }

private:
    // The list to change: a copy while a call is walking the old one. Silent listeners are dropped on the way.
    std::vector<Listener<Args...>>& Own() {
        if (!_listeners) {
            _listeners = std::make_shared<std::vector<Listener<Args...>>>();
        } else if (_listeners.use_count() > 1) {
            _listeners = std::make_shared<std::vector<Listener<Args...>>>(*_listeners);
        }
        std::erase_if(*_listeners, [](const auto& each) { return !each.CanBeCalled(); });
        return *_listeners;
    }

    std::shared_ptr<std::vector<Listener<Args...>>> _listeners;
};

}  // namespace Engine
