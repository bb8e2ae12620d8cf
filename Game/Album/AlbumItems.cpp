/*
 * Fills the cards on the album's pages and turns a tap on one into a message or a window. For
 * pictures, things and people, SetData stores the entry and index and then calls the concrete
 * card's InitUI, which relies on both. A card the player doesn't own can't be touched, and its
 * entry's contents aren't filled in. City cards stand apart: they have no entry and open the
 * recaps window themselves.
 */
#include "Game/Album/AlbumItems.h"

#include "Engine/Data/Format.h"
#include "Game/Album/AlbumAwardItem.h"
#include "Game/Album/AlbumDataCtrl.h"
#include "Game/Album/AlbumMessages.h"
#include "Game/Common/Album/AlbumConfig.h"
#include "Game/Common/Album/AlbumIconHelp.h"
#include "Game/Common/Album/AlbumProfile.h"
#include "Game/Common/Album/RoleConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DialogueRecaps/DialogueRecapsNavigationWindow.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

UI_CLASS(AlbumPictureItem);
UI_CLASS(AlbumCollectionItem);
UI_CLASS(AlbumRoleItem);
UI_CLASS(AlbumDialogueRecapsItem);

// Any item

void AlbumItemBase::SetData(const AlbumEntry& entry, int index, bool isLast) {
    _entry = &entry;
    _index = index;
    const bool isOwned = Profile<AlbumProfile>()->IsHave(entry.Id);
    SetTouchable(isOwned);
    SelectPage("Owned", isOwned ? "yes" : "no");
    InitUI(isOwned, index, isLast);
    // SetData runs again when a card is reused; Set replaces the handler where Add would gather
    // one more each time.
    OnClick.Set(this, [this] { OnItemClick(); });
}

void AlbumItemBase::OnItemClick() {
    // The message carries the pointer itself, so the entry must outlive whatever the receiver does
    // with it.
    Messages().DispatchMessage(MessageKey::Album_ItemOnClick, _entry, GetStickerUrl());
}

std::string AlbumItemBase::GetStickerUrl() const {
    // Index 5 gives sticker 6, and index 6 starts again with 6 % 6 + 1 = 1.
    return Format("ui://AlbumPackage/sticker_{0}", _index % 6 + 1);
}

void AlbumPictureItem::InitUI(bool isOwned, int index, bool isLast) {
    // The first picture has a look of its own, 4. Those after it go 1, 2, 3, 0, 1 and so on.
    SelectPage("Show", index == 0 ? 4 : index % 4);
    Need("Joint")->SetAlpha(isLast ? 0 : 1);  // a line that leads to the next picture
    if (!isOwned) return;
    Need("LoaderPicture")->SetIcon(_entry->IconUrl());
    Need("LoaderStickerlmage")->SetIcon(GetStickerUrl());
    Need("TextIntroduce")->SetText(StringUtils::GetLocalizedText(_entry->TextId));
}

void AlbumCollectionItem::InitUI(bool isOwned, int, bool) {
    if (!isOwned) return;
    Need("LoaderItem")->SetIcon(_entry->IconUrl());
    ShowNamePlate(*this, _entry);
}

void AlbumRoleItem::InitUI(bool isOwned, int, bool) {
    const RoleEntry* role = _entry->RoleEntry();
    // An entry may have no role, so this check must come before the name is read.
    if (!isOwned || !role) return;
    Need("LoaderRole")->SetIcon(_entry->IconUrl());
    Need("LoaderStickerlmage")->SetIcon(GetStickerUrl());
    Need("TextName")->SetText(role->Name());
}

// A city

void AlbumDialogueRecapsItem::SetData(int cityId) {
    const bool isOpen = cityId != AlbumPageData::CitiesToCome;
    // After the last town its place stays free.
    SetVisible(isOpen || Config<CityConfig>().GetNextCityId(Profile<CityProfile>()->GetMaxUnlockedCityId()) != 0);
    SetTouchable(isOpen);
    SelectPage("ShowStatus", isOpen ? "Open" : "Lock");
    Need("TextTitle")
        ->SetText(isOpen ? Config<CityConfig>().GetCityNameById(cityId)
                         : StringUtils::GetLocalizedText("ALBUM_UNKNOW"));
    if (isOpen) Need("LoaderIcon")->SetIcon(IconLoadHelper::QueryUrl(cityId + AlbumIconHelp::CityIconIdAddedValue));
    // A locked card gets the handler too; SetTouchable(false) above keeps a tap from opening the
    // window with the marker for cities to come.
    OnClick.Set(this, [cityId] { Windows().Open<DialogueRecapsNavigationWindow>({.CityId = cityId}).Detach(); });
}

}  // namespace Game
