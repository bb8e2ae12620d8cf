// The feast map's first view: the kitchens, the bar of keys with its boxes, and whoever greets.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class EventRestaurantCard;
class KeyGift;

class CompMiniMapMainPanel : public UIComponent {
public:
    Task<> Show();  // ends when the boxes have been opened and no lesson goes on

protected:
    void Constructed() override;

private:
    void Build();
    void Greet();
    Task<> ShowTable();
    Task<> CheckClaimGiftBox();
    Task<> TouchKeyCollectGift(Handle<KeyGift> box);

    std::vector<Handle<EventRestaurantCard>> _regions;
    std::vector<Handle<KeyGift>> _gifts;
};

}  // namespace Game
