/*
 * Loads pictures from files, and saves what a camera, a texture or the window shows. Each capture
 * ends in Write, which throws on failure; the two that take a part go through Cut first, which
 * turns the part's bottom-left measure into the image's top-left one.
 */
#include "Game/Common/Utilities/FileUtils.h"

#include <filesystem>
#include <stdexcept>

#include "Engine/Core/Log.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Graphics/DrawList.h"

namespace Game {
namespace {

// Parts are measured from the bottom left, images from the top left.
Image Cut(const Image& image, const Rect& part) {
    int height = TowardZero(part.Height);
    Image cut = Image::Blank(TowardZero(part.Width), height);
    // The offsets are negative to push the unwanted left and top out of the cut. In an image 1080
    // high, a part with Y 100 and Height 200 gives 200 + 100 - 1080 = -780: row 780 becomes the
    // top row.
    cut.Paste(image, -TowardZero(part.X), height + TowardZero(part.Y) - image.Height);
    return cut;
}

void Write(const std::string& path, const std::string& picture) {
    if (!WriteFile(path, picture)) throw std::runtime_error("The picture can't be written to " + path);
}

}  // namespace

std::shared_ptr<Texture> FileUtils::LoadTexture(const std::string& path) {
    if (auto bytes = ReadFile(path)) return Texture::From(Image::Decode(*bytes));
    Log::Error("不存在文件 " + path);
    return nullptr;
}
std::shared_ptr<Sprite> FileUtils::LoadSprite(const std::string& path) {
    auto texture = LoadTexture(path);
    return texture ? Sprite::Whole(texture) : nullptr;
}

void FileUtils::DeleteFile(const std::string& path) {
    // With an error code to fill, remove doesn't throw; a failed deletion goes unnoticed.
    std::error_code ignored;
    std::filesystem::remove(path, ignored);
}
int64_t FileUtils::GetFileSize(const std::string& path) {
    std::error_code error;
    auto size = std::filesystem::file_size(path, error);
    return error ? 0 : static_cast<int64_t>(size);
}

std::shared_ptr<Texture> ScreenShotUtils::CaptureScreenShot(const Camera& camera, const Rect& part,
                                                            const std::string& path) {
    // If a later step throws, no older picture is left at the path to pass for the new one.
    FileUtils::DeleteFile(path);
    auto target = Texture::Target(TowardZero(part.Width), TowardZero(part.Height));
    camera.RenderInto(*target);
    Image image = Cut(target->Read(), part);
    // Must come before the return, which moves the image away into the texture.
    Write(path, image.EncodePng());
    return Texture::From(std::move(image));
}
void ScreenShotUtils::CaptureScreenShot(const Texture& target, const std::string& path) {
    Write(path, target.Read().EncodePng());
}
void ScreenShotUtils::CaptureScreenShot(const Rect& part, const std::string& path) {
    FileUtils::DeleteFile(path);
    Write(path, Cut(Renderer::ReadWindow(), part).EncodeJpeg());
}

}  // namespace Game
