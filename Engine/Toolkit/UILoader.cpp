/*
 * Shows one piece of content in a box, either a sprite kept in _picture or a component kept in
 * _component, chosen by URL or handed in directly. Drop clears the former content first and raises
 * _request, which lets a slow answer from the source be recognised as outdated. Arrange then
 * derives the content's rectangle _box from size, fit and alignment, and Draw paints the sprite
 * there. A component is given its own size or scale and position instead.
 */
#include "Engine/Toolkit/UILoader.h"

#include "Engine/Toolkit/UIPackage.h"

namespace Engine {

namespace {

UILoader::Source& TheSource() {
    static UILoader::Source source;
    return source;
}

}  // namespace

void UILoader::SetSource(Source source) {
    TheSource() = std::move(source);
}

void UILoader::SetUrl(std::string url) {
    if (url == _url) return;
    _url = std::move(url);
    Drop();
    if (_url.empty()) {
        Arrange();
    } else if (!_url.starts_with("ui://")) {
        // Set before the call, because a source that answers at once clears it again inside
        // LoadFromSource.
        _loading = true;
        LoadFromSource(_url, _request).Detach();
    } else if (auto sprite = UIPackage::Picture(_url)) {
        // The sprite may still lack its texture here: UIPackage starts the atlas fetch and fills
        // the same sprite in later, so OnLoaded can run before the pixels are there.
        ShowSprite(std::move(sprite));
    } else {
        _component = UIPackage::Create<UIComponent>(_url);
        if (_component) TakeIn(*_component);
        Arrange();
        OnLoaded(static_cast<bool>(_component));
    }
}

// Takes the URL by value, since _url may have changed by the time the source answers.
Task<> UILoader::LoadFromSource(std::string url, uint32_t request) {
    std::shared_ptr<Sprite> sprite;
    if (TheSource()) sprite = co_await TheSource()(url);
    if (request != _request) co_return;  // it shows something else by now
    _loading = false;
    if (sprite)
        ShowSprite(std::move(sprite));
    else
        ShowError();
}

void UILoader::ShowSprite(std::shared_ptr<Sprite> sprite) {
    _picture.Content = std::move(sprite);
    Arrange();
    OnLoaded(true);
}

void UILoader::ShowError() {
    Arrange();
    OnLoaded(false);
}

void UILoader::SetSprite(std::shared_ptr<Sprite> sprite) {
    // Forgetting the URL lets a later SetUrl with the same address load again instead of returning
    // early.
    _url.clear();
    Drop();
    _picture.Content = std::move(sprite);
    Arrange();
}

void UILoader::SetTexture(std::shared_ptr<Texture> texture) {
    SetSprite(texture ? Sprite::Whole(std::move(texture)) : nullptr);
}

void UILoader::Drop() {
    ++_request;
    _loading = false;
    _picture.Content = nullptr;
    // _component is emptied before the component leaves the stage, so listeners that run meanwhile
    // find the loader without it.
    if (Handle<UIComponent> component = std::exchange(_component, nullptr)) {
        LetGo(*component);
        component->Dispose();
    }
}

void UILoader::OnDispose() {
    Drop();
}

Vec2 UILoader::ContentSize() const {
    // The authored size, not the current one, since Stretch resizes the component and would
    // otherwise feed its own result back in.
    if (_component) return _component->AuthoredSize();
    return _picture.Content ? _picture.Content->FullSize() : Vec2{};
}

void UILoader::SetFit(UIFit fit) {
    _fit = fit;
    Arrange();
}

void UILoader::SetAlign(Vec2 share) {
    _align = share;
    Arrange();
}

void UILoader::SetShrinkOnly(bool shrinkOnly) {
    _shrinkOnly = shrinkOnly;
    Arrange();
}

void UILoader::SetAutoSize(bool autoSize) {
    _autoSize = autoSize;
    Arrange();
}

void UILoader::Arrange() {
    if (_arranging) return;
    Vec2 content = ContentSize();
    if (content.X <= 0 || content.Y <= 0) {
        _box = {};
        return;
    }
    if (_autoSize) {
        // SetSize calls SizeChanged, which calls Arrange again; the flag ends that inner call.
        _arranging = true;
        SetSize(content);
        _arranging = false;
    }
    Vec2 room = Size();
    // Content of 100 by 100 in a room of 200 by 100 gives 2 and 1. Inside takes 1 and, centred,
    // lies at x 50; Cover takes 2 and lies at y -50.
    Vec2 scale{room.X / content.X, room.Y / content.Y};
    switch (_fit) {
        case UIFit::None: scale = {1, 1}; break;
        case UIFit::Inside: scale.X = scale.Y = std::min(scale.X, scale.Y); break;
        case UIFit::Cover: scale.X = scale.Y = std::max(scale.X, scale.Y); break;
        case UIFit::Width: scale.Y = scale.X; break;
        case UIFit::Height: scale.X = scale.Y; break;
        case UIFit::Stretch: break;
    }
    // Each axis is limited by itself, so Stretch with 2 and 0.5 becomes 1 and 0.5.
    if (_shrinkOnly) scale = {std::min(scale.X, 1.0f), std::min(scale.Y, 1.0f)};
    Vec2 size = content * scale;
    _box = {(room.X - size.X) * _align.X, (room.Y - size.Y) * _align.Y, size.X, size.Y};
    if (!_component) return;
    // A component that fills the box is laid out anew in it; otherwise it is scaled as a picture would be.
    if (_fit == UIFit::Stretch) {
        _component->SetSize(size);
    } else {
        _component->SetScale(scale);
    }
    Vec2 pivot = _component->Pivot();
    // A component scales around its pivot, which shifts its corner. With pivot 0.5, width 100 and
    // scale 2, adding 0.5 * (200 - 100) = 50 brings the corner back to the box's edge.
    _component->SetPosition(_box.Position() +
                            (_component->IsPivotAnchor() ? pivot * size : pivot * (size - _component->Size())));
}

void UILoader::SetTint(Color tint) {
    _picture.Tint = tint;
    if (_component) _component->SetTint(tint);
}

void UILoader::SetFill(UIFillWay way, bool fromEnd) {
    _picture.FillWay = way;
    _picture.FillFromEnd = fromEnd;
}

void UILoader::Draw(DrawList& list, const UIDrawState& state) {
    if (_component) {
        _component->DrawIn(list, state);
        return;
    }
    bool sticksOut = _fit == UIFit::Cover && _picture.Content;
    if (sticksOut) list.PushClip({0, 0, Width(), Height()}, state.Place);
    _picture.Draw(list, state, _box);
    if (sticksOut) list.PopClip();
}

Handle<UIObject> UILoader::HitTest(Vec2 local) {
    // The content is asked before the loader itself; an untouchable loader keeps touches from its
    // content too.
    if (_component && IsTouchable()) {
        if (Handle<UIObject> inside = _component->HitTestIn(local)) return inside;
    }
    return UIObject::HitTest(local);
}

}  // namespace Engine
