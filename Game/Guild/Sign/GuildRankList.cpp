#include "Game/Guild/Sign/GuildRankList.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Find/CompGuildBadge.h"
#include "Game/Guild/Find/GuildInfoWindow.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Server/DataModels/Team.h"

namespace Game {

UI_CLASS(GuildRankList);
UI_CLASS(CompGuildRankItem);

static constexpr int Listed = 100;

void CompGuildRankItem::Initialize(int position, const TeamBasicProfile& guild) {
    constexpr int Medals = 3;
    SelectPage("Rank", std::min(Medals, position));
    Need("Rank")->SetVisible(position < Medals);
    Need<CompGuildBadge>("GuildBadge")->Initialize(guild.Emblem);
    Need("GuildNameText")->SetText(guild.Name);
    Need("MemberText")->SetText(Format("{0}/{1}", guild.Size, guild.MaxSize));
    Need("ActiveText")->SetText(std::to_string(guild.Activity));
    Need("LevelText")->SetText(std::to_string(guild.Lv));
    Need("RankNumber")
        ->SetText(position < Listed ? std::to_string(position + 1)
                                    : StringUtils::GetLocalizedText("GLOBAL_RANKS_TITLE_UNLISTED"));
    Need("TeamLeague")->SetIcon(Format("ui://GuildWindowPackage/league_{0}", guild.League - 1));
    OnClick.Set(this, [id = guild.TeamId] { Windows().Open<GuildInfoWindow>({.GuildId = id}).Detach(); });
}

void GuildRankList::ResetList() {
    for (const char* pinned : {"MyGuildTop", "MyGuildBottom"}) Need(pinned)->SetVisible(false);
    auto list = Need<UIList>("GuildList");
    list->RemoveAll(true);
    list->Scroll()->ScrollToTop();
}

void GuildRankList::Initialize(const std::vector<TeamBasicProfile>& board) {
    ResetList();
    _own = nullptr;
    auto list = Need<UIList>("GuildList");
    auto top = Need<CompGuildRankItem>("MyGuildTop"), bottom = Need<CompGuildRankItem>("MyGuildBottom");
    const int own = GuildManager::Instance().TeamId();
    for (size_t i = 0; i < board.size(); ++i) {
        const int position = static_cast<int>(i);
        const bool isOwn = board[i].TeamId == own;
        auto row = list->AddItem(isOwn ? "ui://GuildWindowPackage/CompGuildRankMineItem" : "").As<CompGuildRankItem>();
        row->Initialize(position, board[i]);
        if (!isOwn) continue;
        _own = row;
        top->Initialize(position, board[i]);
        bottom->Initialize(position, board[i]);
    }
    const auto& guild = GuildManager::Instance().GuildMainCache;
    if (!_own && guild && guild->MyTeamInfo) {
        bottom->Initialize(Listed, *guild->MyTeamInfo);
        bottom->SetVisible(true);
    }
    list->Scroll()->OnScroll.Set(this, [this] { PlacePinned(); });
    PlacePinned();
}

void GuildRankList::PlacePinned() {
    if (!_own) return;
    const float y = FromRoot(_own->ToRoot(Vec2{})).Y;
    auto top = Need("MyGuildTop"), bottom = Need("MyGuildBottom");
    top->SetVisible(y <= top->Y());
    bottom->SetVisible(y >= bottom->Y());
}

}  // namespace Game
