// What the parts of the level's display have in common.
#pragma once

#include <memory>
#include <string>

#include "Engine/Canvas/CanvasImage.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Stage/SceneObject.h"
#include "Game/Engine.h"

namespace Game::HudParts {

// Pictures that are chosen while the level runs, from a folder of the content. None, and logged, when it has no such
// one.
std::shared_ptr<Sprite> PictureIn(const std::string& folder, const std::string& name);

// Trembles around its normal size and ends there.
void ShakeScale(const Handle<SceneObject>& object, float seconds);
// Lights up once; an absent picture needs no light.
void Flash(const Handle<CanvasImage>& picture);

}  // namespace Game::HudParts
