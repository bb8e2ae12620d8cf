#include "Game/MainTown/RestingView.h"

#include <algorithm>
#include <limits>
#include <vector>

#include "Engine/Canvas/CanvasRect.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/MainTown/RestaurantUI.h"

namespace Game {

// Where the display has its buttons, in its own units, from the left and the upper edge; from the right or the lower
// one where X or Y is negative. It opens only after the view has come to rest.
static constexpr Rect Buttons[] = {
    {0, 0, 650, 200},        // the player's picture and hearts
    {0, 200, 210, 240},      // the pet
    {-940, 0, 940, 175},     // money
    {-430, 175, 430, 250},   // shop and settings
    {-380, 425, 380, 760},   // events
    {-370, -356, 370, 356},  // the next level
    {0, -251, 100000, 251},  // features and more events
};

struct Sign {
    Rect Place;
    float Weight = 1;
    bool MustBeSeen = false;  // all of it
};

static std::vector<Sign> Signs(Vec2 focus, const Handle<RestaurantUI>& next) {
    constexpr float House = 3, Shown = 4;
    std::vector<Sign> signs;
    for (const Handle<RestaurantUI>& house : SceneObject::FindComponents<RestaurantUI>()) {
        const float weight = (house->GetObject().Position().XY() - focus).Length() < House ? Shown : 1;
        auto add = [&](const Handle<SceneObject>& sign, bool mustBeSeen) {
            if (sign && sign->IsActive()) signs.push_back({sign->Get<CanvasRect>()->WorldBox(), weight, mustBeSeen});
        };
        add(house->PlayNodeTrans, false);
        add(house->UpgradeTrans, false);
        if (house->NewRestaurantBubble) add(house->NewRestaurantBubble->Owner(), house == next);
    }
    return signs;
}

// How much of the signs lies under buttons, in square units of the town.
static float Hidden(Vec2 middle, Vec2 half, const std::vector<Sign>& signs) {
    const float unit = 2 * half.Y / UIRoot::Get().Height();
    const Rect view{middle.X - half.X, middle.Y - half.Y, 2 * half.X, 2 * half.Y};
    auto area = [](Rect place) { return place.Empty() ? 0 : place.Width * place.Height; };
    float hidden = 0;
    for (const Sign& sign : signs) {
        const Rect seen = sign.Place.Intersect(view);
        // Rather out of sight than under a button.
        if (sign.MustBeSeen && area(seen) < 0.99f * area(sign.Place)) {
            hidden += 0.7f * area(sign.Place);
            continue;
        }
        for (const Rect& button : Buttons) {
            const float left = (button.X < 0 ? view.Right() : view.X) + button.X * unit;
            const float bottom = (button.Y < 0 ? view.Y : view.Bottom()) - button.Bottom() * unit;
            hidden += sign.Weight * area(seen.Intersect({left, bottom, button.Width * unit, button.Height * unit}));
        }
    }
    return hidden;
}

Vec3 RestingView(Vec3 focus, const CameraRig::Edges& town, float halfHeight, const Handle<RestaurantUI>& next) {
    constexpr float Farthest = 4.5f, Highest = 1.5f, Step = 0.3f, CostOfWay = 0.02f;
    const Vec2 screen = UIRoot::Get().Size(), half{halfHeight * screen.X / screen.Y, halfHeight};
    auto within = [](float at, float low, float high) {
        return low < high ? std::clamp(at, low, high) : (low + high) / 2;
    };
    const std::vector<Sign> signs = Signs(focus.XY(), next);
    auto place = [&](float x, float y) {
        return Vec2{within(focus.X + x, town.Left + half.X, town.Right - half.X),
                    within(focus.Y + y, town.Bottom + half.Y, town.Top - half.Y)};
    };
    const Vec2 start = place(0, 0);
    Vec2 best = start;
    float least = std::numeric_limits<float>::max();
    for (float y = -Highest; y <= Highest; y += Step)
        for (float x = -Farthest; x <= Farthest; x += Step) {
            const Vec2 middle = place(x, y);
            const float cost = Hidden(middle, half, signs) + CostOfWay * (middle - start).Length();
            if (cost < least) least = cost, best = middle;
        }
    return {best.X, best.Y, focus.Z};
}

}  // namespace Game
