/*
 * Shows or hides one star of a level, and animates a new one with a copy of its picture while the
 * real star keeps its place. The copy may first fly in across the root; both ways end in Land,
 * which spins and scales it over the star's place. ComeToRest then runs on its own, shows the real
 * star and disposes of the copy. The copy can be disposed of during a wait, so its handle is
 * tested after each one before the copy is used again.
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/StarItem.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UIRoot.h"

namespace Game {

UI_CLASS(StarItem);

namespace {

Tween ScaleTo(const Handle<UIObject>& star, float scale, float seconds) {
    return Tween::FromTo<float>(*star, star->Scale().X, scale, seconds, [star](float value) { star->SetScale(value); })
        .SetEase(Ease::ExpoOut);
}

}  // namespace

void StarItem::Constructed() {
    _imgStar = Need<UIImage>("ImgStar");
}

void StarItem::Init(bool isLit) {
    _imgStar->SetVisible(isLit);
}

void StarItem::OnDispose() {
    if (_flyingImg) _flyingImg->Dispose();  // it may fly over other windows
}

Handle<UIImage> StarItem::Copy() const {
    Handle<UIImage> star(new UIImage);
    star->SetSprite(_imgStar->GetSprite());
    star->SetSize(_imgStar->Size());
    // Spinning and scaling are to happen around the middle of the star, not around a corner.
    star->SetPivot({0.5f, 0.5f});
    star->SetTouchable(false);
    return star;
}

Task<> StarItem::ShowSimpleUpgradeEffect(Handle<UIComponent> parent) {
    return Land(Copy(), parent);
}

Task<> StarItem::ShowUpgradeEffect(Handle<UIObject> source) {
    Handle<UIComponent> root(&UIRoot::Get());
    Vec2 start = source->ToRoot(Vec2()), way = _imgStar->ToRoot(Vec2()) - start;
    // Otherwise the star would be seen at its goal while its copy is still flying there;
    // ComeToRest shows it again.
    _imgStar->SetVisible(false);
    Handle<UIImage> star = _flyingImg = Copy();
    root->Add(star);
    star->SetPosition(start);
    co_await ScaleTo(star, 3, 0.2f).WaitForEnd();
    if (!star) co_return;
    ScaleTo(star, 1, 0.4f);
    // The middle point has half of the way in Y but only an eighth in X, which bends the path: for
    // a way of (80, 200) it lies at (10, 100) from the start.
    auto path = std::make_shared<SmoothPath>(std::vector<Vec3>{start, start + way * Vec2{0.125f, 0.5f}, start + way});
    co_await Tween::FromTo<float>(*star, 0, 1, 0.4f,
                                  [star, path](float ratio) {
                                      Vec3 place = path->At(ratio);
                                      star->SetPosition({place.X, place.Y});
                                  })
        .SetEase(Ease::SineIn)
        .WaitForEnd();
    if (star) co_await Land(star, root);
}

Task<> StarItem::Land(Handle<UIImage> star, Handle<UIComponent> parent) {
    _flyingImg = star;
    parent->Add(star);
    star->SetPosition(_imgStar->ToOther({}, *parent));
    Tween::FromTo<float>(*star, 0, 360, 0.2f, [star](float angle) { star->SetRotation(angle); }).SetEase(Ease::Linear);
    co_await ScaleTo(star, 2, 0.2f).WaitForEnd();
    if (star) co_await ScaleTo(star, 0.7f, 0.2f).WaitForEnd();
    // Detached, so that the caller goes on after about 0.4 seconds, while the star still grows
    // from 0.7 back to 1.
    if (star) ComeToRest(star).Detach();
}

Task<> StarItem::ComeToRest(Handle<UIImage> star) {
    co_await ScaleTo(star, 1, 0.1f).WaitForEnd();
    _imgStar->SetVisible(true);
    if (star) star->Dispose();
}

}  // namespace Game
