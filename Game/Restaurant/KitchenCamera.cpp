#include <algorithm>
#include <cmath>

#include "Engine/Platform/Device.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

// On a level's camera: things are as large for the finger on a long phone as on a short one of the same diagonal. What
// there is no height for then is missing above, where only the wall is.
class KitchenCamera : public Component {
protected:
    void OnCreate() override {
        Device::Current().ScreenChanged.AddOnce({this, &KitchenCamera::Fit});
        Fit();
    }

private:
    void Fit() {
        constexpr float Short = 16.0f / 9, Long = 20.0f / 9;  // on still longer ones guests would stand behind the display
        const Vec2 screen = Device::Current().ScreenSize;
        const float seen = std::hypot(1.0f, Short) / std::hypot(1.0f, std::clamp(screen.X / screen.Y, Short, Long));
        auto camera = GetObject().Get<Camera>();
        const float whole = camera->HalfHeight + _missing;  // others add to the height, too, in any order
        _missing = whole * (1 - seen);
        camera->HalfHeight = whole - _missing;
        GetObject().SetPosition({0, -_missing, GetObject().Position().Z});
    }
    float _missing = 0;  // half of what isn't seen of the kitchen's height

    CLASS(KitchenCamera, Component)
};

REGISTER_CLASS(KitchenCamera);

}  // namespace Game
