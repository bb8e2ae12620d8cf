// The moment in which a pet is won or grows: the card of its pieces flies in from where they lay, and opens. The pet
// itself is the window's: it has to stand there when the task ends.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class PetReveal : public UIComponent {
public:
    Task<> Play(int petId, Handle<UIObject> source, bool isNew, Callback onCardMoves = {});
};

}  // namespace Game
