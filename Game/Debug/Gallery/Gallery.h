// For developers: every kind of part, text, motion, character and effect in one scene. ./play --scene Gallery
// With --setting Reward=yes the player is given one reward of each kind, with Reward=TreasureBox out of that box.
#pragma once

#include "Engine/Stage/CameraRig.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Engine {
class UIComponent;
}

namespace Game {

class Gallery : public Component {
public:
    std::string Page = "Widgets";  // the first one; --setting GalleryPage=Scene
    Handle<CameraRig> Rig;
    Handle<SceneObject> Target;

    static Task<> ShowWindow(std::string name);  // any one, such as BasicInformationWindow

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    Task<> Open();
    Task<> MoveCamera();
    Task<> ShowRewards();
    Task<> ShowGifts();
    void ShowList();
    Task<> PlayWays();
    Handle<UIComponent> _window;

    CLASS(Gallery, Component, Page, Rig, Target)
};

}  // namespace Game
