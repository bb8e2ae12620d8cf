// The start screen: logo, living background, the play button and what stands around them. The start scene's controller
// shows one after the other; the play button leads into the game.
#pragma once

#include <string>

#include "Engine/Animation/ClipPlayer.h"
#include "Engine/Canvas/CanvasButton.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Core/Task.h"
#include "Game/Common/Animation/SkeletalAnimation.h"

namespace Game {

class GameStartWindow : public Component {
public:
    Handle<SceneObject> Bottom;          // holds the logo and the background
    Handle<ClipPlayer> StartWindowAnim;  // what the player sees while the game loads; its clip takes it away
    Handle<SceneObject> ButtonParent;
    Handle<CanvasButton> PlayButton;
    Handle<CanvasButton> LoginBtn;
    Handle<CanvasText> PFIDText;  // may be missing
    Handle<CanvasText> VersionText;
    Handle<SceneObject> PrivacyPolicy;
    Handle<SceneObject> LogoSkeletonTrans;
    Handle<SkeletalAnimation> LogoSkeleton;

    void RefreshText();
    Task<> LoadAnimationSkeleton();
    Task<> ShowAnimation();
    void CheckPFID();               // shows who the player is, once that is known
    void CheckShowPrivacyPolicy();  // only before the first game
    void CheckShowLoginBtn() { HideBtn(LoginBtn); }
    void ShowPlayButton();  // after the privacy notice, for which it makes room

    // From the aspect ratio of the screen.
    struct LogoFit {
        float Scale = 1, Rise = 0;
    };
    static LogoFit FitLogo(float aspect);
    static float FitBackground(float aspect);

protected:
    void OnCreate() override;

private:
    Task<> InviteHeroine();
    static void ShowBtn(const Handle<CanvasButton>& button);
    static void HideBtn(const Handle<CanvasButton>& button);
    Task<> OnPlayButtonClick();
    Task<bool> CheckNecessaryAsset();
    static Task<> ShowOpening();
    static void CheckForceGuide();

    Handle<SceneObject> _animationSkeletonTrans;
    Handle<SkeletalAnimation> _animationSkeleton;

    CLASS(GameStartWindow, Component, Bottom, StartWindowAnim, ButtonParent, PlayButton, LoginBtn, PFIDText,
          VersionText, PrivacyPolicy, LogoSkeletonTrans, LogoSkeleton)
};

}  // namespace Game
