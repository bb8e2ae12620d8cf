// The player's photo of a story's moment: the heroine poses before the story's animation, the photo window opens over
// her, and takes what it is told.
#pragma once

#include <memory>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Engine.h"

namespace Engine {
class UIImage;
}

namespace Game {

class CharacterDressUpController;
class DialogueAnimationCtrl;

class DialogueTakePhotosCtrl : public UIComponent {
public:
    void SetDialogueAnimationCtrl(Handle<DialogueAnimationCtrl> animation) { _dialogueAnimationCtrl = animation; }
    // Ends when the player has left the photo window and everything is put away, also when something can't be built.
    Task<> TakePhotos();

protected:
    void Constructed() override;
    void OnDispose() override;

private:
    Task<> BuildRud();
    Task<> CheckBuildAnimationBg();
    void CapturePhoto();
    Handle<UIImage> Show(const Handle<UIGraph>& graph, std::shared_ptr<Texture> picture, Vec2 size);
    void DestroyObj();

    Handle<UIGraph> _graphRole, _graphBg;
    Handle<DialogueAnimationCtrl> _dialogueAnimationCtrl;
    Handle<SceneObject> _characterGO, _bgObj;
    std::shared_ptr<CharacterDressUpController> _dressing;
    Handle<UIImage> _mainImage;
};

}  // namespace Game
