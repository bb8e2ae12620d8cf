// The scene in which the heroine and her pet are dressed. She is lent by MainCharacterSpawnManager; the pet is built
// here. The wardrobe and the windows over it move the two by messages.
#pragma once

#include <memory>

#include "Engine/Motion/Tween.h"
#include "Game/Common/SceneManagement/SceneController.h"

namespace Game {

class CharacterDressUpController;
class DressUpWindow;
class PetDressUpController;
struct SkinEntry;

struct DressUpSceneArgs : SceneArgs {};

class DressUpSceneController : public AbstractSceneController<DressUpSceneController, DressUpSceneArgs> {
public:
    Handle<SceneObject> CharaterPlace, PetPlace;
    Handle<SceneObject> DOMoveTrans;   // slides beside a window, and hides behind one
    Handle<SceneObject> DOScaleTrans;  // comes nearer for the face
    Handle<SceneObject> PhotoCamera;

    Task<> BuildScene() override;

protected:
    void OnLoadingCompleted() override;
    void RegisterMessages() override;

private:
    Task<> PreLoadDressUpIconPackage();
    Task<> BuildCharacter();
    Task<> BuildPet(bool isShowPet);
    Task<> OpenDressUpWindow();
    void Zoom(float scale, Vec2 offset);
    void CharacterMoveToPosX(float targetX);
    void Pose(bool isForPhoto);
    void CapturePhoto();
    Task<> ShowDressUpEffect(const SkinEntry& entry);
    Task<Handle<SceneObject>> LoadEffect(const char* name);
    void Cover(bool isCovered);
    Task<> PetHomeOnClose();
    Task<> ExitDressUpScene(std::string targetScene);

    Handle<SceneObject> _heroine, _petObject, _clothingEffect, _ornamentsEffect;
    std::shared_ptr<CharacterDressUpController> _character;
    std::shared_ptr<PetDressUpController> _pet;
    Handle<DressUpWindow> _window;
    bool _isOpening = false;
    Tween _zoom, _slide;

    CLASS(DressUpSceneController, SceneController, CharaterPlace, PetPlace, DOMoveTrans, DOScaleTrans,
          PhotoCamera)
};

}  // namespace Game
