// Gives the text of a canvas its words in the player's language, and letters that can write them.
#pragma once

#include <string>

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class SceneUITextLanguage : public Component {
public:
    std::string TextKey;  // empty: the text stays as it was written

protected:
    void OnCreate() override;

    CLASS(SceneUITextLanguage, Component, TextKey)
};

}  // namespace Game
