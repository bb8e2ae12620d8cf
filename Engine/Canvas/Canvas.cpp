/*
 * Places the active parts of every enabled outermost canvas once a frame. Canvases join a shared
 * list when they are enabled, and the Layout phase walks it: a screen canvas is first fitted to
 * its camera, then sizes settle upwards, then places and group state go down. Places are worked
 * out from sizes, so this order has to stay. Canvas::Settle takes the same steps at once for one
 * canvas.
 */
#include "Engine/Canvas/Canvas.h"

#include <algorithm>

#include "Engine/Canvas/CanvasRect.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Platform/Device.h"

namespace Engine {

REGISTER_CLASS(Canvas);

// Places the parts of all canvases. Sizes that come from a content are settled first, from the leaves up, then places
// from the canvas down. The whole pass runs every frame: comparing costs less than knowing what has changed.
class CanvasLoop {
public:
    // Never deleted, so a canvas that is destroyed while the program ends can still take itself
    // off the list.
    static std::vector<Canvas*>& Enabled() {
        static auto& all = *new std::vector<Canvas*>;
        return all;
    }
    static void SettleAll() {
        // Goes by index and reads the size anew, so a canvas enabled during the pass may make the
        // vector grow.
        for (size_t i = 0; i < Enabled().size(); ++i) {
            Canvas& canvas = *Enabled()[i];
            if (canvas.IsOutermost()) Guarded("placing the parts of a canvas", [&] { Settle(canvas); });
        }
    }
    static void Settle(Canvas& canvas) {
        if (canvas.Space == CanvasSpace::Screen) canvas.FillScreen();
        SceneObject& root = canvas.GetObject();
        Handle<CanvasRect> rect = root.GetOrAdd<CanvasRect>();
        Fit(root, rect.Get());
        Arrange(root, rect.Get(), rect->Size, {});
    }

private:
    struct Look {
        float Alpha = 1;
        bool Interactable = true, TakesTouches = true;
    };

    // Measures children first, as a fitting layout adds up their sizes. It measures with no room,
    // so a child stretched between its anchors counts with its Size alone.
    static void Fit(SceneObject& object, CanvasRect* rect) {
        for (int i = 0; i < object.ChildCount(); ++i) {
            SceneObject& child = *object.Child(i);
            if (child.IsActiveSelf()) Fit(child, child.Get<CanvasRect>().Get());
        }
        if (!rect) return;
        if (CanvasText* text = rect->_text.Get()) text->FitRect();
        if (CanvasLayout* layout = rect->_layout.Get(); layout && layout->FitsContent && layout->IsEnabled()) {
            Vec2 content = layout->SetOut({}, true);
            rect->SetWidth(content.X);
            rect->SetHeight(content.Y);
        }
    }

    // Each branch gets its own copy of look, so a group never touches its siblings; two nested
    // groups with an Alpha of 0.5 give 0.25.
    static void Arrange(SceneObject& object, CanvasRect* rect, Vec2 size, Look look) {
        const CanvasLayout* layout = nullptr;
        if (rect) {
            if (const CanvasGroup* group = rect->_group.Get(); group && group->IsEnabled()) {
                look.Alpha *= group->Alpha;
                look.Interactable = look.Interactable && group->Interactable;
                look.TakesTouches = look.TakesTouches && group->BlocksTouches;
            }
            rect->_alpha = look.Alpha;
            rect->_interactable = look.Interactable;
            rect->_takesTouches = look.TakesTouches;
            layout = rect->_layout.Get();
            if (layout && !layout->IsEnabled()) layout = nullptr;
            if (layout) layout->SetOut(size, false);
        }
        for (int i = 0; i < object.ChildCount(); ++i) {
            SceneObject& child = *object.Child(i);
            if (!child.IsActiveSelf()) continue;
            CanvasRect* its = child.Get<CanvasRect>().Get();
            // A layout has placed its children by now, and a grid has also changed the sizes read
            // below.
            if (its && rect && !layout) its->PlaceIn(size, rect->Pivot);
            Arrange(child, its, its ? its->SizeIn(size) : Vec2{}, look);
        }
    }
};

namespace {
const PhaseHook g_settle(Phase::Layout, CanvasLoop::SettleAll);
}  // namespace

void Canvas::OnCreate() {
    GetObject().GetOrAdd<CanvasRect>();
    if (Space == CanvasSpace::Screen && IsOutermost()) FillScreen();
}

void Canvas::Enlist(bool enabled) {
    if (enabled)
        CanvasLoop::Enabled().push_back(this);
    else
        std::erase(CanvasLoop::Enabled(), this);
}

bool Canvas::IsOutermost() const {
    Handle<SceneObject> parent = GetObject().Parent();
    return !parent || !parent->GetInParents<Canvas>();
}

// Takes the smaller ratio: 1920 by 1080 pixels against 2048 by 1536 give 0.703, so the canvas
// becomes about 2731 by 1536 units.
float Canvas::ScaleFactor() const {
    Vec2 screen = Device::Current().ScreenSize;
    float factor = std::min(screen.X / std::max(ReferenceSize.X, 1.0f), screen.Y / std::max(ReferenceSize.Y, 1.0f));
    return factor > 0 ? factor : 1;
}

void Canvas::FillScreen() {
    SceneObject& object = GetObject();
    if (object.IsHosted()) {  // the window that shows it decides where it stands
        object.GetOrAdd<CanvasRect>()->Size = ReferenceSize;
        return;
    }
    Handle<Engine::Camera> camera = Camera ? Camera : Engine::Camera::Main();
    Vec2 size = Device::Current().ScreenSize / ScaleFactor();
    object.GetOrAdd<CanvasRect>()->Size = size;
    if (!camera || size.Y <= 0) return;

    Vec2 middle = camera->Center();
    Vec3 position = object.Position();
    if (position.XY() != middle) object.SetPosition({middle, position.Z});
    Handle<SceneObject> parent = object.Parent();
    // World units for one canvas unit. The parent's scale is divided out because it is multiplied
    // in again, unless it is 0.
    float scale = camera->Seen().Height / size.Y;
    if (parent && parent->LossyScale().Y != 0) scale /= parent->LossyScale().Y;
    if (object.LocalScale() != Vec3{scale, scale, 1}) object.SetLocalScale({scale, scale, 1});
}

void Canvas::Settle(SceneObject& part) {
    // A canvas that is not outermost has a parent, so the climb may follow Parent() unchecked.
    Handle<Canvas> outermost = part.GetInParents<Canvas>();
    while (outermost && !outermost->IsOutermost()) outermost = outermost->GetObject().Parent()->GetInParents<Canvas>();
    if (outermost) CanvasLoop::Settle(*outermost);
}

}  // namespace Engine
