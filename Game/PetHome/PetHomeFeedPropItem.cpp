/*
 * Keeps a row of food buttons in step with what the player owns. SetFoods gives a button its food,
 * count and feed handler, and UpdateCounts later renews the numbers. The stored count decides what
 * a click does: feed, or open the purchase window.
 */
#include "Game/PetHome/PetHomeFeedPropItem.h"

#include "Engine/Data/Format.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/PetHome/PetPropPurchaseWindow.h"

namespace Game {

UI_CLASS(PetHomeFeedPropItem);

void PetHomeFeedPropItem::Constructed() {
    UIButton::Constructed();
    OnClick.Add(this, &PetHomeFeedPropItem::OnButtonClick);
}

void PetHomeFeedPropItem::SetFoods(Row buttons, const std::vector<int>& foods, const Feed& feed) {
    for (size_t i = 0; i < buttons.size(); ++i) {
        buttons[i]->SetVisible(i < foods.size());
        // With 2 foods and 4 buttons, the last two are hidden and keep their old food and handler.
        if (i >= foods.size()) continue;
        buttons[i]->SetHandler(feed);
        buttons[i]->SetData(foods[i], Profile<ConsumablesProfile>()->GetCount(foods[i]));
    }
}
void PetHomeFeedPropItem::UpdateCounts(Row buttons) {
    for (const auto& button : buttons)
        if (button->PropId != 0) button->SetPropConut(Profile<ConsumablesProfile>()->GetCount(button->PropId));
}

void PetHomeFeedPropItem::SetData(int propId, int count) {
    PropId = propId;
    Need("LoaderPropIcon")->SetIcon(Format("ui://CommonResIconPackage/icon_{0}", propId));
    SetPropConut(count);
}

void PetHomeFeedPropItem::SetPropConut(int count) {
    _count = count;
    Need("TextNumber")->SetText(std::to_string(count));
    // Number and plus sign exclude each other: 0 shows the plus, 1 or more the number.
    Need("TextNumber")->SetVisible(count > 0);
    Need("ImageNumberBg")->SetVisible(count > 0);
    Need("ImageAdd")->SetVisible(count < 1);
}

void PetHomeFeedPropItem::OnButtonClick() {
    // Tests the count last set, so it must be renewed after feeding.
    if (_count < 1)
        Windows().Open<PetPropPurchaseWindow>(PetPropPurchaseWindowData{PropId}).Detach();
    else if (_feed)
        _feed(*this);
}

}  // namespace Game
