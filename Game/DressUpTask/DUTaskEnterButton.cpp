/*
 * Lets a dialogue show or hide the button, though a locked system keeps it hidden whatever the
 * dialogue asks for.
 */
#include "Game/DressUpTask/DUTaskEnterButton.h"

#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

UI_CLASS(DUTaskEnterButton);

Task<> DUTaskEnterButton::LoadSkeleton() {
    NotBuilt("DUTaskEnterButton::LoadSkeleton");
    return {};
}

void DUTaskEnterButton::SetVisibleInDialogue(bool visible) {
    SetVisible(visible && IsUnlock());
}

}  // namespace Game
