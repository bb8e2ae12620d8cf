/*
 * Runs the operations that content has bound to an event, then the listeners that code has added.
 * Each operation is looked up by name in the type of its target and given the raised value if the
 * types match, else its authored text converted to the type it wants. The same conversion lets
 * Problem judge a call without running it.
 */
#include "Engine/Stage/EventBinding.h"

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Names.h"
#include "Engine/Data/Numbers.h"

namespace Engine {
namespace {

// The authored argument as the operation wants it; empty when it can't be read that way.
Value Authored(const EventBinding::Call& call, const std::type_info& type) {
    // A reader that finds no number yields an empty Value, which Problem takes as the sign of a
    // bad argument.
    auto number = [](auto read) { return read ? Value(*read) : Value(); };
    const std::string& text = call.Argument;
    if (type == typeid(std::string)) return text;
    if (type == typeid(int32_t)) return number(ReadInt(text));
    if (type == typeid(int64_t)) return number(ReadInt64(text));
    if (type == typeid(float)) return number(ReadFloat(text));
    if (type == typeid(double)) return number(ReadDouble(text));
    if (type == typeid(bool)) {
        if (text == "true" || text == "yes" || text == "1") return true;
        if (text == "false" || text == "no" || text == "0") return false;
    }
    if (type == typeid(Handle<SceneObject>) && call.Object) return call.Object;
    if (type == typeid(Handle<Component>) && call.Object) return call.Object->Get<Component>();
    return {};
}

}  // namespace

void EventBinding::Raise(const Value& argument) const {
    std::vector<Call> calls = Calls;  // a call may change the list
    for (const Call& call : calls) {
        Component* target = call.Target.Get();
        const Operation* operation = target ? target->GetType().FindOperation(call.Operation) : nullptr;
        // Passed over in silence; Problem is what puts a missing target or operation into words.
        if (!operation) continue;
        Value given;
        // The types must be equal, nothing is converted: a raised int reaches an operation that
        // takes an int, while one that takes a float gets its authored argument.
        if (operation->Argument)
            given =
                argument && argument.Type() == *operation->Argument ? argument : Authored(call, *operation->Argument);
        Guarded(call.Operation + " of " + target->ClassName(), [&] { operation->Call(target->Self(), given); });
    }
    // Listeners come after all bound operations and get the value as it was raised, even an empty
    // one.
    _listeners(argument);
}

bool EventBinding::IsBound() const {
    return !_listeners.IsEmpty() || std::ranges::any_of(Calls, [](const Call& call) {
        return call.Target && call.Target->GetType().FindOperation(call.Operation);
    });
}

std::string EventBinding::Problem(const Call& call) {
    if (!call.Target) return call.Operation + " has no target";
    const Operation* operation = call.Target->GetType().FindOperation(call.Operation);
    if (!operation) return call.Target->ClassName() + " has no operation " + call.Operation;
    if (!operation->Argument && !call.Argument.empty()) return call.Operation + " takes no argument";
    // An empty text passes even where an argument is wanted, since the raised value may supply it.
    if (operation->Argument && !call.Argument.empty() && !Authored(call, *operation->Argument))
        return call.Operation + " takes a " + ReadableName(*operation->Argument) + ", not \"" + call.Argument + "\"";
    return {};
}

}  // namespace Engine
