// What the player or a pet may be called.
#pragma once

#include <string>

#include "Engine/Core/Handle.h"
#include "Game/Engine.h"

namespace Engine {
class UIInput;
}

namespace Game {

class ModifyNameController {
public:
    static constexpr int ThePlayer = -1;
    explicit ModifyNameController(int petId) : PetId(petId) {}

    const int PetId;
    bool IsModifyPetName() const { return PetId != ThePlayer; }

    std::string QueryTitleText() const;
    std::string QueryInputPromptText() const;
    std::string QueryName() const;  // the present one
    int QueryInputMaxLength() const { return IsModifyPetName() ? 15 : 25; }
    float QueryInputMaxWidth() const { return IsModifyPetName() ? 500 : 750; }

    static std::string InputValidate(const std::string& text);  // letters, digits and single blanks
    void TextWidthLimit(UIInput& input) const;                  // drops what no card has room for
    static bool IsLongEnough(const std::string& name);          // one Chinese character is, two Latin letters aren't

    // Why the name can't be; empty when it can.
    std::string Objection(const std::string& name) const;
    void SaveName(const std::string& name) const;
};

}  // namespace Game
