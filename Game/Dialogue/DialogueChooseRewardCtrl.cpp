/*
 * Lets the player choose one of several gifts and reports its id. SetData keeps the ids and the
 * callback and starts InitUI, which loads the icons, fills the list with hidden buttons, turns
 * them over in turn and then brings in the OK button. A touch on a gift only changes _selectedId;
 * OnOkButtonClick passes it on, or asks for a choice while it is -1.
 */
#include "Game/Dialogue/DialogueChooseRewardCtrl.h"

#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Dialogue/DialogueMotion.h"
#include "Game/DressUp/Model/SkinConfig.h"

namespace Game {

UI_CLASS(DialogueChooseRewardCtrl);

static const SkinEntry* SinglePieceOf(int id) {
    const auto* skin = PersistentObjectLocator::Get<GameConfig>().QueryById<SkinEntry>(id);
    const ClothingEntry* clothing = skin ? skin->AsClothingEntry() : nullptr;
    // Null for whole outfits as well as for ids that are no skin, so the callers treat both
    // differently from single pieces.
    return clothing && clothing->IsOutfit() ? nullptr : skin;
}

static std::string IconOf(int id) {
    if (const SkinEntry* piece = SinglePieceOf(id)) return piece->IconUrl();
    const auto* outfit = PersistentObjectLocator::Get<GameConfig>().QueryById<SkinEntry>(id);
    // Single pieces have returned above, so a skin found here is an outfit, and its icon has the
    // ending; other items use the plain one.
    return ItemEntry::IconUrlOf(id) + (outfit ? "_1" : "");
}

void DialogueChooseRewardCtrl::Constructed() {
    _btnOK = Need("BtnOK");
    _listRewards = Need<UIList>("ListRewards");
    _btnOK->OnClick.Add(*this, [this](UIEvent&) { OnOkButtonClick(); });
    _btnOK->SetAlpha(0);
    _btnOK->SetTouchable(false);
}

void DialogueChooseRewardCtrl::SetData(std::vector<int> rewardIds, std::function<void(int)> complete) {
    _rewardIds = std::move(rewardIds);
    _complete = std::move(complete);
    // Others may have dropped out because the player owns them.
    const bool isOnly = _rewardIds.size() == 1;
    // A lone gift counts as touched already, so OK is enough.
    _selectedId = isOnly ? _rewardIds.front() : -1;
    Need("TextTitle")->SetText(StringUtils::GetLocalizedString(isOnly ? "OFFER_GUILD_YOU" : "STORY_CHOOSE"));
    InitUI().Detach();
}

Task<> DialogueChooseRewardCtrl::InitUI() {
    const int offer = ++_offer;
    _listRewards->ReturnAll();
    _listRewards->ClearSelection();
    co_await LoadSkinIconPackage();
    // A newer SetData has taken over the list during the load, and adding to it would mix two
    // offers.
    if (offer != _offer) co_return;
    std::vector<Handle<UIComponent>> buttons;
    for (int id : _rewardIds) {
        auto button = _listRewards->AddItem().As<UIComponent>();
        if (!button) continue;
        button->OnClick.Set(*this, [this, id](UIEvent&) { _selectedId = id; });
        button->Need<UILoader>("LoaderIcon")->SetUrl(IconOf(id));
        button->SetVisible(false);
        buttons.push_back(button);
    }
    // With three gifts they turn over after 0.2, 0.4 and 0.6 seconds, and the OK button starts to
    // appear after 0.8.
    for (const Handle<UIComponent>& button : buttons) {
        co_await Milliseconds(200);
        if (offer != _offer) co_return;
        button->SetVisible(true);
        button->Transition("Show").Play();
    }
    co_await Milliseconds(200);
    FadeTo(_btnOK, 1, 0.3f).OnComplete([button = _btnOK] { button->SetTouchable(true); });
}

Task<> DialogueChooseRewardCtrl::LoadSkinIconPackage() {
    std::vector<int> pieces;
    for (int id : _rewardIds)
        if (SinglePieceOf(id)) pieces.push_back(id);
    if (pieces.empty()) co_return;
    // Kept until the load is over, whichever way it ends.
    TouchHold hold;
    // A failed load is only logged, so the player can still take his gift.
    try {
        co_await IconLoadHelper::LoadPackage(pieces);
    } catch (const std::exception& error) {
        Log::Warn(std::string("The icons of a story's gifts can't be shown: ") + error.what(), "Story");
    }
}

void DialogueChooseRewardCtrl::OnOkButtonClick() {
    if (_selectedId == -1)
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("INTERFACE_CHOOSE_ONE"), UIWindowHelper::TipSeconds);
    else if (_complete)
        _complete(_selectedId);
}

}  // namespace Game
