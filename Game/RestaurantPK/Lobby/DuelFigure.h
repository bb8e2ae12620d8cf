// A cook of a duel as he looks, beside his pet. While nobody knows who it will be, dark shapes stand there.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/DressUp/LentHeroine.h"
#include "Game/Engine.h"

namespace Engine {
class UIHolder;
}

namespace Game {

class RoleLoader;
struct MatchmakingPlayer;

class DuelFigure : public UIComponent {
public:
    Task<> ShowSelf(int petId);  // she is borrowed: only one window can have her; she looks to the right
    Task<> ShowUnknown();
    Task<> ShowRival(MatchmakingPlayer cook);  // who looks to the left; ends when both figures stand there
    void Play(const std::string& clip);        // again and again; a shape doesn't move

protected:
    void Constructed() override;

private:
    Task<> PutLoaders();
    Task<> ShowRivalsPet(MatchmakingPlayer cook);

    LentHeroine _self;
    Handle<UIHolder> _cook, _pet;
    Handle<RoleLoader> _cookLoader, _petLoader;
};

}  // namespace Game
