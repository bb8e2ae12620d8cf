// How an actor of a story is drawn: into a picture of its own, which his place on the stage shows. Skeletons play a
// mood as an animation; painted actors have a picture for each mood.
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Common/Dialogue/DialogueActorConfig.h"
#include "Game/Engine.h"

namespace Game {

class CharacterDressUpController;
class SkeletalAnimation;
class SkeletonRenderTextureDrawer;
class TransitionalTextureRenderer;
struct ClientLook;

class DialogueActorBase : public Object {
public:
    // The special parameter is the contest of a styling client, or nothing.
    static std::unique_ptr<DialogueActorBase> Create(ActorEntry entry, std::string leftOrRight,
                                                     std::string specialParam);
    ~DialogueActorBase() override;

    virtual Task<std::shared_ptr<Texture>> Initialize() = 0;           // none when he can't be had
    virtual Task<bool> ChangeMood(std::string mood) = 0;               // whether he looks different now
    virtual std::shared_ptr<Texture> GetTexture() { return nullptr; }  // a copy of how he looked a moment ago, or none

    virtual void SetSpeaking(bool) {}  // whoever only listens is drawn less often

    void InitOrientationBasedOnPosition(const std::string& leftOrRight);  // turns to the middle of the stage
    void SetOrientation(const std::string& leftOrRight);                  // looks that way

    DialogueActorBase(ActorEntry entry, std::string leftOrRight, std::string specialParam);

    const std::string& Mood() const { return _currentMood; }

    float PictureScale = 1;  // his picture beside that of others: hats need room above the head

protected:
    virtual void Mirror(bool isMirrored) = 0;
    bool IsBakedTo(const std::string& leftOrRight) const;

    ActorEntry _actorEntry;
    std::string _leftOrRight, _specialParam, _currentMood;
    Handle<SceneObject> _roleObj;
    std::shared_ptr<Texture> _renderTexture;
};

class DialogueSkeletonActor : public DialogueActorBase {
public:
    using DialogueActorBase::DialogueActorBase;
    ~DialogueSkeletonActor() override;
    Task<std::shared_ptr<Texture>> Initialize() override;
    Task<bool> ChangeMood(std::string mood) override;
    std::shared_ptr<Texture> GetTexture() override;
    void SetSpeaking(bool isSpeaking) override;

protected:
    void Mirror(bool isMirrored) override;

private:
    Task<Handle<SceneObject>> CreateRole();  // the object that has the skeleton
    Task<Handle<SceneObject>> CreateRud();
    Task<Handle<SceneObject>> CreateSpecialRud(ClientLook look);
    std::string _animationSuffix;  // of the heroine's pose
    float _width = 1;  // of his picture, as a share of its height
    Handle<SkeletonRenderTextureDrawer> _drawer;
    Handle<Game::SkeletalAnimation> _skeletalAnimation;
    std::shared_ptr<CharacterDressUpController> _dressing;
};

class DialogueSpriteActor : public DialogueActorBase {
public:
    using DialogueActorBase::DialogueActorBase;
    Task<std::shared_ptr<Texture>> Initialize() override;
    Task<bool> ChangeMood(std::string mood) override;

protected:
    void Mirror(bool isMirrored) override;

private:
    Handle<TransitionalTextureRenderer> _transitionalTR;
};

}  // namespace Game
