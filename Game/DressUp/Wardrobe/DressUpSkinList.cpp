#include "Game/DressUp/Wardrobe/DressUpSkinList.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DressUp/DressUpMessages.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/DressUp/Model/CustomizationColorConfig.h"
#include "Game/DressUp/Model/Garments.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Wardrobe/DressUpListController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"

namespace Game {

UI_CLASS(DressUpSkinList);
UI_CLASS(DressUpGroupItem);
UI_CLASS(DressUpWindowSkinItem);

static Task<> LoadIcons(const std::vector<const SkinEntry*>& skins) {
    std::vector<int> ids;
    for (const SkinEntry* skin : skins) ids.push_back(skin->Id);
    return IconLoadHelper::LoadPackage(ids);
}

bool SkinItemData::IsPutOn() const {
    return Owner && Owner->IsPutOn(SkinEntry->Id);
}
bool SkinItemData::IsShowRedPoint() const {
    return Owner && Owner->IsNewSkin(SkinEntry->Id);
}

// A tab

void DressUpGroupItem::Init(int group, const std::string& icon) {
    _group = group;
    Need<UILoader>("LoaderIcon")->SetUrl(icon);
    Need<UILoader>("LoaderIconSelect")->SetUrl(icon + "_select");
}

void DressUpGroupItem::SetHandler(std::function<void(int)> handler) {
    _onClickHandler = std::move(handler);
    OnClick.Set(*this, [this] {
        if (_onClickHandler) _onClickHandler(_group);
    });
}

void DressUpGroupItem::CheckRedPoint(const IDressUpListController& controller) {
    constexpr const char* Name = "RedPoint";
    Handle<RedPointNodeBase> badge = Find<RedPointNodeBase>(Name);
    if (!controller.IsGroupsWithNewSkin(_group)) {
        if (badge) badge->SetVisible(false);
        return;
    }
    const RedPointEventType type = controller.QueryRedPointEventType(_group);
    if (badge)
        badge->SetEventType(type);
    else if ((badge = RedPointEventSystem::Instance().Init(type, this, RedPointType::Normal, -70, -10)))
        badge->SetName(Name);
    if (!badge) return;
    badge->SetVisible(true);
    badge->Notify();
}

// An item

void DressUpWindowSkinItem::Constructed() {
    UIButton::Constructed();
    OnClick.Add(*this, [this] { OnTap(); });
}

void DressUpWindowSkinItem::SetData(SkinItemData data, ClickHandler onClick) {
    const bool isSame = data.SkinEntry == _data.SkinEntry && data.Owner == _data.Owner;
    _data = std::move(data);
    _onClick = std::move(onClick);
    if (!isSame) ShowSkin(*_data.SkinEntry);
    RefreshState();
}

void DressUpWindowSkinItem::ShowSkin(const Game::SkinEntry& skin) {
    auto icon = Need<UILoader>("LoaderIcon");
    icon->SetUrl(skin.IconUrl());
    const bool isFace = skin.IsCustomization() && skin.Group == static_cast<int>(CustomizationSkinGroup::Face);
    icon->SetScale(isFace ? 1.1f : 1);
    Need<UILoader>("LoaderBackground")->SetUrl(skin.BackgroundIconUrl());
    auto tag = Need<UILoader>("LoaderTag");
    tag->SetUrl(skin.RarityIconUrl());
    tag->SetVisible(!skin.IsCustomization());
}

void DressUpWindowSkinItem::RefreshState() {
    SelectPage("Selected", _data.IsPutOn() ? "Selected" : "Unselected");
    Need("RedPoint")->SetVisible(_data.IsShowRedPoint());
}

void DressUpWindowSkinItem::OnTap() {
    if (!_data.SkinEntry) return;
    if (_onClick) _onClick(*_data.SkinEntry, !_data.IsPutOn());
    Profile<ClosetProfile>()->RemoveNotDisplayedItem(_data.SkinEntry->Id);
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_DressUp_NewSkin);
    Need("RedPoint")->SetVisible(_data.IsShowRedPoint());
}

// The list

void DressUpSkinList::Constructed() {
    UIComponent::Constructed();
    _groups = Need<UIList>("GroupLabelList");
    _skins = Need<UIList>("SkinList");
    _colors = Need<UIComponent>("CompColorPalette")->Need<UIList>("ColorList");
    _listHeight = _skins->Height();
    _listX = _skins->X();
    _skins->SetProvider([this](int) {
        const bool isOutfit = _controller && _controller->Type() == DressUpTargetType::Clothing &&
                              _currentSelectedGroup == static_cast<int>(ClothingSkinGroup::Outfit);
        return CellUrl(isOutfit);
    });
    _skins->SetRenderer([this](int index, const Handle<UIObject>& cell) {
        if (index >= static_cast<int>(_items.size())) return;
        cell.As<DressUpWindowSkinItem>()->SetData(
            _items[static_cast<size_t>(index)],
            [this](const SkinEntry& entry, bool putOn) { OnSkinItemClicked(entry, putOn).Detach(); });
    });
    _skins->MakeVirtual();
}

std::string DressUpSkinList::CellUrl(bool isOutfit) const {
    return isOutfit ? "ui://DressUpWindowPackage/BtnOutfitSkin" : "ui://DressUpWindowPackage/BtnSkin";
}
std::string DressUpSkinList::GroupIcon(int group) const {
    return Format(_controller->GroupIconPath(), group > 100 ? group - 100 : group);
}
void DressUpSkinList::BeforePutOn(const SkinEntry& entry) {
    Messages().DispatchMessage(MessageKey::DressUp_ShowPutOnEffect, &entry);
}

Task<> DressUpSkinList::SetDressUpTargetType(std::shared_ptr<IDressUpListController> controller, int selectedGroup,
                                             int selectedSkinId) {
    _defaultSelectedSkinId = selectedSkinId;
    _controller = std::move(controller);
    _currentSelectedGroup = -1;
    return RefreshGroupLabelListUI(selectedGroup);
}

Task<> DressUpSkinList::RefreshGroupLabelListUI(int selectedGroup) {
    _groups->ReturnAll();
    if (!_controller || _controller->Groups().empty()) {
        _items.clear();
        _skins->SetCount(0);
        Need("TextEmptyTips")->SetVisible(true);
        RefreshColorListUI();
        co_return;
    }
    const std::vector<int>& groups = _controller->Groups();
    int selected = 0;
    for (int group : groups) {
        auto tab = _groups->AddItem().As<DressUpGroupItem>();
        tab->Data = std::string("TurnOver");
        tab->Init(group, GroupIcon(group));
        tab->CheckRedPoint(*_controller);
        tab->SetHandler([this](int tapped) { OnGroupItemButtonClick(tapped); });
        if (group == selectedGroup) selected = _groups->ChildCount() - 1;
    }
    {
        TouchHold hold;
        co_await LoadIcons(_controller->BagListByGroup(groups[static_cast<size_t>(selected)]));
    }
    _isPlayerClickGroupBtn = false;
    _groups->Select(selected, true);
    OnGroupItemButtonClick(groups[static_cast<size_t>(selected)]);
    _isPlayerClickGroupBtn = true;
    const bool hasTabs = groups.size() > 1;
    _groups->SetVisible(hasTabs);
    _skins->SetX(hasTabs ? _listX : (Width() - _skins->Width()) / 2);
}

void DressUpSkinList::OnGroupItemButtonClick(int group) {
    if (_isPlayerClickGroupBtn) Did(DressUpClickType::GroupItem);
    if (group == _currentSelectedGroup) return;
    _currentSelectedGroup = group;
    RefreshSkinListUI(group, true).Detach();
}

void DressUpSkinList::RefreshSkinList(std::shared_ptr<IDressUpListController> controller) {
    _controller = std::move(controller);
    RefreshSkinListUI(_currentSelectedGroup, false).Detach();
}

Task<> DressUpSkinList::RefreshSkinListUI(int group, bool isReleaseSkinPackage) {
    TouchHold hold;
    const int load = ++_loads;
    _isLoading = true;
    std::shared_ptr<IDressUpListController> controller = _controller;
    std::vector<const SkinEntry*> skins = controller->BagListByGroup(group);
    co_await LoadIcons(skins);
    if (load != _loads) co_return;  // a later tab has taken over
    _items.clear();
    for (const SkinEntry* skin : skins) _items.push_back({skin, controller});
    const GuideManager& guide = GuideManager::Instance();
    if (guide.CheckGuideIsPlayingById(Lessons::NewDress) || guide.CheckGuideIsPlayingById(Lessons::NewDressOn))
        std::ranges::stable_partition(
            _items, [](const SkinItemData& item) { return item.SkinEntry->Id == Garments::LessonDress; });
    _skins->SetCount(static_cast<int>(_items.size()));
    Need("TextEmptyTips")->SetVisible(_items.empty());
    auto wanted =
        std::ranges::find(_items, _defaultSelectedSkinId, [](const SkinItemData& item) { return item.SkinEntry->Id; });
    _defaultSelectedSkinId = -1;
    if (!_items.empty()) _skins->ScrollToItem(wanted == _items.end() ? 0 : static_cast<int>(wanted - _items.begin()));
    RefreshColorListUI();
    if (isReleaseSkinPackage) {
        std::vector<int> shown;
        for (const SkinEntry* skin : skins) shown.push_back(skin->Id);
        IconLoadHelper::ReleasePackage(IconLoadHelper::DressUpIconPath, shown).Detach();
    }
    _isLoading = false;
}

void DressUpSkinList::RefreshSkinItemStatus() {
    _skins->Refresh();
    RefreshColorListUI();
}

std::vector<const SkinEntry*> DressUpSkinList::CurrentDisplayedSkinEntries() const {
    std::vector<const SkinEntry*> skins;
    for (const SkinItemData& item : _items) skins.push_back(item.SkinEntry);
    return skins;
}

Task<> DressUpSkinList::OnSkinItemClicked(const SkinEntry& entry, bool isPutOn) {
    TouchHold hold;
    std::shared_ptr<IDressUpListController> controller = _controller;
    Did(DressUpClickType::SkinItem);
    if (isPutOn) {
        BeforePutOn(entry);
        // The effect covers the change of clothes.
        if (entry.IsClothing() && entry.Group != static_cast<int>(ClothingSkinGroup::Ornaments))
            co_await Seconds(DressUpShared::CloudCovers);
    }
    if (controller->Type() == DressUpTargetType::Clothing && IsPlayersOwnLook()) Game::Did(Deed::ChangedClothes);
    if (controller->Type() == DressUpTargetType::Customization && entry.CheckIsOwned()) Game::Did(Deed::ChangedLook);
    co_await controller->OnSkinItemClicked(entry, isPutOn);
    RefreshSkinItemStatus();
    AfterChange();
}

// The colours lie over the lowest row; it ends above them while they are shown.
void DressUpSkinList::ShowPalette(bool isShown) {
    constexpr float Gap = 8;
    Handle<UIObject> palette = Need("CompColorPalette");
    palette->SetVisible(isShown);
    _skins->SetHeight(isShown ? std::min(_listHeight, palette->Y() - Gap - _skins->Y()) : _listHeight);
}

void DressUpSkinList::RefreshColorListUI() {
    ShowPalette(false);
    if (_items.empty() || !_items.front().SkinEntry->IsCustomization()) return;
    auto worn = std::ranges::find_if(_items, &SkinItemData::IsPutOn);
    if (worn == _items.end()) return;
    const SkinEntry* row = worn->SkinEntry;
    // With the shape of her face comes the colour of her skin.
    if (row->Group == static_cast<int>(CustomizationSkinGroup::Face))
        row = Config<CustomizationConfig>().QueryById(Garments::SkinColour);
    if (!row) return;
    auto colors = Profile<ClosetProfile>()->GetCustomizationColorBySkinId(row->Id);
    if (colors.empty()) return;
    ShowPalette(true);
    _colors->ReturnAll();
    const int current = _controller->QueryColorIndexByCategory(row->Category);
    int selected = 0;
    for (const CustomizationColorEntry* color : colors) {
        auto button = _colors->AddItem().As<UIButton>();
        button->Need<UIGraph>("Icon")->SetTint(color->UIColor());
        button->OnClick.Set(*this,
                            [this, row, index = color->ColorIndex] { OnColorButtonClick(*row, index).Detach(); });
        if (color->ColorIndex == current) selected = _colors->ChildCount() - 1;
    }
    _colors->Select(selected, true);
}

Task<> DressUpSkinList::OnColorButtonClick(const SkinEntry& entry, int colorIndex) {
    TouchHold hold;
    co_await _controller->ChangeColor(entry, colorIndex);
    Did(DressUpClickType::ColorItem);
}

}  // namespace Game
