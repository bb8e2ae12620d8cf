/*
 * Keeps a component's enabled state and its routines, and leaves the consequences of enabling and
 * destroying to the StageLoop. Each routine is tied to a small life object held in the component's
 * entries, so removing the entry stops the routine.
 */
#include "Engine/Stage/Component.h"

#include "Engine/Core/Log.h"
#include "Engine/Stage/StageLoop.h"

namespace Engine {
namespace {

class RoutineLife : public Object {};

}  // namespace

struct Component::Routines {
    struct Entry {
        int Number;
        std::unique_ptr<RoutineLife> Life;
        Task<> Running;
    };
    std::vector<Entry> Entries;
    int Last = 0;
};

Component::Component() = default;
Component::~Component() = default;

void Component::SetEnabled(bool enabled) {
    if (enabled == _enabled || _destroyTold) return;
    _enabled = enabled;
    // Without an object only the flag is kept, and nobody is told.
    if (!_object) return;
    if (_part == Part::Group) StageLoop::Get().TreeChanged();
    StageLoop::Get().Settle(*this);
}

bool Component::IsActiveAndEnabled() const {
    return _enabled && _object->IsActive();
}

void Component::Destroy() {
    // Only the first call gets through, so a component is doomed once.
    if (std::exchange(_destroying, true)) return;
    StageLoop::Get().Doom(*this);
}

int Component::StartRoutine(const std::function<Task<>()>& start) {
    if (!_routines) _routines = std::make_unique<Routines>();
    // Finished routines are swept out here, not when they end.
    std::erase_if(_routines->Entries, [](const Routines::Entry& entry) { return entry.Running.IsDone(); });
    int number = ++_routines->Last;
    auto life = std::make_unique<RoutineLife>();
    Task<> running = StopsWith(LifeId(*life), start);
    // Its first lines may have stopped everything, or ended this component.
    if (IsAlive() && _routines && !running.IsDone())
        _routines->Entries.push_back({number, std::move(life), std::move(running)});
    // The number is a local, as the component may be gone by now. It is returned even for a
    // routine that is already over, and stopping that one does nothing.
    return number;
}

void Component::StopRoutine(int routine) {
    if (_routines) std::erase_if(_routines->Entries, [=](const auto& entry) { return entry.Number == routine; });
}
void Component::StopRoutines() {
    if (_routines) _routines->Entries.clear();
}

}  // namespace Engine
