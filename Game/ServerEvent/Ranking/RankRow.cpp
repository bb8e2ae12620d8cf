/*
 * Fills a row for whichever player it is handed, so the same row can be used again for another.
 * ShowPlayer() stores the user id first, and IsSelf() then decides between the local player's own
 * picture and the one from the profile.
 */
#include "Game/ServerEvent/Ranking/RankRow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/Login/LoginUtils.h"

namespace Game {

void RankRow::Constructed() {
    UIButton::Constructed();
    _nameLook = GTextFieldProfile(Need<UIText>("TextName"));
    _avatar = CommonAvatarItem::CreateInstance();
    _avatar->SetParent(Need(_names.Avatar));
}

bool RankRow::IsSelf() const {
    return _userId == LoginUtils::GetBackendId();
}

void RankRow::Mark(bool isChosen) {
    Need("SelectItem")->SetVisible(isChosen);
}

void RankRow::ShowPlayer(const UserProfile& player, int rank) {
    // Must come before IsSelf(), which compares this id; otherwise the row would be dressed for
    // its previous player.
    _userId = player.UserId;
    TextFieldUitls::CheckSetPlayerGoldName(Need<UIText>("TextName"), &player, _nameLook);
    if (IsSelf()) {
        _avatar->SetSelfAvatarFrame(true);
        _avatar->SetSelfAvatar().Detach();
    } else {
        _avatar->SetAvatarFrame(player.AvatarFrame, true);
        _avatar->SetAvatar(player.UserId, player.AvatarUrl).Detach();
    }
    SelectPage(_names.Whose, IsSelf() ? "Self" : "Other");
    _rank = rank;
    ShowRank(rank);
}

// Place 2 gets the icon trophy_small_2 and no number, place 4 the text "4" and no icon, place 0
// neither.
void RankRow::ShowRank(int rank) {
    constexpr int Trophies = 3;
    const bool hasTrophy = rank >= 1 && rank <= Trophies;
    Need(_names.Trophy)->SetIcon(hasTrophy ? Format("ui://CommonResUIPackage/trophy_small_{0}", rank) : "");
    Need("TextRank")->SetText(rank < 1 || hasTrophy ? "" : std::to_string(rank));
}

}  // namespace Game
