/*
 * Works out points on an arc and moves food along it to where it already lies, in the coordinates
 * of its parent.
 */
#include "Game/Restaurant/RestaurantEntity/FoodFlight.h"

#include "Engine/Motion/Tween.h"
#include "Engine/Stage/SceneObject.h"

namespace Game {

Vec3 OnArc(Vec3 from, Vec3 to, float share) {
    constexpr float Steepness = 0.25f;
    Vec3 way = to - from;
    Vec3 now = from + way * share;
    // The factor 4 * share * (1 - share) is 0 at both ends and 1 halfway, so a way of 3 across and
    // 1 up rises 1 above the straight line.
    now.Y += Steepness * (std::abs(way.X) + std::abs(way.Y)) * 4 * share * (1 - share);
    return now;
}

void HopFrom(Vec3 place, const Handle<SceneObject>& food) {
    constexpr float Seconds = 0.18f;
    Handle<SceneObject> plate = food->Parent();
    Vec3 from = plate->ToLocal(place), to = food->LocalPosition();
    auto move = [food, from, to](float share) { food->SetLocalPosition(OnArc(from, to, share)); };
    // Sets the food at the start at once, without waiting for the tween's first step.
    move(0);
    Tween::FromTo<float>(food.Life(), 0, 1, Seconds, move);
}

}  // namespace Game
