// One thing of the album, shown large and with a glow.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

struct AlbumEntry;

// Some things bear the player's name.
void ShowNamePlate(UIComponent& item, const AlbumEntry* entry);

class AlbumAwardItem : public UIComponent {
public:
    void InitUI(int id);  // a row of the album, or the album itself
    void InfoPanelInitUI(int id);

    Task<> PlayShowNormalAwardAnimation();
    Task<> PlayShowAlbumBookAnimation();
    Task<> PlayMoveToLeftBookAnimation();
    Task<> MoveToAlbumButton(Handle<UIObject> target, bool playAlbumButtonAnim);

protected:
    void Constructed() override;

private:
    Handle<UIObject> _imageSpecialLight, _imageNormalLight, _loaderAward;
};

}  // namespace Game
