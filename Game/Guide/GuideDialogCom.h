// The speech bubble of the tutorial, with who speaks beside it. The same speaker stays for the next step.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIText;
}

namespace Game {

class GuideDialogCom : public UIComponent {
public:
    Task<> Initialize(bool isLeft, std::string roleName, std::string text);

protected:
    void Constructed() override;

private:
    Task<> ShowRoleAnimation(std::string roleName);

    Handle<UIText> _text;
    Handle<UIObject> _roleRoot;
    Handle<SceneObject> _role;
    std::string _lastName;
};

}  // namespace Game
