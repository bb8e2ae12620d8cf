// Takes the picture of a dressed figure, for its avatar: her head and shoulders, or the whole pet. It stands on the
// figure and knows where to look.
//
//     CaptureAvatarController AvatarSuffix=0 Center=0,9.6 Side=3.6
#pragma once

#include <string>

#include "Engine/Core/Math.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class CaptureAvatarController : public Component {
public:
    std::string AvatarSuffix = "0";  // of the file: "0" is the player's own
    Vec2 Center;                     // in the figure's own units
    float Side = 4;                  // of the square that the picture shows
    bool IsFlipX = false;

    // As the figure stands now. Throws when the picture can't be kept.
    void CaptureAvatar();
    // The same for whatever can be taken a picture of; false when it can't.
    static bool Capture(const Handle<SceneObject>& figure);

    CLASS(CaptureAvatarController, Component, AvatarSuffix, Center, Side, IsFlipX)
};

}  // namespace Game
