// Flows that take time, written from top to bottom. A task runs inside the call that starts it up to its first real
// wait, and goes on in a later frame; dropping the Task does not stop it.
//
// A task that is a member of an Object ends silently with that object, at its next resume, and its scope guards run. A
// flow that must outlive its window or scene object is therefore a static or free function that takes handles. Whoever
// awaited a task that ended this way goes on, with an empty result.
//
// A lambda's captures die with the lambda: start one through StartTask, which keeps them.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "Engine/Core/Handle.h"

namespace Engine {

template <class T = void>
class Task;
struct KeepCaptures {};  // the parameter by which StartTask recognises a lambda that it keeps

namespace TaskParts {

class Promise;

// A suspended coroutine with the promise that knows whether it may still go on.
struct Waiting {
    std::coroutine_handle<> Coroutine;
    Promise* Self = nullptr;
    void Resume() const;
};

// What the running coroutine and all copies of its Task share.
class State {
public:
    void Hold() { ++_holders; }
    void Release();
    void Finish();  // lets everyone who waits go on, inside this call
    void Fail(std::exception_ptr error) { _error = std::move(error); }
    void Await(Waiting waiting);
    bool IsDone() const { return _done; }
    std::exception_ptr TakeError() {
        _observed = true;
        return _error;
    }

protected:
    virtual ~State();

private:
    int _holders = 0;
    bool _done = false;
    bool _observed = false;
    std::exception_ptr _error;
    std::vector<Waiting> _waiting;
};

template <class T>
class StateOf final : public State {
public:
    std::optional<T> Result;
};
template <>
class StateOf<void> final : public State {};

template <class S>
class Shared {
public:
    Shared() = default;
    explicit Shared(S* state) : _state(state) {
        if (state) state->Hold();
    }
    Shared(const Shared& other) : Shared(other._state) {}
    Shared(Shared&& other) noexcept : _state(std::exchange(other._state, nullptr)) {}
    Shared& operator=(Shared other) noexcept {
        std::swap(_state, other._state);
        return *this;
    }
    ~Shared() {
        if (_state) _state->Release();
    }
    S* operator->() const { return _state; }
    S* Get() const { return _state; }

private:
    S* _state = nullptr;
};

template <class T>
constexpr bool IsLambdaWithCaptures() {
    return std::string_view(__PRETTY_FUNCTION__).find("T = (lambda at") != std::string_view::npos &&
           !std::is_empty_v<T>;
}

class Promise {
public:
    Promise() : _scope(std::exchange(NextScope, {})) {}
    template <class Self, class... Rest>
    explicit Promise(Self& self, Rest&...) : Promise() {
        using Plain = std::remove_cvref_t<Self>;
        static_assert(!IsLambdaWithCaptures<Plain>() || (std::is_same_v<std::remove_cvref_t<Rest>, KeepCaptures> || ...),
                      "The captures of this lambda die before the task ends: start it through StartTask");
        if constexpr (std::derived_from<Plain, Object>) EndsWith(LifeId(static_cast<const Object&>(self)));
    }

    std::suspend_never initial_suspend() noexcept { return {}; }
    void EndsWith(LifeId owner) { (_owner.IsSet() ? _scope : _owner) = owner; }
    static inline LifeId NextScope;  // see StopsWith
    bool MayGoOn() const {
        return (!_owner.IsSet() || _owner.IsAlive()) && (!_scope.IsSet() || _scope.IsAlive());
    }
    virtual State* GetState() = 0;

protected:
    ~Promise() = default;

private:
    LifeId _owner;
    LifeId _scope;
};

// At the end the frame goes first, so that whoever is resumed finds every scope guard done.
struct FinalStep {
    bool await_ready() const noexcept { return false; }
    template <class P>
    [[gnu::noinline]] void await_suspend(std::coroutine_handle<P> coroutine) const noexcept {
        Shared<State> state(coroutine.promise().GetState());
        coroutine.destroy();
        state->Finish();
    }
    void await_resume() const noexcept {}
};

template <class T>
class PromiseWithResult : public Promise {
public:
    using Promise::Promise;
    State* GetState() override { return _state.Get(); }
    FinalStep final_suspend() noexcept { return {}; }
    void unhandled_exception() { _state->Fail(std::current_exception()); }

protected:
    Shared<StateOf<T>> _state{new StateOf<T>};
};

template <class T>
class PromiseOf final : public PromiseWithResult<T> {
public:
    using PromiseWithResult<T>::PromiseWithResult;
    Task<T> get_return_object() { return Task<T>(this->_state); }
    template <class U>
    void return_value(U&& value) {
        this->_state->Result.emplace(std::forward<U>(value));
    }
};
template <>
class PromiseOf<void> final : public PromiseWithResult<void> {
public:
    using PromiseWithResult<void>::PromiseWithResult;
    inline Task<void> get_return_object();
    void return_void() {}
};

template <class P>
Waiting WaitingOf(std::coroutine_handle<P> coroutine) {
    return {coroutine, &coroutine.promise()};
}

}  // namespace TaskParts

template <class T>
class [[nodiscard("a task that nobody awaits is started with Detach()")]] Task {
public:
    using promise_type = TaskParts::PromiseOf<T>;

    Task() = default;  // an ended task without a result

    bool IsDone() const { return !_state.Get() || _state->IsDone(); }
    void Detach() const {}  // says that nobody waits; an error in it is logged

    bool await_ready() const noexcept { return IsDone(); }
    template <class P>
    void await_suspend(std::coroutine_handle<P> coroutine) const {
        _state->Await(TaskParts::WaitingOf(coroutine));
    }
    T await_resume() const {
        if (_state.Get()) {
            if (auto error = _state->TakeError()) std::rethrow_exception(error);
            if constexpr (!std::is_void_v<T>) {
                if (_state->Result) return *_state->Result;
            }
        }
        if constexpr (!std::is_void_v<T>) {
            if constexpr (std::is_default_constructible_v<T>) return T{};
            throw AbsentObject(typeid(T));
        }
    }

private:
    friend class TaskParts::PromiseOf<T>;
    template <class U>
    friend class TaskSource;
    explicit Task(TaskParts::Shared<TaskParts::StateOf<T>> state) : _state(std::move(state)) {}
    TaskParts::Shared<TaskParts::StateOf<T>> _state;
};

inline Task<void> TaskParts::PromiseOf<void>::get_return_object() {
    return Task<void>(_state);
}

// Turns a callback into a task. Copies share one task; when the last copy goes unanswered, the task ends empty, so that
// nobody waits for ever. A flow that made the source itself must therefore let go of it while it waits:
//
//     co_await std::move(tapped).GetTask();  // or Answered(...), where the asking is one step
//
// Only the first answer counts.
template <class T = void>
class TaskSource {
public:
    TaskSource() : _answer(std::make_shared<Answer>()) {}

    Task<T> GetTask() const& { return Task<T>(_answer->State); }
    Task<T> GetTask() && { return Task<T>(std::exchange(_answer, nullptr)->State); }
    template <class... Result>
    void Set(Result&&... result) const {
        if (IsSet()) return;
        if constexpr (!std::is_void_v<T>) _answer->State->Result.emplace(std::forward<Result>(result)...);
        _answer->Finish();
    }
    void Fail(std::exception_ptr error) const {
        if (IsSet()) return;
        _answer->State->Fail(std::move(error));
        _answer->Finish();
    }
    bool IsSet() const { return _answer->State->IsDone(); }

private:
    struct Answer {
        TaskParts::Shared<TaskParts::StateOf<T>> State{new TaskParts::StateOf<T>};
        void Finish() {
            auto state = State;  // whoever goes on may drop the source
            state->Finish();
        }
        ~Answer() {
            if (!State->IsDone()) Finish();
        }
    };
    std::shared_ptr<Answer> _answer;
};

// Starts a lambda as a task and keeps its captures: StartTask([window](KeepCaptures) -> Task<> { ... });
template <class Lambda>
    requires std::invocable<Lambda&, KeepCaptures>
auto StartTask(Lambda lambda, KeepCaptures = {}) -> std::invoke_result_t<Lambda&, KeepCaptures> {
    co_return co_await lambda(KeepCaptures{});
}

// A wait that the frame loop ends. All of them end in a later frame's task phase, never inside the call.
class FrameWait {
public:
    enum class Until { Frames, Seconds, UnscaledSeconds, Condition, FrameEnd };
    FrameWait(Until until, double amount, std::function<bool()> condition = {})
        : _until(until), _amount(amount), _condition(std::move(condition)) {}

    bool await_ready() const noexcept { return false; }
    template <class P>
    void await_suspend(std::coroutine_handle<P> coroutine) {
        Begin(TaskParts::WaitingOf(coroutine));
    }
    void await_resume() const {
        if (_error) std::rethrow_exception(_error);
    }

private:
    friend class TaskLoop;
    void Begin(TaskParts::Waiting waiting);
    Until _until;
    double _amount;
    std::function<bool()> _condition;
    std::exception_ptr _error;
};

inline FrameWait NextFrame() { return {FrameWait::Until::Frames, 1}; }
inline FrameWait Frames(int count) { return {FrameWait::Until::Frames, static_cast<double>(count)}; }
inline FrameWait Seconds(double seconds) { return {FrameWait::Until::Seconds, seconds}; }
inline FrameWait Milliseconds(int count) { return Seconds(count / 1000.0); }
inline FrameWait UnscaledSeconds(double seconds) { return {FrameWait::Until::UnscaledSeconds, seconds}; }
inline FrameWait FrameEnd() { return {FrameWait::Until::FrameEnd, 0}; }
// Tests once a frame, first in the next frame, also when the condition is true already.
inline FrameWait Until(std::function<bool()> condition) {
    return {FrameWait::Until::Condition, 0, std::move(condition)};
}
inline FrameWait While(std::function<bool()> condition) {
    return Until([condition = std::move(condition)] { return !condition(); });
}

// Ends when all have ended, then fails with the first failure in the list's order.
Task<> All(std::vector<Task<>> tasks);

// What the task has failed with, if it has. A loop that goes on after a failure asks this way: on phones, a co_await
// within a try within a loop ends the whole game instead (seen with Clang 19).
Task<std::exception_ptr> ErrorOf(Task<> task);

// co_await EndsWith(window): the rest of this task runs only while the window lives.
class EndsWith {
public:
    explicit EndsWith(LifeId owner) : _owner(owner) {}
    template <class T>
    explicit EndsWith(const Handle<T>& owner) : _owner(owner.Life()) {}

    bool await_ready() const noexcept { return false; }
    template <class P>
    bool await_suspend(std::coroutine_handle<P> coroutine) const {
        coroutine.promise().EndsWith(_owner);
        return false;
    }
    void await_resume() const noexcept {}

private:
    LifeId _owner;
};

// Starts a task that can be stopped from outside: it ends silently once the life does, beside its own owner's.
template <class Start>
auto StopsWith(LifeId life, Start&& start) {
    struct Reset {
        ~Reset() { TaskParts::Promise::NextScope = {}; }
    } reset;
    TaskParts::Promise::NextScope = life;
    return std::forward<Start>(start)();
}

// Tells a flow that its result is no longer wanted. Copies and linked sources share the wish.
class CancelSource {
public:
    CancelSource() : _state(std::make_shared<State>()) {}
    static CancelSource LinkedTo(const CancelSource& first, const CancelSource& second) {
        CancelSource linked;
        linked._state->Parents = {first._state, second._state};
        return linked;
    }
    void Cancel() const { _state->Cancelled = true; }
    bool IsCancelled() const { return _state->IsCancelled(); }

private:
    struct State {
        bool Cancelled = false;
        std::vector<std::shared_ptr<State>> Parents;
        bool IsCancelled() const {
            for (const auto& parent : Parents)
                if (parent->IsCancelled()) return true;
            return Cancelled;
        }
    };
    std::shared_ptr<State> _state;
};

// How many coroutines wait for a frame; a test that ends with more than it began with has leaked one.
size_t WaitingTaskCount();

}  // namespace Engine
