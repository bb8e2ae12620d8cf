// The one photo that the player has taken and may share. It is gone when the photo window closes.
#pragma once

#include <memory>
#include <string>

#include "Game/Engine.h"

namespace Engine {
struct Image;
class Sprite;
}  // namespace Engine

namespace Game::PhotoSharingHelper {

inline constexpr int PhotoWidth = 1024, PhotoHeight = 676;  // of what a camera has taken
inline constexpr float ComponentCaptureWidth = 2326;  // of a window that is its own photo

std::string PhotoPath();
void CreateSharePhoto(const Image& photo);  // in place of the last one; throws when it can't be kept
void DeletePhoto();
std::shared_ptr<Sprite> LoadPhoto();  // none, and logged, without one
void SharePhoto();

}  // namespace Game::PhotoSharingHelper
