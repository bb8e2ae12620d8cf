/*
 * Shrinks a window's content to the usable part of the screen and lets background pictures grow
 * back over the margins. UnsafeEdges turns the device's pixels into root units, and Fit applies
 * such edges. Extend walks the content and notes in _extended how far each picture grew, so that
 * the next Fit can undo it.
 */
#include "Game/Common/UI/SafeContent.h"

#include "Engine/Platform/Device.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UIText.h"

namespace Game {

constexpr float UsualInset = 120;  // a shallow notch on one side counts for both, up to this

Vec4 SafeContent::UnsafeEdges() {
    const Device& device = Device::Current();
    const UIRoot& root = UIRoot::Get();
    const float unitsPerPixel = root.Width() / device.ScreenSize.X;
    const Rect safe = device.SafeArea;
    const float left = safe.X * unitsPerPixel, right = (device.ScreenSize.X - safe.Right()) * unitsPerPixel;
    // Both sides get the same margin. Insets of 80 and 60 add up to 140 and are held to 120; a
    // single one of 150 stays 150, since the margin is never smaller than either inset.
    const float side = std::max({std::min(left + right, UsualInset), left, right});
    // Black bars lie over part of these.
    const float bar = (device.ScreenSize.Y * unitsPerPixel - root.Height()) / 2;
    const float below = (device.ScreenSize.Y - safe.Bottom()) * unitsPerPixel;
    // If the screen is 700 units high and the root 640, each bar is 30: an inset of 50 leaves 20,
    // and one of 20 leaves 0.
    return {side, std::max(0.0f, safe.Y * unitsPerPixel - bar), side, std::max(0.0f, below - bar)};
}

void SafeContent::Fit(UIComponent& content, Vec2 window, Vec4 edges) {
    // Earlier growth is taken back before anything is measured, or it would add up with each call.
    // The exchange also empties the list for Extend to fill again.
    for (const Picture& picture : std::exchange(_extended, {}))
        if (picture.Object) picture.Object->Outgrow({-picture.Beyond.X, -picture.Beyond.Y, -picture.Beyond.Z, -picture.Beyond.W});
    // A window of 1000 by 600 with edges 50, 20, 50, 0 leaves content of 900 by 580 at 50, 20.
    content.SetSize({window.X - edges.X - edges.Z, window.Y - edges.Y - edges.W}, true);
    content.SetPosition({edges.X, edges.Y});
    if (edges != Vec4{}) Extend(content, {}, content.Size(), edges);
}

// A background reaches an edge and goes along much of it; lists, buttons and what turns or grows have edges of their own.
void SafeContent::Extend(UIComponent& parent, Vec2 corner, Vec2 content, Vec4 edges) {
    for (const Handle<UIObject>& child : parent.Children()) {
        if (child->Rotation() != 0 || child->Scale() != Vec2{1, 1} || child.As<UIText>()) continue;
        const Vec2 size = child->Size();
        // Brings the child's top left corner into the content's coordinates. With a pivot anchor
        // the position marks the pivot: at 100, with pivot 0.5 and size 200, the child starts at
        // 0.
        const Vec2 start = corner + child->Position() - (child->IsPivotAnchor() ? child->Pivot() * size : Vec2{});
        const Vec2 end = start + size;
        if (auto inner = child.As<UIComponent>()) {
            if (!child.As<UIButton>() && !child.As<UIList>() && !inner->Scroll()) Extend(*inner, start, content, edges);
            continue;
        }
        // Half the content's height or width is enough to grow sideways, but only width counts for
        // top and bottom. In content of 900 by 580, a picture of 900 by 100 at the top grows left,
        // up and right, not down.
        const bool isHigh = size.Y >= content.Y / 2, isWide = size.X >= content.X / 2;
        const Vec4 beyond{start.X <= 1 && (isHigh || isWide) ? edges.X : 0, start.Y <= 1 && isWide ? edges.Y : 0,
                          end.X >= content.X - 1 && (isHigh || isWide) ? edges.Z : 0,
                          end.Y >= content.Y - 1 && isWide ? edges.W : 0};
        if (beyond == Vec4{}) continue;
        child->Outgrow(beyond);
        _extended.push_back({child, beyond});
    }
}

}  // namespace Game
