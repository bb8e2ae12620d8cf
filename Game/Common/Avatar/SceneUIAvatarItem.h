// A player's picture on a canvas of the scene, such as a duel's display. Elsewhere it is a CommonAvatarItem.
#pragma once

#include "Engine/Canvas/CanvasImage.h"
#include "Game/Common/Avatar/AvatarChoice.h"

namespace Game {

class SceneUIAvatarItem : public Component, public AvatarChoice {
public:
    Handle<CanvasImage> ImageAvatar, AvatarFrame;
    Handle<SceneObject> AnimatedAvatarRoot;  // in the unit of an animated picture

    using AvatarChoice::SetAvatar;
    Task<> SetAvatar(std::string userId, std::string avatarUrl);
    void CheckLoadAvatarIsFailed();  // asks once more for a picture that hadn't come
    Task<> SetAvatarFrame(std::string path);
    void HideAvatarFrame();

protected:
    LifeId Owner() const override { return LifeId(*this); }
    void Show(std::shared_ptr<Texture> picture) override;
    void Show(std::string url) override;
    Task<Handle<SceneObject>> MakeAnimated(std::string address) override;
    void ShowAnimated(Handle<SceneObject> figure) override;

private:
    void Show(std::shared_ptr<Sprite> picture);
    Task<> LoadPicture(std::string address, int turn);

    std::string _currentUserId, _currentAvatarUrl;
    Handle<SceneObject> _animatedAvatarObj;
    int _turn = 0;  // of what is shown

    CLASS(SceneUIAvatarItem, Component, ImageAvatar, AvatarFrame, AnimatedAvatarRoot)
};

}  // namespace Game
