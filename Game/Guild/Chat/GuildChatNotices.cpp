/*
 * Fills the chat rows for guild news, most of them from a message whose content is read as one
 * type and falls back to default values when it can't be read. Initialize stores the message, sets
 * up the shared button and ends in the Show of the concrete kind, which draws everything specific
 * to it. The button leads to Like or to Claim, coroutines that outlive the tap. Both keep the
 * message they began with and compare it with the row's after the answer, since the row may by
 * then be gone or show another message.
 */
#include "Game/Guild/Chat/GuildChatNotices.h"

#include <utility>

#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Event/GuildEventController.h"
#include "Game/Guild/GuildChatCache.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildPage.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/Common/GoalIcons.h"
#include "Game/Server/DataModels/Team.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

UI_CLASS(GuildChatResAllStarNotice);
UI_CLASS(GuildChatWorldBestNotice);
UI_CLASS(GuildChatGuildLvUpNotice);
UI_CLASS(GuildChatLeagueChangeNotice);
UI_CLASS(GuildChatSeasonNotice);
UI_CLASS(GuildChatPurchaseGuildGiftNotice);
UI_CLASS(GuildChatDizivezuveFunNotice);

using StringUtils::GetLocalizedString;

// Runs again for each message the row takes over. Show comes last because it reads MsgData and may
// change what was set up here, as the gift notice does with its avatar.
void GuildChatInteractiveMessage::Initialize(std::shared_ptr<TeamMessage> message) {
    CompGuildChatBase::Initialize(std::move(message));
    SetAvatar("GraphAvatar", false);
    if (auto button = Find<UIComponent>("InteractBtn")) {
        // A like still under way for the row's previous message returns without hiding its loading
        // page once the row has changed, so the page is put back here. Otherwise Like would take
        // the new message for one already being sent.
        button->SelectPage("Loading", "Hide");
        button->OnClick.Set(this, [this] { OnInteractButtonClick(); });
    }
    Show();
}

// The player's own name and frame come from the profile, so old messages follow a change of name.
// For others the message keeps the name, and only the frame is looked up: first among the members,
// then among the temporary profiles. If neither knows the sender, the frame stays 0 and the name
// plain.
std::string GuildChatInteractiveMessage::SenderName(bool isGold) const {
    std::string name = MsgData->SenderName;
    int frame = 0;
    if (MsgData->SenderId == LoginUtils::GetBackendId()) {
        name = Profile<PlayerProfile>()->PlayerName;
        frame = Profile<PlayerProfile>()->AvatarFrame;
    } else {
        GuildManager& guild = GuildManager::Instance();
        std::shared_ptr<UserProfile> sender = guild.GetMemberById(MsgData->SenderId);
        if (!sender) sender = guild.GetTempUserProfile(MsgData->SenderId);
        if (sender) frame = sender->AvatarFrame;
    }
    // Escaping must come before the colour tags are added: brackets typed in a name stay text,
    // while the tags put around it still work.
    name = EscapeMarkup(name);
    return isGold && frame > 0 ? "[color=#fef134,#febd11]" + name + "[/color]" : name;
}

void GuildChatInteractiveMessage::ShowSenderName() {
    auto field = Need<UIText>("TextPlayerName");
    field->SetMarkup(true);
    field->SetText(SenderName());
}

// Likes

void GuildChatInteractiveMessage::ShowLikes() {
    auto button = Need<UIComponent>("InteractBtn");
    // Both labels get the count, so changing the page from Like to Liked can't bring up an old
    // number.
    for (const char* number : {"LikeNum_1", "LikeNum_2"}) button->Need(number)->SetText(std::to_string(MsgData->Likes));
    button->SelectPage("Interactable", MsgData->Liked ? "Liked" : "Like");
}

// The loading page doubles as the lock: a second tap during the request ends here. Liked and
// loading are tested before the connection, so such taps bring up no offline notice.
Task<> GuildChatInteractiveMessage::Like(Handle<GuildChatInteractiveMessage> row) {
    auto button = row->Need<UIComponent>("InteractBtn");
    if (row->MsgData->Liked || button->Page("Loading") == "Show" || NetworkHelper::TellIfOffline()) co_return;
    // Holding the message keeps it alive during the request and tells afterwards whether the row
    // still shows it.
    const std::shared_ptr<TeamMessage> message = row->MsgData;
    button->SelectPage("Loading", "Show");
    const bool isLiked = co_await GuildManager::Instance().GuildChatLikeMessage(message);
    if (!row || row->MsgData != message) co_return;
    button->SelectPage("Loading", "Hide");
    // Drawn after a failure too, from whatever the message holds now, so the button leaves its
    // loading state with the right page. Only a success goes on to the sound and the animation.
    row->ShowLikes();
    if (!isLiked) co_return;
    PlaySound(SoundEffect::GoalLikeAndHeart);
    button->Transition("Liked").Play();
}

// Gifts

bool GuildChatInteractiveMessage::HasGifts() const {
    // The sender never claims from his own message, and a claimed one counts as empty. Claim tests
    // this again itself, so a tap on a notice without gifts does nothing.
    return MsgData->SenderId != LoginUtils::GetBackendId() && !MsgData->Gifts.empty() && !MsgData->GiftsClaimed;
}

// Takes the gifts of the row's message and announces the rewards under the given channel. The
// announcement doesn't depend on the row: once the server has answered, the player gets his
// rewards even if the row has gone or been reused.
Task<> GuildChatInteractiveMessage::Claim(Handle<GuildChatInteractiveMessage> row, std::string channel) {
    if (!row->HasGifts() || NetworkHelper::TellIfOffline()) co_return;
    const std::shared_ptr<TeamMessage> message = row->MsgData;
    GuildWait wait;
    const auto answer = co_await GuildManager::Instance().GuildChatClaimMessage(message);
    // Worked out once after the only wait. Nothing below suspends, so it holds to the end.
    const bool isShown = row && row->MsgData == message;
    if (!answer) {
        // The tip that the gift is gone appears only when the connection check passes; a lost
        // connection is no proof of that.
        if (NetworkHelper::CheckConnections())
            UIWindowHelper::ShowTips(StringUtils::GetLocalizedText("GUILD_CHAT_GIFT_IS_GONE"));
        co_return;
    }
    auto look = std::make_shared<CommonRewardWindowData>();
    // The box's place is taken in root coordinates before Initialize redraws the row below.
    // Without a shown row or a box, the look keeps its defaults and no starting place is given.
    if (auto box = isShown ? row->Find("LoaderGiftBox") : nullptr) {
        look->IsShowGiftBox = look->IsHaveGiftBoxEnterPos = true;
        look->GiftType = GiftType::Blue;
        look->GiftBoxEnterPos = box->ToRoot(Vec2{});
        look->GiftBoxEnterScale = 0.5f;
    }
    if (isShown) row->Initialize(message);
    Messages().DispatchMessage(MessageKey::GuildSystem_ClaimRewards, *answer, channel, false, look);
}

// A restaurant with all of its stars

void GuildChatResAllStarNotice::Show() {
    const int restaurant = ReadContent<MsgAllStarRestaurant>(*MsgData).value_or(MsgAllStarRestaurant()).RestaurantId;
    Need("TextResName")->SetText(Config<RestaurantConfig>().GetNameByRestaurantId(restaurant));
    auto picture = Need("House/LoaderRes");
    picture->SetIcon("ui://RestaurantIconPackage/icon_" + std::to_string(restaurant));
    picture->SetY(-50);
    ShowSenderName();
    ShowLikes();
}

// A world record

static Task<> Challenge(int levelId) {
    // Lives until the coroutine ends, so it spans the closing of the window, the pause of 200 ms
    // and the opening of the level window. The level comes by value because the row that was
    // tapped may vanish with its window.
    TouchHold hold;
    Messages().DispatchMessage(MessageKey::GuildSystem_CloseActiveWindow);
    co_await Milliseconds(200);
    UIWindowHelper::OpenLevelSelectWindow(levelId);
}

void GuildChatWorldBestNotice::Show() {
    constexpr float ProgressRoom = 650;
    const MsgNewLevelRecord record = ReadContent<MsgNewLevelRecord>(*MsgData).value_or(MsgNewLevelRecord());
    const LevelConfig& levels = Config<LevelConfig>();
    ShowSenderName();
    auto what = Need<UIText>("TextDes");
    what->SetMarkup(true);
    // The name is asked for without gold because it gets this text's own yellow.
    what->SetText(GetLocalizedString("NEW_WORLD_RECORD", "[color=#FFF600]" + SenderName(false) + "[/color]"));
    Need("LoaderGoal")->SetIcon(GoalIcons::Url("Goal_" + EnumName(record.LevelGoal)));
    Need("TextBestRecord")->SetText(std::to_string(record.LevelRecord));
    // The field first grows with its text so that its natural width can be measured. At 600 it
    // stays so; at 700 it is fixed to 650 and shrinks the text instead. Setting the sizing to Both
    // each time also frees a reused row from an earlier long text.
    auto where = Need<UIText>("TextProgress");
    where->SetSizing(TextSizing::Both);
    where->SetText(GetLocalizedString(
        "RESTAURANT_AND_LEVEL", Config<RestaurantConfig>().GetNameByRegionId(levels.GetRegionById(record.LevelId)),
        levels.GetRegionLvlById(record.LevelId)));
    if (where->Width() > ProgressRoom) {
        where->SetSizing(TextSizing::Shrink);
        where->SetWidth(ProgressRoom);
    }
    auto challenge = Need("BtnChallenge");
    // Offered only for somebody else's record on a level the player has reached: at level 120 he
    // may challenge 80 or 120, but not 121.
    challenge->SetVisible(MsgData->SenderId != LoginUtils::GetBackendId() &&
                          Profile<RestaurantProfile>()->LevelId >= record.LevelId);
    challenge->OnClick.Set(this, [level = record.LevelId] { Challenge(level).Detach(); });
    ShowLikes();
}

// The guild itself

void GuildChatGuildLvUpNotice::Show() {
    const int level = ReadContent<MsgTeamLevelUp>(*MsgData).value_or(MsgTeamLevelUp()).Level;
    Need("TextLevelNum")->SetText(std::to_string(level));
    Need("TextLevelDes")->SetText(StringUtils::GetLocalizedText("GUILD_TITLE_LV") + std::to_string(level));
    Need("TextDes2")->SetText(GetLocalizedString("GUILD_LEVEL_UP_MESSAGE_REWARDS_UPGRADED", level));
    SelectPage("Interactable", HasGifts() ? "True" : "False");
}

void GuildChatLeagueChangeNotice::Show() {
    const MsgTeamLeagueChange change = ReadContent<MsgTeamLeagueChange>(*MsgData).value_or(MsgTeamLeagueChange());
    // Leagues count from 1 in the message, but from 0 in the icons and in GetLeagueName: league 3
    // uses league_2.
    Need("LeagueIcon")->SetIcon("ui://GuildWindowPackage/league_" + std::to_string(change.League - 1));
    // One number picks both the page and the text, so the order of Texts must match the pages of
    // Statue. From league 3 to 2 gives 0, moved down; 3 to 3 gives 1, remained; 3 to 4 gives 2,
    // moved up.
    const int way = change.League < change.PreLeague ? 0 : change.League == change.PreLeague ? 1 : 2;
    SelectPage("Statue", way);
    static constexpr const char* Texts[] = {"GUILD_TOURNAMENT_MOVE_DOWN", "GUILD_TOURNAMENT_REMAIN",
                                            "GUILD_TOURNAMENT_MOVE_UP"};
    Need("TextDes")->SetText(GetLocalizedString(Texts[way], GuildEventController::GetLeagueName(change.League - 1)));
    ShowLikes();
}

// What somebody has bought, with something for the others

void GuildChatSeasonNotice::Show() {
    const std::string product = ReadContent<MsgPurchase>(*MsgData).value_or(MsgPurchase()).Product;
    // Upper case serves only the search for the kind; the theme's icon below needs the product as
    // it was sent. A product that names neither metal is shown as golden.
    const std::string kind = ToUpper(product);
    const bool isSilver = kind.find("SILVER") != std::string::npos, isGolden = kind.find("GOLD") != std::string::npos;
    const bool hasGifts = HasGifts();
    Need("LoaderSeasonTheme")->SetIcon("ui://GuildChatExtendPackage/" + product);
    Need("LoaderTicket")
        ->SetIcon(std::string("ui://GuildChatExtendPackage/TICKET_") + (isSilver && !isGolden ? "SILVER" : "GOLDEN"));
    SelectPage("Interactable", hasGifts ? "True" : "False");
    SelectPage("SeasonType", isSilver ? "Silver" : "Golden");
    auto what = Need<UIText>("TextPurchaseMsg");
    what->SetMarkup(true);
    // Silver always has its own sentence. Otherwise the text depends on whether gifts still wait
    // for this player, so it changes when Claim initializes the row again.
    what->SetText(GetLocalizedString(isSilver   ? "SEASON_PASS_GUILD_MESSAGE_SILVER"
                                     : hasGifts ? "SEASON_PASS_GUILD_GIFT"
                                                : "SEASON_PASS_GUILD_MESSAGE_GOLDEN",
                                     SenderName(),
                                     StringUtils::GetLocalizedText(isSilver ? "SEASON_PASS_GUILD_SILVER_MESSAGE"
                                                                            : "SEASON_PASS_GUILD_GOLDEN_MESSAGE")));
}

void GuildChatPurchaseGuildGiftNotice::Show() {
    // The base has already asked for GraphAvatar, which does nothing in a row without that place.
    // Here the avatar stands in Avatar.
    SetAvatar("Avatar", false);
    Need("TextDes")->SetText(GetLocalizedString("GUILD_CHAT_BROUGHT_A_PRESENT", MsgData->SenderName));
    SelectPage("CanClaim", HasGifts() ? "True" : "False");
    // Gifts have a button of their own here, so InteractBtn keeps the inherited like.
    Need("BtnAccept")->OnClick.Set(this, [this] { Claim(this, "GuildChatPurchaseGuildGiftNotice").Detach(); });
    ShowLikes();
}
// Neither Initialize nor Show makes the button visible again, so a row once hidden this way stays
// without it.
void GuildChatPurchaseGuildGiftNotice::HideLikeButton() {
    Need("InteractBtn")->SetVisible(false);
}

// The cake

void GuildChatDizivezuveFunNotice::Show() {
    ShowSenderName();
    auto what = Need<UIText>("TextDes");
    what->SetMarkup(true);
    // SenderName may bring colour tags, hence the markup switched on above.
    what->SetText(GetLocalizedString("VALENTINE_EVENT_DIZIVEZUVE_FUN_PLAYER_COMPLETED", SenderName()));
    ShowLikes();
}

}  // namespace Game
