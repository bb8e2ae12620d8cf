/*
 * Turns a value between two bounds into the length of a child bar, the text of a title and the
 * place of a grip. The setters store their field and end in Show, which works all three out again
 * from the fields. A change of size marks the layout as old, and LayOut then comes to Show as
 * well. The steps of a tween arrive through ShowValue.
 */
#include "Engine/Toolkit/UIProgressBar.h"

#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UILoader.h"

namespace Engine {
namespace {

// Rounds down, but lifts the value a little first: 2.9999999999 gives "3" and 2.99 gives "2".
std::string Number(double value) {
    return std::to_string(static_cast<int64_t>(std::floor(value + 1e-9)));
}

}  // namespace

void UIProgressBar::SetMin(double min) {
    _min = min;
    Show();
}

void UIProgressBar::SetMax(double max) {
    _max = max;
    Show();
}

void UIProgressBar::SetValue(double value) {
    _tween.Kill();
    ShowValue(value);
}

Tween UIProgressBar::TweenTo(double value, float seconds) {
    _tween.Kill();
    // The steps go to ShowValue, since SetValue would kill the tween that is calling.
    _tween = Tween::FromTo<double>(this, _value, value, seconds, [this](double now) { ShowValue(now); });
    _tween.SetEase(Ease::Linear);
    return _tween;
}

void UIProgressBar::ShowValue(double value) {
    _value = value;
    Show();
}

void UIProgressBar::SetTitleKind(UIProgressTitle kind) {
    _titleKind = kind;
    Show();
}

void UIProgressBar::SetReversed(bool reversed) {
    _reversed = reversed;
    Show();
}

float UIProgressBar::Share() const {
    double range = _max - _min;
    // An empty or inverted range gives 0 and avoids a division by zero.
    return range > 0 ? Clamp01(static_cast<float>((_value - _min) / range)) : 0;
}

// Later than the bar's own relations, which stretch it with the component.
void UIProgressBar::SizeChanged() {
    UIComponent::SizeChanged();
    LayoutIsOld();
}

void UIProgressBar::LayOut() {
    UIComponent::LayOut();
    Show();
}

void UIProgressBar::Show() {
    float share = Share();
    if (Handle<UIObject> title = Find("title")) {
        switch (_titleKind) {
            case UIProgressTitle::Percent: title->SetText(Number(share * 100) + "%"); break;
            case UIProgressTitle::ValueAndMax: title->SetText(Number(_value) + "/" + Number(_max)); break;
            case UIProgressTitle::Value: title->SetText(Number(_value)); break;
            case UIProgressTitle::Max: title->SetText(Number(_max)); break;
            case UIProgressTitle::None: break;
        }
    }
    ShowBar("bar", share, false);
    ShowBar("bar_v", share, true);
    Handle<UIObject> grip = Find("grip");
    if (!grip) return;
    bool upright = !Find("bar");
    // Read after ShowBar, because the grip needs the bar's new end.
    Vec2 end = BarEnd(upright), place = grip->Corner();
    if (upright)
        place.Y = end.Y - grip->Height() / 2;
    else
        place.X = end.X - grip->Width() / 2;
    grip->SetCorner(place);
}

// When the bar is first seen it has its full length.
Vec2 UIProgressBar::SpareOf(const UIObject& bar) const {
    Vec2 size = bar.Size();
    // Measured once, before ShowBar shortens the bar: 190 in a component of 200 spares 10, so at
    // 300 the full bar is 290.
    if (_spare.X < 0 && size.X > 0 && size.Y > 0) _spare = Size() - size;
    return {std::max(_spare.X, 0.0f), std::max(_spare.Y, 0.0f)};
}

float UIProgressBar::FullLength(bool upright) const {
    Handle<UIObject> bar = Find(upright ? "bar_v" : "bar");
    Vec2 full = bar ? Size() - SpareOf(*bar) : Size();
    return upright ? full.Y : full.X;
}

Vec2 UIProgressBar::BarEnd(bool upright) const {
    Handle<UIObject> bar = Find(upright ? "bar_v" : "bar");
    if (!bar) return {};
    Vec2 start = bar->Corner(), size = bar->Size();
    float length = _reversed ? 0 : upright ? size.Y : size.X;
    return upright ? Vec2{start.X + size.X / 2, start.Y + length} : Vec2{start.X + length, start.Y + size.Y / 2};
}

void UIProgressBar::ShowBar(std::string_view name, float share, bool upright) {
    Handle<UIObject> bar = Find(name);
    if (!bar) return;
    float shown = FullLength(upright) * share;
    Vec2 size = bar->Size(), place = bar->Position();
    float& length = upright ? size.Y : size.X;
    float& start = upright ? place.Y : place.X;
    // Needs the old length, so it comes before the assignment. At 10 with length 80, showing 50
    // moves the start to 40 and the far edge stays at 90.
    if (_reversed) start += length - shown;
    length = shown;
    bar->SetSize(size, true);
    bar->SetPosition(place);
}

}  // namespace Engine
