/*
 * Finds the people of the stories by their name key, gives their names and avatars and checks
 * their table.
 */
#include "Game/Common/Album/RoleConfig.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"

namespace Game {

REGISTER_CLASS(RoleConfig);

std::string RoleEntry::Name() const {
    // Until the pet has a name of its own, the localized text serves as for everyone else.
    if (Id == FirstPet)
        if (std::string name = Profile<PetProfile>()->QueryPetNameById(Pets::First); !name.empty()) return name;
    return StringUtils::GetLocalizedText(NameId);
}

std::string RoleEntry::AvatarUrl() const {
    return Format("ui://RoleAvatarPackage/avatar_{0}", Id);
}

const RoleEntry* RoleConfig::QueryByNameId(std::string_view nameId) const {
    auto found = std::ranges::find(Entries, nameId, &RoleEntry::NameId);
    return found == Entries.end() ? nullptr : &*found;
}

void RoleConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("60");
    for (const RoleEntry& role : Entries) {
        check.At(role);
        check.That(!role.NameId.empty(), "needs a NameId");
        // The search returns the first row with that key. If the first and the fourth row share
        // one, the fourth gets the address of the first back and is reported, while the first
        // passes.
        check.That(QueryByNameId(role.NameId) == &role, "has the NameId of another row");
        for (const Relationship& other : role.RelationshipNetwork)
            check.Needs<RoleConfig>("RelationshipNetwork", other.RoleId);
    }
}

}  // namespace Game
