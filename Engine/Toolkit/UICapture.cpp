/*
 * Draws an object into a texture of its size times the scale, which CaptureImage then reads back.
 */
#include "Engine/Toolkit/UICapture.h"

#include "Engine/Graphics/DrawList.h"

namespace Engine {

std::shared_ptr<Texture> CaptureTexture(UIObject& object, float scale) {
    Vec2 size = object.Size() * scale;
    DrawList list;
    UIDrawState state;
    // Draw takes alpha and grey from its caller, so the object's own are handed in.
    state.Alpha = object.Alpha();
    state.Greyed = object.IsGreyed();
    if (size.X >= 1 && size.Y >= 1) object.Draw(list, state);
    if (list.Commands().empty()) return Texture::Target(1, 1);
    auto pixels = [](float length) { return static_cast<int>(std::clamp(std::ceil(length), 1.0f, 8192.0f)); };
    auto target = Texture::Target(pixels(size.X), pixels(size.Y));
    Renderer::Clear(Transparent, target.get());
    // The view is the rounded target divided by the scale, so nothing stretches: 10.5 units at
    // scale 1 get 11 pixels and a view 11 wide.
    Renderer::Draw(list, {object.Size() / 2, target->Size() / scale, true}, target.get());
    return target;
}

Image CaptureImage(UIObject& object, float scale) {
    Image image = CaptureTexture(object, scale)->Read();
    return image.IsEmpty() ? Image::Blank(1, 1) : image;
}

}  // namespace Engine
