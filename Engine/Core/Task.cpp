#include "Engine/Core/Task.h"

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"

namespace Engine {
namespace TaskParts {

void Waiting::Resume() const {
    if (Self->MayGoOn()) {
        Coroutine.resume();
        return;
    }
    Shared<State> state(Self->GetState());
    Coroutine.destroy();
    state->Finish();
}

State::~State() {
    if (_error && !_observed) LogError("running a task that nobody awaits", _error);
}

void State::Release() {
    if (--_holders == 0) delete this;
}

void State::Await(Waiting waiting) {
    _waiting.push_back(waiting);
}

void State::Finish() {
    if (_done) return;
    _done = true;
    Shared<State> keep(this);
    for (Waiting waiting : std::exchange(_waiting, {})) waiting.Resume();
}

}  // namespace TaskParts

// The waits of all tasks, in the order in which they began.
class TaskLoop {
public:
    struct Entry {
        FrameWait* Wait;  // lives in the suspended coroutine's frame
        TaskParts::Waiting Waiting;
        double Due;
        uint64_t Begun;
    };

    static TaskLoop& Get() {
        static TaskLoop& loop = *new TaskLoop;
        return loop;
    }

    void Add(FrameWait* wait, TaskParts::Waiting waiting) {
        double due = wait->_amount;
        if (wait->_until == FrameWait::Until::Seconds) due += Clock::Time();
        if (wait->_until == FrameWait::Until::UnscaledSeconds) due += Clock::UnscaledTime();
        auto& list = wait->_until == FrameWait::Until::FrameEnd ? _frameEnd : _waits;
        list.push_back({wait, waiting, due, Frame::Number()});
    }

    void ResumeDue() { Resume(_waits); }
    void ResumeFrameEnd() { Resume(_frameEnd); }
    size_t Count() const { return _waits.size() + _frameEnd.size(); }

private:
    static bool IsDue(const Entry& entry) {
        FrameWait& wait = *entry.Wait;
        if (wait._until == FrameWait::Until::FrameEnd || !entry.Waiting.Self->MayGoOn()) return true;
        if (Frame::Number() <= entry.Begun) return false;
        switch (wait._until) {
            case FrameWait::Until::Frames:
                return static_cast<double>(Frame::Number() - entry.Begun) >= entry.Due;
            case FrameWait::Until::Seconds:
                return Clock::Time() >= entry.Due - 1e-9;
            case FrameWait::Until::UnscaledSeconds:
                return Clock::UnscaledTime() >= entry.Due - 1e-9;
            default:
                try {
                    return wait._condition();
                } catch (...) {
                    wait._error = std::current_exception();
                    return true;
                }
        }
    }

    // What begins to wait meanwhile is looked at in the next frame. A resumed task may end the owner of a later one, so
    // each is tested when its turn comes.
    void Resume(std::vector<Entry>& list) {
        _walked.swap(list);
        size_t kept = 0;
        for (size_t i = 0; i < _walked.size(); ++i) {
            Entry entry = _walked[i];
            if (IsDue(entry)) {
                entry.Waiting.Resume();
            } else {
                _walked[kept++] = entry;
            }
        }
        _walked.resize(kept);
        _walked.insert(_walked.end(), list.begin(), list.end());
        list.clear();
        list.swap(_walked);
    }

    std::vector<Entry> _waits, _frameEnd, _walked;
};

namespace {
const PhaseHook g_resumeTasks(Phase::Tasks, [] { TaskLoop::Get().ResumeDue(); });
const PhaseHook g_resumeFrameEnd(Phase::FrameEnd, [] { TaskLoop::Get().ResumeFrameEnd(); });
}  // namespace

void FrameWait::Begin(TaskParts::Waiting waiting) {
    TaskLoop::Get().Add(this, waiting);
}

Task<> All(std::vector<Task<>> tasks) {
    std::exception_ptr first;
    for (const Task<>& task : tasks) {
        const std::exception_ptr error = co_await ErrorOf(task);
        if (!first) first = error;
    }
    if (first) std::rethrow_exception(first);
}

Task<std::exception_ptr> ErrorOf(Task<> task) {
    try {
        co_await task;
    } catch (...) {
        co_return std::current_exception();
    }
    co_return nullptr;
}

size_t WaitingTaskCount() {
    return TaskLoop::Get().Count();
}

}  // namespace Engine
