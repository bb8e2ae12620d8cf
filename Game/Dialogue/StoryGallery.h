// For developers: one state of the story window after the other, without a story. Content/Scenes/StoryGallery.scene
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
