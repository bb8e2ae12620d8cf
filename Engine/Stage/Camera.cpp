/*
 * Draws the world once for each enabled camera and converts between window and world places.
 * Cameras enter a shared list when enabled, and AllActive sorts it by Order before the draw hook
 * walks through it. What a camera sees follows from its object's position, HalfHeight and the
 * window's shape, and the conversions all go through that rectangle.
 */
#include "Engine/Stage/Camera.h"

#include "Engine/Core/Frame.h"
#include "Engine/Platform/Device.h"
#include "Engine/Stage/ScenePainter.h"

namespace Engine {

REGISTER_CLASS(Camera);

namespace {

// Made at first use and never destroyed, so neither the start nor the end of the program can find
// it missing.
ScenePainter& Painter() {
    static ScenePainter& painter = *new ScenePainter;
    return painter;
}

void DrawScenes() {
    static DrawList& list = *new DrawList;
    for (const Handle<Camera>& camera : Camera::AllActive()) {
        list.Clear();
        camera->DrawInto(list, camera->Seen());
        // A transparent background skips the clearing and leaves the pictures of the cameras
        // before it visible.
        if (camera->Background.A > 0) Renderer::Clear(camera->Background);
        Renderer::Draw(list, {camera->Center(), camera->Seen().Size()});
    }
}

// Before the hooks of all other modules, whatever order the program was linked in: windows lie over the scenes.
[[gnu::init_priority(200)]] const PhaseHook g_draw(Phase::Draw, DrawScenes);

// The screen's width for a height of 1.
float Aspect() {
    Vec2 size = Device::Current().ScreenSize;
    return size.Y > 0 ? size.X / size.Y : 1;
}

}  // namespace

std::vector<Handle<Camera>>& Camera::Enabled() {
    static auto& cameras = *new std::vector<Handle<Camera>>;
    return cameras;
}

void Camera::Enlist(bool enabled) {
    if (enabled)
        Enabled().push_back(this);
    else
        std::erase(Enabled(), Handle<Camera>(this));
}

// Sorts the shared list in place. Equal orders are not swapped, so those cameras stay in the order
// they had.
const std::vector<Handle<Camera>>& Camera::AllActive() {
    auto& cameras = Enabled();
    for (size_t i = 1; i < cameras.size(); ++i)  // few, and nearly always in order
        for (size_t j = i; j > 0 && cameras[j]->Order < cameras[j - 1]->Order; --j)
            std::swap(cameras[j], cameras[j - 1]);
    return cameras;
}

Handle<Camera> Camera::Main() {
    for (const Handle<Camera>& camera : AllActive())
        if (camera->GetObject().Tag() == "MainCamera") return camera;
    return AllActive().empty() ? nullptr : AllActive().front();
}

Vec2 Camera::Center() const {
    return GetObject().Position().XY();
}

// With a HalfHeight of 5 on a window of 2000 by 1000 this is 20 wide and 10 high around the
// centre.
Rect Camera::Seen() const {
    Vec2 size{2 * HalfHeight * Aspect(), 2 * HalfHeight};
    Vec2 center = Center();
    return {center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y};
}

Vec2 Camera::ViewportToWorld(Vec2 ratio) const {
    Rect seen = Seen();
    return seen.Position() + seen.Size() * ratio;
}
Vec2 Camera::WorldToViewport(Vec2 world) const {
    Rect seen = Seen();
    Vec2 from = world - seen.Position();
    return {from.X / seen.Width, from.Y / seen.Height};
}
Vec2 Camera::ToWorld(Vec2 screen) const {
    Vec2 size = Device::Current().ScreenSize;
    // Turns y over: screen y 0 is the upper edge, which is ratio 1 in the viewport.
    return ViewportToWorld({screen.X / size.X, 1 - screen.Y / size.Y});
}
Vec2 Camera::ToScreen(Vec2 world) const {
    Vec2 ratio = WorldToViewport(world);
    return Device::Current().ScreenSize * Vec2{ratio.X, 1 - ratio.Y};
}

void Camera::DrawInto(DrawList& list, const Rect& seen) const {
    ScenePainter::Look look;
    look.Sees = Sees;
    look.Seen = seen;
    Painter().DrawScenes(list, look);
}

void Camera::RenderInto(Texture& target, Color clear) const {
    // The width follows the target's shape, not the window's, so Seen would give the wrong
    // rectangle here.
    Vec2 size{2 * HalfHeight * target.Size().X / target.Size().Y, 2 * HalfHeight};
    Vec2 center = Center();
    DrawList list;
    DrawInto(list, {center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y});
    Renderer::Clear(clear, &target);
    Renderer::Draw(list, {center, size}, &target);
}

}  // namespace Engine
