// For developers: a state of the story window without a story, or a whole scene.
//
//     ./play --scene StoryGallery --setting Story=Options
//     ./play --scene StoryGallery --setting Play=FirstMorning
#pragma once

#include <string>

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class StoryGallery : public Component {
protected:
    void OnStart() override { Show().Detach(); }

private:
    Task<> Show();
    CLASS(StoryGallery, Component)
};

}  // namespace Game
