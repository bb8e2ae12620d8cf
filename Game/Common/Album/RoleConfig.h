// The people of the stories, as the album tells of them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct Relationship {
    int RoleId = 0;
    std::string Relationshiop;  // the key of what that person is to this one
    RECORD(Relationship, RoleId, Relationshiop)
};

struct RoleEntry : DataEntry {
    static constexpr int FirstPet = 600003;

    int Flag = 0;
    std::string NameId;  // of whoever speaks in stories: "ROLE_" and the speaker's name in capitals
    std::string TextId;  // what there is to tell
    std::string Gender;  // this and the following are left out while they are empty or 0
    int Height = 0;      // in centimetres
    int BirthdayMonth = 0;
    int BirthdayDay = 0;
    std::string Constellation;
    std::string Occupation;
    std::vector<Relationship> RelationshipNetwork;

    std::string Name() const;  // the first pet's is the player's choice
    std::string AvatarUrl() const;

    CLASS(RoleEntry, DataEntry, Flag, NameId, TextId, Gender, Height, BirthdayMonth, BirthdayDay, Constellation,
          Occupation, RelationshipNetwork)
};

class RoleConfig : public DataCollection<RoleEntry> {
public:
    const RoleEntry* QueryByNameId(std::string_view nameId) const;  // null when there is none
    void Check(TableCheck& check) const override;
    CLASS(RoleConfig, DataCollection<RoleEntry>)
};

}  // namespace Game
