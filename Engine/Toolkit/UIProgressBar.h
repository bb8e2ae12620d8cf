// Shows a value between two others: its child "bar" grows in width, "bar_v" in height, "title" tells the value. The
// middle of a child "grip" stands at the end of the bar.
#pragma once

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIComponent.h"

namespace Engine {

ENUM(UIProgressTitle, Percent, ValueAndMax, Value, Max, None)

class UIProgressBar : public UIComponent {
public:
    double Min() const { return _min; }
    double Max() const { return _max; }
    double Value() const { return _value; }
    void SetMin(double min);
    void SetMax(double max);
    void SetValue(double value);  // ends a tween of it; may lie outside, the bar then shows full or empty
    Tween TweenTo(double value, float seconds);  // evenly; ends the former one. See Tween for its callbacks

    void SetTitleKind(UIProgressTitle kind);
    void SetReversed(bool reversed);  // grows from the right or the bottom
    float Share() const;              // 0 to 1

protected:
    void Constructed() override { Show(); }
    void SizeChanged() override;
    void LayOut() override;
    void Show();
    bool IsReversed() const { return _reversed; }
    float FullLength(bool upright) const;  // of the bar
    Vec2 BarEnd(bool upright) const;       // the middle of the edge that moves

private:
    void ShowValue(double value);
    void ShowBar(std::string_view name, float share, bool upright);
    Vec2 SpareOf(const UIObject& bar) const;
    double _min = 0, _max = 100, _value = 50;
    UIProgressTitle _titleKind = UIProgressTitle::Percent;
    bool _reversed = false;
    mutable Vec2 _spare{-1, -1};  // how much smaller than the component the full bar is; unknown until there is one
    Tween _tween;
};

}  // namespace Engine
