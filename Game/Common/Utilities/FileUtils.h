// Pictures as files: avatars, photos and what the player took of the screen.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "Engine/Graphics/Texture.h"
#include "Engine/Stage/Camera.h"
#include "Game/Engine.h"

namespace Game {

namespace FileUtils {

// PNG or JPEG in its own size. Nothing, and an error in the log, when there is no such file.
std::shared_ptr<Texture> LoadTexture(const std::string& path);
std::shared_ptr<Sprite> LoadSprite(const std::string& path);

void DeleteFile(const std::string& path);      // an absent one is no error
int64_t GetFileSize(const std::string& path);  // 0 when it doesn't exist

}  // namespace FileUtils

// The picture replaces the file at the path; one that can't be written throws.
namespace ScreenShotUtils {

// What the camera sees in a picture of the part's size, on a clear ground. Saved as PNG.
std::shared_ptr<Texture> CaptureScreenShot(const Camera& camera, const Rect& part, const std::string& path);
void CaptureScreenShot(const Texture& target, const std::string& path);
// A part of the screen, in pixels from its bottom left. Saved as JPEG.
void CaptureScreenShot(const Rect& part, const std::string& path);

}  // namespace ScreenShotUtils
}  // namespace Game
