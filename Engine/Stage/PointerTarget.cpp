#include "Engine/Stage/PointerTarget.h"

#include "Engine/Core/Guard.h"

namespace Engine {

REGISTER_CLASS(PointerTarget);

void PointerTarget::RaiseClick(const Pointer& pointer) {
    Handle<PointerTarget> self = this;
    Guarded("handling a click", [&] { Click(pointer); });
    if (self) OnClick.Raise();
}

void PointerTarget::ClearListeners() {
    for (auto* event : {&Down, &Up, &Click, &Enter, &Exit}) event->Clear();
    OnClick.RemoveListeners();
}

}  // namespace Engine
