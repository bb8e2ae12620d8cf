// A player of a ranking as he looks: his heroine with her pet, and his name. On a podium he also has a place and a score,
// and comes with a small ceremony.
#pragma once

#include <optional>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Engine.h"
#include "Game/Server/DataModels/UserProfile.h"

namespace Engine {
class UIHolder;
}

namespace Game {

class RankFigure : public UIComponent {
public:
    struct Names {
        const char *Name, *Heroine, *Pet;
    };
    explicit RankFigure(Names names = {"TextName", "RoleNode", "PetNode"}) : _names(names) {}

    // Null: the local player. Whoever stands there already isn't dressed anew.
    void ShowPlayer(const UserProfile* player);

    void StandOnPodium(const LeaderboardUserProfile* player, int rank);  // null: the place stays empty
    Task<> Appear(std::string effects);                                  // from that folder

protected:
    void Constructed() override;
    virtual int OwnPetId() const;  // of the local player: the one that lives at home

private:
    void ShowName(const UserProfile* player);
    Task<> LoadRole(UserProfile player, float scale);

    Names _names;
    GTextFieldProfile _nameLook;
    Handle<UIHolder> _heroine, _pet;
    std::string _userId;
    std::optional<UserProfile> _onPodium;
};

}  // namespace Game
