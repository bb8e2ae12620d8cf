/*
 * Raises clicks for listeners in code first, then for the operations that content has bound.
 */
#include "Engine/Stage/PointerTarget.h"

#include "Engine/Core/Guard.h"

namespace Engine {

REGISTER_CLASS(PointerTarget);

void PointerTarget::RaiseClick(const Pointer& pointer) {
    // A listener of Click may destroy this component; the handle tells before OnClick is touched.
    Handle<PointerTarget> self = this;
    Guarded("handling a click", [&] { Click(pointer); });
    if (self) OnClick.Raise();
}

}  // namespace Engine
