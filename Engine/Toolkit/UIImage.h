// A picture of a package, or any texture. What images and loaders draw is the same: a UIPicture.
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Fields.h"
#include "Engine/Graphics/DrawList.h"
#include "Engine/Toolkit/UIObject.h"

namespace Engine {

ENUM(UIFlip, None, Horizontal, Vertical, Both)
// How a part of the picture shows: from the left or top, or as a pie from the top, clockwise.
ENUM(UIFillWay, None, Horizontal, Vertical, Radial)

struct UIPicture {
    std::shared_ptr<Sprite> Content;  // shared: whoever draws it never owns the texture
    std::shared_ptr<Material> Look;
    Color Tint = White;
    UIFlip Flip = UIFlip::None;
    UIFillWay FillWay = UIFillWay::None;
    bool FillFromEnd = false;  // from the right, from the bottom, or counterclockwise
    float FillAmount = 1;
    bool Tiled = false;

    void Draw(DrawList& list, const UIDrawState& state, const Rect& box) const;

private:
    void DrawFilled(DrawList& list, const Material* material, const Affine& place, const Rect& box, Color tint) const;
};

class UIImage : public UIObject {
public:
    std::string Icon() const override { return _url; }
    void SetIcon(std::string url) override;  // "ui://Package/Picture"; nothing shows when there is none
    void SetSprite(std::shared_ptr<Sprite> sprite);
    void SetTexture(std::shared_ptr<Texture> texture);
    const std::shared_ptr<Sprite>& GetSprite() const { return _picture.Content; }

    Color Tint() const override { return _picture.Tint; }
    void SetTint(Color tint) override { _picture.Tint = tint; }
    UIFlip Flip() const { return _picture.Flip; }
    void SetFlip(UIFlip flip) { _picture.Flip = flip; }
    const std::shared_ptr<Material>& GetMaterial() const { return _picture.Look; }
    void SetMaterial(std::shared_ptr<Material> material) { _picture.Look = std::move(material); }
    void SetFill(UIFillWay way, bool fromEnd = false);
    float FillAmount() const { return _picture.FillAmount; }
    void SetFillAmount(float amount) { _picture.FillAmount = Clamp01(amount); }
    void SetTiled(bool tiled) { _picture.Tiled = tiled; }

    void Draw(DrawList& list, const UIDrawState& state) override;

private:
    std::string _url;
    UIPicture _picture;
};

}  // namespace Engine
