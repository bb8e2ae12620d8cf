/*
 * Runs the two panels that open over the album: one tells about a person and the people around
 * them, the other shows a collected thing or picture. Show on either panel fills in the contents
 * and then calls Appear, which makes the panel visible and starts its opening transition. Hide
 * starts the closing one. Both transitions go through Play, which settles the final visibility
 * from the shared _isShow flag.
 */
#include "Game/Album/AlbumInfoPanel.h"

#include "Engine/Core/Guard.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UICapture.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Album/AlbumAwardItem.h"
#include "Game/Common/Album/AlbumConfig.h"
#include "Game/Common/Album/AlbumProfile.h"
#include "Game/Common/Album/RoleConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/PhotoSharing/PhotoSharingHelper.h"

namespace Game {

UI_CLASS(AlbumRoleInfoPanel);
UI_CLASS(AlbumCollectionInfoPanel);

using StringUtils::GetLocalizedString;

// Both

void AlbumInfoPanel::Constructed() {
    SetVisible(false);
    // A path that Find doesn't resolve is skipped, so a layout may lack either of the two ways
    // out.
    for (const char* way : {"Shade", "CompRoleInfo/BtnClose"})
        if (Handle<UIObject> out = Find(way)) out->OnClick.Add(this, [this] { Hide(); });
}

void AlbumInfoPanel::Appear() {
    // Set before Play starts, because Play reads the flag at its end: were it still false, the
    // panel would vanish as soon as it had opened.
    _isShow = true;
    SetVisible(true);
    Play("Show").Detach();
}

void AlbumInfoPanel::Hide() {
    // A second call while the panel closes finds the flag already false and doesn't start the
    // transition again.
    if (std::exchange(_isShow, false)) Play("Hide").Detach();
}

Task<> AlbumInfoPanel::Play(std::string transition) {
    TouchHold hold;
    co_await Transition(transition).PlayToEnd();
    // Goes by the flag as it is now, not as it was when this transition began. If the panel was
    // shown again while "Hide" was still playing, the end of "Hide" leaves it visible.
    SetVisible(_isShow);
}

// A person

static std::string FactsOf(const RoleEntry& role) {
    std::string facts;
    auto add = [&](const char* label, const std::string& fact) {
        // The line break goes before a fact and only if there is text already, so skipped facts
        // leave no blank lines.
        facts +=
            Format("{0}{1}: [color=#677ce0]{2}[/color]", facts.empty() ? "" : "\n", GetLocalizedString(label), fact);
    };
    if (!role.Gender.empty()) add("ALBUM_GENDER", GetLocalizedString(role.Gender));
    if (role.Height != 0) add("ALBUM_HEIGHT", GetLocalizedString("ALBUM_CM", role.Height));
    // The month alone decides whether a birthday is known; the day is passed on unchecked.
    if (role.BirthdayMonth != 0)
        add("ALBUM_BIRTHDAY", GetLocalizedString("ALBUM_DAY", role.BirthdayDay, role.BirthdayMonth));
    if (!role.Constellation.empty()) add("ALBUM_CONSTELLATION", GetLocalizedString(role.Constellation));
    if (!role.Occupation.empty()) add("ALBUM_OCCUPATION", GetLocalizedString(role.Occupation));
    return facts;
}

// A null role stands for a person who stays unknown, and the background number is then ignored.
static void ShowAvatar(UIComponent& avatar, const RoleEntry* role, int background) {
    avatar.Need("LoaderAvatar")->SetIcon(role ? role->AvatarUrl() : "ui://RoleAvatarPackage/avatar_unknown");
    if (role)
        avatar.SelectPage("AvatarBgColor", background);
    else
        avatar.SelectPage("AvatarBgColor", "Unknown");
}

void AlbumRoleInfoPanel::Show(const AlbumEntry& entry, const std::string& stickerUrl) {
    const RoleEntry* role = entry.RoleEntry();
    // Without a role nothing is filled in and the panel doesn't open.
    if (!role) return;
    auto info = Need<UIComponent>("CompRoleInfo");
    info->Need("LoaderRole")->SetIcon(entry.IconUrl());
    info->Need("LoaderSticker")->SetIcon(stickerUrl);
    info->Need("TextName")->SetText(role->Name());
    info->Need("TextInfo")->SetText(FactsOf(*role));
    info->Need("CompProfile/TextRoleProfile")->SetText(GetLocalizedString(role->TextId, role->Name()));

    constexpr size_t Most = 8;
    auto others = info->Need<UIList>("ListOthers");
    // The renderer keeps the pointer, not a copy, so the role must live as long as the list may
    // draw its items.
    others->SetRenderer([this, role](int index, Handle<UIObject> item) {
        ShowOther(role->RelationshipNetwork[static_cast<size_t>(index)], index, *item.As<UIComponent>());
    });
    // Eleven relationships give the first eight items, three give three.
    others->SetCount(static_cast<int>(std::min(role->RelationshipNetwork.size(), Most)));
    Appear();
}

// Whom the player hasn't met yet remains a riddle.
void AlbumRoleInfoPanel::ShowOther(const Relationship& relationship, int index, UIComponent& item) {
    constexpr int Backgrounds = 4;
    const RoleEntry* role = Config<RoleConfig>().QueryById(relationship.RoleId);
    // A person without a configured role and one the player doesn't have yet end up the same:
    // null, shown as a riddle.
    if (!Profile<AlbumProfile>()->IsHaveByRoleId(relationship.RoleId)) role = nullptr;
    // The backgrounds repeat after four: items 0 to 7 get 0, 1, 2, 3, 0, 1, 2, 3.
    ShowAvatar(*item.Need<UIComponent>("BaseAvatar"), role, index % Backgrounds);
    item.Need("TextRoleName")->SetText(role ? role->Name() : "");
    item.Need("TextRelationship")->SetText(role ? GetLocalizedString(relationship.Relationshiop) : "?");
}

// A thing or a picture

void AlbumCollectionInfoPanel::Constructed() {
    // The base hides the panel and connects its ways out; without this call it would start
    // visible.
    AlbumInfoPanel::Constructed();
    Need("BtnShare")->OnClick.Add(*this, [this] {
        Guarded("sharing a picture", [this] {
            // The picture is taken of the loader alone, not of the whole panel.
            PhotoSharingHelper::CreateSharePhoto(CaptureImage(*Need("CompInfo/LoaderAward"), 2));
            PhotoSharingHelper::SharePhoto();
            PhotoSharingHelper::DeletePhoto();
        });
    });
}

void AlbumCollectionInfoPanel::Show(const AlbumEntry& entry) {
    Need<AlbumAwardItem>("CompInfo")->InfoPanelInitUI(entry.Id);
    Need("TextIntroduce")->SetText(GetLocalizedString(entry.TextId));
    Appear();
}

}  // namespace Game
