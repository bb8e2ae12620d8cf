// A player's row in a ranking: picture, name, place and figure. A touch chooses him. Derived rows say how their layout
// names these.
#pragma once

#include <functional>
#include <string>

#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Engine.h"
#include "Game/Server/DataModels/UserProfile.h"

namespace Game {

class CommonAvatarItem;

class RankRow : public UIButton {
public:
    struct Names {
        const char *Avatar, *Trophy, *Whose;
    };

    int Rank() const { return _rank; }  // from 1; lower: none
    bool IsSelf() const;
    const std::string& UserId() const { return _userId; }
    void Mark(bool isChosen);

protected:
    explicit RankRow(Names names) : _names(names) {}
    void Constructed() override;
    void ShowPlayer(const UserProfile& player, int rank);
    void ShowRank(int rank);  // as a trophy or a number

private:
    Names _names;
    GTextFieldProfile _nameLook;
    Handle<CommonAvatarItem> _avatar;
    std::string _userId;
    int _rank = 0;
};

}  // namespace Game
