// An event that content wires up: a list of operations on components, run in order, each by its name. Code may listen
// too. A call whose target is gone is skipped.
//
//     EventBinding OnSelect;     // a field of the component
//     OnSelect.Raise(3);         // a bound operation takes the 3 if it wants an int, else its authored argument
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Event.h"
#include "Engine/Stage/Component.h"

namespace Engine {

class EventBinding {
public:
    struct Call {
        Handle<Component> Target;
        std::string Operation;
        std::string Argument;        // a number, a text, "true" …, as the operation takes it
        Handle<SceneObject> Object;  // the argument of operations that take an object or a component
        RECORD(Call, Target, Operation, Argument, Object)
    };

    void Raise(const Value& argument = {}) const;
    bool IsBound() const;  // to anything that is still there

    void Add(Listener<const Value&> listener) { _listeners.Add(std::move(listener)); }
    template <class T, class Operation>
        requires std::is_member_function_pointer_v<Operation>
    void Add(T* receiver, Operation operation) {
        _listeners.Add(receiver, operation);
    }
    void Add(LifeId owner, std::function<void(const Value&)> call) { _listeners.Add(owner, std::move(call)); }
    bool Remove(const Listener<const Value&>& listener) { return _listeners.Remove(listener); }
    void RemoveListeners() { _listeners.Clear(); }  // those added by code

    std::vector<Call> Calls;

    // Says what is wrong with a call, or nothing. Templates ask when they load.
    static std::string Problem(const Call& call);

    RECORD(EventBinding, Calls)

private:
    Event<const Value&> _listeners;
};

}  // namespace Engine
