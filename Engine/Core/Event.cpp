/*
 * Keeps an event's listeners in a shared list that is copied only when needed. A running call
 * holds its own share of the list, so Own sees a use count above one and changes a copy while the
 * call walks on. Adding and removing go through Own, which also drops silent listeners.
 */
#include "Engine/Core/Event.h"

#include <algorithm>
#include <cstdint>

namespace Engine {

void ListenerBase::BindOwner(LifeId owner) {
    _owner = owner;
    _hasOwner = true;
}

void ListenerBase::BindFunction(Function* function) {
    // The operation's bytes stay zero for a function, so this number tells two functions of one
    // owner apart.
    static uintptr_t last = 0;
    _function.reset(function);
    _receiver = reinterpret_cast<const void*>(++last);  // small numbers are never a receiver's address
}

bool operator==(const ListenerBase& a, const ListenerBase& b) {
    return a._receiver == b._receiver && std::memcmp(a._operation, b._operation, sizeof(a._operation)) == 0 &&
           a._owner == b._owner;
}

// The list to change: a copy while a call is walking the old one. Silent listeners are dropped on the way.
EventBase::List& EventBase::Own() {
    if (!_listeners) {
        _listeners = std::make_shared<List>();
    } else if (_listeners.use_count() > 1) {
        _listeners = std::make_shared<List>(*_listeners);
    }
    std::erase_if(*_listeners, [](const ListenerBase& each) { return !each.CanBeCalled(); });
    return *_listeners;
}

void EventBase::AddListener(ListenerBase listener) {
    Own().push_back(std::move(listener));
}

bool EventBase::RemoveListener(const ListenerBase& listener) {
    if (!HasListener(listener)) return false;
    List& own = Own();
    auto newest = std::find(own.rbegin(), own.rend(), listener);
    if (newest == own.rend()) return false;  // it was silent already
    // base() points one behind its reverse iterator: for the listener at index 2 it gives 3, hence
    // the extra step.
    own.erase(std::next(newest).base());
    return true;
}

void EventBase::RemoveOf(LifeId owner) {
    // An unset id would match the listeners that have no owner.
    if (_listeners && owner.IsSet())
        std::erase_if(Own(), [owner](const ListenerBase& each) { return each.Owner() == owner; });
}

bool EventBase::HasListener(const ListenerBase& listener) const {
    return _listeners && std::find(_listeners->begin(), _listeners->end(), listener) != _listeners->end();
}

size_t EventBase::Count() const {
    if (!_listeners) return 0;
    // Silent listeners may still stand in the list, so its size can be too high.
    return static_cast<size_t>(std::count_if(_listeners->begin(), _listeners->end(),
                                             [](const ListenerBase& each) { return each.CanBeCalled(); }));
}

}  // namespace Engine
