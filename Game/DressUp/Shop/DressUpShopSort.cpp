/*
 * Lets the player choose the order of the shop's goods from a menu that opens from a button.
 * Constructed adds an entry for each type and leaves the menu hidden. A tap on an entry closes the
 * menu and, if the order is a new one, stores it before calling the handler.
 */
#include "Game/DressUp/Shop/DressUpShopSort.h"

#include "Engine/Toolkit/UIImage.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(DressUpShopSort);

void DressUpShopSort::Constructed() {
    UIComponent::Constructed();
    Need("BtnSort")->OnClick.Add(*this, [this] { OnSortButtonClick(); });
    Need("BtnCloseSortSelected")->OnClick.Add(*this, [this] { OnSortCloseButtonClick().Detach(); });
    SetSortText(_currentSortType, *Need<UIComponent>("BtnSort"));

    auto menu = Need<UIComponent>("CompSortSelected");
    auto list = menu->Need<UIList>("ListSort");
    // Must be the highest value of the enum: the loop runs from 0 up to it, and its entry goes
    // without a dividing line.
    constexpr auto Last = DressUpShopSortType::Price_Increasing;
    for (int i = 0; i <= static_cast<int>(Last); ++i) {
        const auto type = static_cast<DressUpShopSortType>(i);
        auto entry = list->AddItem().As<UIButton>();
        SetSortText(type, *entry);
        entry->Need("ImageLine")->SetVisible(type != Last);
        entry->OnClick.Add(*this, [this, type] { OnSortItemButtonClick(type); });
    }
    list->ResizeToFit();
    list->Select(static_cast<int>(_currentSortType));
    menu->SetVisible(false);
    Need("BtnCloseSortSelected")->SetVisible(false);
}

void DressUpShopSort::SetSortText(DressUpShopSortType type, const UIComponent& entry) {
    static constexpr const char* Words[] = {"SORT_NEWEST", "SORT_QUALITY", "SORT_PRICE"};
    // The types come in pairs, descending first: 4 is even, so descending, and 4 / 2 = 2 picks
    // SORT_PRICE; 5 picks the same word with the arrow unflipped.
    const int index = static_cast<int>(type);
    const bool isDescending = index % 2 == 0;
    entry.Need("title")->SetText(StringUtils::GetLocalizedString(Words[index / 2]));
    entry.Need<UIImage>("ImageArrow")->SetFlip(isDescending ? UIFlip::Vertical : UIFlip::None);
}

void DressUpShopSort::OnSortButtonClick() {
    auto menu = Need<UIComponent>("CompSortSelected");
    menu->SetVisible(true);
    Need("BtnCloseSortSelected")->SetVisible(true);
    menu->Transition("Show").Play();
}

Task<> DressUpShopSort::OnSortCloseButtonClick() {
    auto menu = Need<UIComponent>("CompSortSelected");
    // Hidden before the wait, so it can't be tapped again while the menu folds up.
    Need("BtnCloseSortSelected")->SetVisible(false);
    co_await menu->Transition("Hide").PlayToEnd();
    menu->SetVisible(false);
}

void DressUpShopSort::OnSortItemButtonClick(DressUpShopSortType type) {
    OnSortCloseButtonClick().Detach();
    if (type == _currentSortType) return;
    _currentSortType = type;
    SetSortText(type, *Need<UIComponent>("BtnSort"));
    if (_onSortHandler) _onSortHandler();
}

}  // namespace Game
