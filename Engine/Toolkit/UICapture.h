// A picture of any toolkit object as it stands now, whether it is on stage or not.
#pragma once

#include <memory>

#include "Engine/Graphics/Texture.h"
#include "Engine/Toolkit/UIObject.h"

namespace Engine {

// Drawn at scale 1 inside the call, at the object's present size; 1 x 1 and clear when there is nothing to draw.
std::shared_ptr<Texture> CaptureTexture(UIObject& object, float scale = 1);
Image CaptureImage(UIObject& object, float scale = 1);

}  // namespace Engine
