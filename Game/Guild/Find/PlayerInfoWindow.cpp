/*
 * Fills a card from one UserProfile, which the opener hands over and _player keeps. Initialize
 * sets the texts and starts the avatar, then calls ShowPlace for the story progress and
 * ShowFigures for the figures, which load on their own. If the opener asks for it, the card also
 * has a button that removes the player through GuildManager and closes the card once that has
 * worked.
 */
#include "Game/Guild/Find/PlayerInfoWindow.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/RoleLoader.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Server/DataModels/UserProfile.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

UI_CLASS(PlayerInfoWindow);

// Of what they wear; it lights them up.
static int RarestOf(const UserProfile& player) {
    // Pieces without a config entry are passed over. A player with no known piece gets 0, and that
    // is then the Quality page.
    int rarest = 0;
    for (const ClothingItem& item : player.DressUps)
        if (const ClothingEntry* row = item.QueryEntry()) rarest = std::max(rarest, static_cast<int>(row->Rarity));
    return rarest;
}

Task<> PlayerInfoWindow::Initialize(PlayerInfoWindowParamter data) {
    Messages().RegisterMessage(MessageKey::GuildSystem_CloseActiveWindow, this, &PlayerInfoWindow::CloseWindow);
    // Without a profile an empty one is used, so that the code below can read _player without
    // asking.
    _player = data.RoleInfo ? data.RoleInfo : std::make_shared<UserProfile>();
    _base = Content()->Need<UIComponent>("BaseNode");
    CloseWith(_base->Need<UIButton>("CloseBtn"));
    // One's own card never offers removal, even when the opener asked for the button, and its
    // avatar comes from SetSelfAvatar rather than from the profile.
    const bool isSelf = _player->UserId == LoginUtils::GetBackendId();
    auto kitOut = _base->Need("KitOutBtn");
    kitOut->SetVisible(data.ShowKitOutBtn && !isSelf);
    // KitOutMember is static and gets a handle and its own copy of the id, because the window may
    // be closed while the request runs.
    kitOut->OnClick.Set(this, [this] { KitOutMember(this, _player->UserId).Detach(); });
    _base->SelectPage("Quality", RarestOf(*_player));

    constexpr int Corner = 30;
    Handle<CommonAvatarItem> avatar = CommonAvatarItem::CreateInstance();
    avatar->SetParent(_base->Need("Top/CompAvatar/PlayerAvatarGraph"));
    avatar->SetMaskRadius(Corner);
    avatar->HideAvatarFrame();
    avatar->SetAvatarBg("", false);
    (isSelf ? avatar->SetSelfAvatar() : avatar->SetAvatar(_player->UserId, _player->AvatarUrl)).Detach();
    _base->Need("Top/PlayerName")->SetText(_player->DisplayName);
    _base->Need("Top/PlayerStars")->SetText(std::to_string(_player->Stars));
    ShowPlace();
    ShowFigures();
    return {};
}

void PlayerInfoWindow::CloseWindow() {
    if (IsClosing()) return;
    Messages().RemoveMessage(this);
    Close();
}

// Whoever hasn't won a level stands before the first. A newer game may know levels that this one doesn't.
void PlayerInfoWindow::ShowPlace() {
    constexpr int FirstCity = 34000;
    const LevelConfig& levels = Config<LevelConfig>();
    // A total of 0 is raised to 1, so the lookup begins at the first level.
    const int level = levels.GetLevelIdByTotalLv(std::max(1, _player->Levels)), city = levels.GetCityId(level);
    auto place = _base->Need<UIComponent>("Bottom");
    // City ids count up from 34000: 34003 is shown, and 34003 % 34000 makes it chapter 3. For
    // 34000 and anything below, the whole block is hidden.
    place->SetVisible(city > FirstCity);
    if (city <= FirstCity) return;
    place->Need("CityName")->SetText(Config<CityConfig>().GetCityNameById(city));
    place->Need("StoryName")->SetText(StringUtils::GetLocalizedString("CHAPTER_NUMBER", city % FirstCity));
    place->Need("RegionName")->SetText(Config<RestaurantConfig>().GetNameByRegionId(levels.GetRegionById(level)));
    place->Need("RegionProgress")
        ->SetText(StringUtils::GetLocalizedString("LEVEL_TITLE", levels.GetRegionLvlById(level)));
}

void PlayerInfoWindow::ShowFigures() {
    // Puts a fresh holder into the named graph and returns it as the parent for a figure.
    auto put = [this](const char* place) {
        Handle<UIHolder> holder = new UIHolder;
        _base->Need<UIGraph>(std::string("Right/") + place)->SetContent(holder);
        return holder;
    };
    constexpr float Size = 80;
    RudRoleLoaderData heroine;
    heroine.Parent = put("RoleHolder");
    heroine.Scale = Size;
    heroine.UserId = _player->UserId;
    heroine.UseClothingItems = _player->DressUps;
    heroine.UseCustomizationItems = _player->MakeUps;
    RoleLoaderHelper::CreateRoleLoaderAndAutoCreateRud(std::move(heroine)).Detach();
    // A PetId of 0 means no pet, and PetHolder then gets no content.
    if (_player->PetId == 0) return;
    PetRoleLoaderData pet;
    pet.Parent = put("PetHolder");
    pet.Scale = Size;
    pet.UserId = _player->UserId;
    pet.PetId = _player->PetId;
    pet.UseClothingItems = _player->PetDressUps;
    RoleLoaderHelper::CreateRoleLoaderAndAutoCreatePet(std::move(pet)).Detach();
}

// The busy window goes whatever becomes of the card.
Task<> PlayerInfoWindow::KitOutMember(Handle<PlayerInfoWindow> window, std::string userId) {
    co_await UIWindowHelper::DisplayBusynessWindow(true);
    const bool isOut = co_await GuildManager::Instance().GuildKitOutMember(std::move(userId));
    co_await UIWindowHelper::DisplayBusynessWindow(false);
    // If the card was closed meanwhile, neither success nor failure is shown, though the request
    // has been made.
    if (!window) co_return;
    if (isOut)
        window->CloseWindow();
    else if (!NetworkHelper::TellIfOffline())
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedText("GUILD_NO_ANSWER"));
}

}  // namespace Game
