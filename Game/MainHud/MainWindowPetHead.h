// The pet that the player carries, with its energy around it. Without one, nothing is there.
#pragma once

#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"
#include "Game/PetHome/PetProfile.h"

namespace Engine {
class UIImage;
class UIText;
}  // namespace Engine

namespace Game {

class MainWindowPetHead : public UIButton {
public:
    static constexpr int AvatarRadius = 128;

    void Initialize();  // again whenever the pet or its energy may have changed

protected:
    void Constructed() override;

private:
    static PetRef QueryHomePetItem();
    void SetPetAvatar();
    void SetPetEnergy();

    Handle<UIImage> _imageBar;
    Handle<UIText> _textTitle;
    Handle<UIObject> _graphAvatar, _imageInfinite;
    PetRef _petItem;
};

}  // namespace Game
