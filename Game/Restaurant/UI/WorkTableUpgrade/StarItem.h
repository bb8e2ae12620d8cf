// One star of a device's or ingredient's level. A new one spins into its place.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Engine {
class UIImage;
}

namespace Game {

class StarItem : public UIComponent {
public:
    void Init(bool isLit);
    // Ends at the peak of the movement, when what the star stands for is to change as well. The star spins in the
    // parent, above the things around it.
    Task<> ShowSimpleUpgradeEffect(Handle<UIComponent> parent);
    Task<> ShowUpgradeEffect(Handle<UIObject> source);  // flies in from there first

protected:
    void Constructed() override;
    void OnDispose() override;

private:
    Handle<UIImage> Copy() const;
    Task<> Land(Handle<UIImage> star, Handle<UIComponent> parent);
    Task<> ComeToRest(Handle<UIImage> star);

    Handle<UIImage> _imgStar, _flyingImg;
};

}  // namespace Game
