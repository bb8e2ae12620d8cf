// The speech bubble of the tutorial, with who speaks beside it. The same speaker stays for the next step.
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIText;
}

namespace Game {

class CharacterDressUpController;

class GuideDialogCom : public UIComponent {
public:
    GuideDialogCom();
    ~GuideDialogCom() override;

    // No name is the heroine, in the clothes that she wears. She may come a moment after her words.
    Task<> Initialize(bool isLeft, std::string roleName, std::string text);

protected:
    void Constructed() override;

private:
    Task<> ShowRoleAnimation(std::string roleName);
    Task<> ShowAnimation(std::string roleName);
    Task<> ShowRudAnimation();
    void PlayRoleAnim();

    Handle<UIText> _text;
    Handle<UIComponent> _dialogueRole;
    Handle<UIObject> _roleRoot, _dialogueRoleMask;
    Handle<SceneObject> _role;
    std::unique_ptr<CharacterDressUpController> _dressing;
    std::string _lastName;
};

}  // namespace Game
