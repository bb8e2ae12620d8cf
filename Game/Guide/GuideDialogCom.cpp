#include "Game/Guide/GuideDialogCom.h"

#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

UI_CLASS(GuideDialogCom);

void GuideDialogCom::Constructed() {
    _text = Need<UIText>("Text");
    _roleRoot = Need("DialogueRole/RoleRoot");
}

Task<> GuideDialogCom::Initialize(bool isLeft, std::string roleName, std::string text) {
    SelectPage("Type", isLeft ? 0 : 1);
    _text->SetText(std::move(text));
    co_await ShowRoleAnimation(roleName.empty() ? "Rud" : std::move(roleName));
}

Task<> GuideDialogCom::ShowRoleAnimation(std::string roleName) {
    if (roleName != _lastName) {
        _lastName = roleName;
        _role = co_await UIHolder::Put("Assets/Game/Guide/Characters/" + roleName + ".txt", _roleRoot);
    }
    if (auto clips = _role ? _role->Get<ClipPlayer>() : nullptr) clips->Play("Show");
}

}  // namespace Game
