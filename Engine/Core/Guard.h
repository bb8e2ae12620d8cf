// Keeps an error where it arose: one failing hook, timer or callback is logged and the frame goes on.
#pragma once

#include <exception>
#include <functional>
#include <string_view>
#include <utility>

namespace Engine {

// Logs the error as a sentence that begins with what was being done.
void LogError(std::string_view during, const std::exception_ptr& error);

template <class Action>
bool Guarded(std::string_view during, Action&& action) {
    try {
        std::forward<Action>(action)();
        return true;
    } catch (...) {
        LogError(during, std::current_exception());
        return false;
    }
}

// Runs an action at the end of the scope, however it is left; also when a waiting task is dropped.
class [[nodiscard]] AtScopeEnd {
public:
    explicit AtScopeEnd(std::function<void()> action) : _action(std::move(action)) {}
    ~AtScopeEnd() {
        if (_action) Guarded("leaving a scope", _action);
    }
    AtScopeEnd(const AtScopeEnd&) = delete;
    AtScopeEnd& operator=(const AtScopeEnd&) = delete;
    void Cancel() { _action = nullptr; }

private:
    std::function<void()> _action;
};

}  // namespace Engine
