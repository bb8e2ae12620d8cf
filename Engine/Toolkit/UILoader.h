// Shows whatever its URL names: a picture or a component of a package, or what the game's own source finds for
// "atlas://…" and the like. An empty or unknown URL shows nothing. A new URL drops the answer to the older one.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Engine/Toolkit/UIImage.h"

namespace Engine {

// How the content lies in the loader's box.
ENUM(UIFit, None, Inside, Width, Height, Stretch, Cover)

class UILoader : public UIObject {
public:
    // Finds the picture for a URL that no package has; none when it can't. The answer may come later.
    using Source = std::function<Task<std::shared_ptr<Sprite>>(std::string url)>;
    static void SetSource(Source source);

    std::string Icon() const override { return _url; }
    void SetIcon(std::string url) override { SetUrl(std::move(url)); }
    const std::string& ContentUrl() const { return _url; }
    void SetUrl(std::string url);
    void SetSprite(std::shared_ptr<Sprite> sprite);  // the caller's own picture; forgets the URL
    void SetTexture(std::shared_ptr<Texture> texture);
    const std::shared_ptr<Sprite>& GetSprite() const { return _picture.Content; }
    Handle<UIComponent> Component() const { return _component; }  // when the URL names one
    bool IsLoading() const { return _loading; }
    Event<bool> OnLoaded;  // whether something shows now

    Vec2 ContentSize() const;  // as authored; 0, 0 when empty
    void SetFit(UIFit fit);
    void SetAlign(Vec2 share);  // 0, 0: top left; 0.5, 0.5: centre, the default
    void SetShrinkOnly(bool shrinkOnly);
    void SetAutoSize(bool autoSize);  // the box takes the content's size

    Color Tint() const override { return _picture.Tint; }
    void SetTint(Color tint) override;
    const std::shared_ptr<Material>& GetMaterial() const { return _picture.Look; }
    void SetMaterial(std::shared_ptr<Material> material) { _picture.Look = std::move(material); }
    void SetFlip(UIFlip flip) { _picture.Flip = flip; }
    void SetFill(UIFillWay way, bool fromEnd = false);
    float FillAmount() const { return _picture.FillAmount; }
    void SetFillAmount(float amount) { _picture.FillAmount = Clamp01(amount); }

    void Draw(DrawList& list, const UIDrawState& state) override;
    Handle<UIObject> HitTest(Vec2 local) override;

protected:
    void OnDispose() override;
    void SizeChanged() override { Arrange(); }

private:
    Task<> LoadFromSource(std::string url, uint32_t request);
    void ShowSprite(std::shared_ptr<Sprite> sprite);
    void ShowError();
    void Drop();
    void Arrange();

    std::string _url;
    UIPicture _picture;
    Handle<UIComponent> _component;
    Rect _box;  // of the content, in the loader
    UIFit _fit = UIFit::Inside;
    Vec2 _align{0.5f, 0.5f};
    uint32_t _request = 0;
    bool _shrinkOnly = false, _autoSize = false, _loading = false, _arranging = false;
};

}  // namespace Engine
