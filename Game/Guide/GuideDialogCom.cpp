/*
 * Fills the tutorial's speech bubble and puts the speaker beside it. Initialize sets the side and
 * the words at once and returns the task that brings the speaker. The heroine is dressed in the
 * background, others are loaded from their own file and awaited. The last name is kept, so that a
 * speaker who goes on talking isn't loaded again.
 */
#include "Game/Guide/GuideDialogCom.h"

#include <algorithm>

#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/DressUp/CharacterDressUpController.h"

namespace Game {

UI_CLASS(GuideDialogCom);

static constexpr const char* RudName = "Rud";
static constexpr const char* Heroine = "Assets/Game/DressUp/Role/Prefabs/MainCharacter.prefab";

GuideDialogCom::GuideDialogCom() = default;
GuideDialogCom::~GuideDialogCom() = default;

void GuideDialogCom::Constructed() {
    _text = Need<UIText>("Text");
    _dialogueRole = Need<UIComponent>("DialogueRole");
    _dialogueRoleMask = _dialogueRole->Need("Mask");
    _roleRoot = _dialogueRole->Need("RoleRoot");
}

Task<> GuideDialogCom::Initialize(bool isLeft, std::string roleName, std::string text) {
    SelectPage("Type", isLeft ? 0 : 1);
    // The bubble is as high as its words need.
    constexpr float MostWords = 270;
    // The text gets its full height before it is measured. Words 100 high give a bubble of 160;
    // words 400 high are cut to 270 and give 330.
    _text->SetHeight(MostWords);
    _text->SetText(std::move(text));
    const float words = std::min(_text->TextHeight(), MostWords);
    _text->SetHeight(words);
    Need("Bubble")->SetHeight(words + 60);
    return ShowRoleAnimation(roleName.empty() ? RudName : std::move(roleName));
}

Task<> GuideDialogCom::ShowRoleAnimation(std::string roleName) {
    // The new name is stored before anything is loaded, so a further call with the same name
    // doesn't start a second load.
    bool isNew = std::exchange(_lastName, roleName) != roleName;
    if (roleName == RudName) {
        if (isNew) ShowRudAnimation().Detach();  // nobody waits until she is dressed
        co_return;
    }
    if (isNew) co_await ShowAnimation(std::move(roleName));
    // The clip plays for each step, also when the speaker has stayed.
    PlayRoleAnim();
}

Task<> GuideDialogCom::ShowAnimation(std::string roleName) {
    constexpr Vec3 BesideTheBubble{0, -0.45f};
    Need("Portrait")->SetVisible(false);
    _dialogueRoleMask->SetVisible(false);
    _dialogueRole->SetMask(nullptr);
    _dressing.reset();
    _role = co_await UIHolder::Put("Assets/Game/Guide/Characters/" + roleName + ".txt", _roleRoot);
    if (_role) _role->SetLocalPosition(BesideTheBubble);
}

// She is as tall as in the wardrobe; the frame cuts her at the waist.
Task<> GuideDialogCom::ShowRudAnimation() {
    constexpr Vec3 DownToHerWaist{0, -7.45f};
    Need("Portrait")->SetVisible(true);
    _dialogueRoleMask->SetVisible(true);
    _dialogueRole->SetMask(_dialogueRoleMask);
    // The local handle remembers whom this call has brought, while _role may change during the
    // waiting below.
    Handle<SceneObject> heroine = _role = co_await UIHolder::Put(Heroine, _roleRoot);
    if (!heroine) co_return;
    heroine->SetLocalPosition(DownToHerWaist);
    // She stays out of sight until she is dressed; PlayRoleAnim shows the root again for other
    // speakers.
    _roleRoot->SetVisible(false);
    _dressing = std::make_unique<CharacterDressUpController>(heroine);
    co_await _dressing->BuildCharacterInGuide();
    if (_role != heroine || !heroine) co_return;  // somebody else speaks now
    _roleRoot->SetVisible(true);
    if (Handle<SkeletalAnimation> body = _dressing->SkeletalAnimation()) {
        body->SetFlipX(true);
        body->PlaySkeletonAnim(_dressing->GetIdleAkimboAnimationName(), true);
    }
}

void GuideDialogCom::PlayRoleAnim() {
    _roleRoot->SetVisible(true);
    if (auto clips = _role ? _role->Get<ClipPlayer>() : nullptr) clips->Play("Show");
}

}  // namespace Game
