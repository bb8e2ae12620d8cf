// A button for one kind of pet food. It feeds with what the player has, and sells it when he has none.
#pragma once

#include <functional>
#include <span>
#include <vector>

#include "Engine/Toolkit/UIButton.h"
#include "Game/Engine.h"

namespace Game {

class PetHomeFeedPropItem : public UIButton {
public:
    using Row = std::span<const Handle<PetHomeFeedPropItem>>;
    using Feed = std::function<void(PetHomeFeedPropItem& item)>;
    int PropId = 0;  // 0: the button is not needed

    // Buttons side by side, one for each food.
    static void SetFoods(Row buttons, const std::vector<int>& foods, const Feed& feed);
    static void UpdateCounts(Row buttons);  // the player's food has changed

    void SetData(int propId, int count);
    void SetPropConut(int count);
    void SetHandler(Feed feed) { _feed = std::move(feed); }

protected:
    void Constructed() override;

private:
    void OnButtonClick();
    int _count = 0;
    Feed _feed;
};

}  // namespace Game
