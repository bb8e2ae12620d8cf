/*
 * Draws a board of guilds in a virtual list and keeps the player's own guild in sight. Initialize
 * takes the board, finds the own place in it and fills both pinned rows; scrolling then decides
 * which of them shows. The list's callbacks read _board and _own, so these are set before the list
 * learns its count.
 */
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

namespace Game {

UI_CLASS(GuildRankList);
UI_CLASS(CompGuildRankItem);

// Also the position given to a guild without a place, as the first one that reads as unlisted.
static constexpr int Listed = 100;

void CompGuildRankItem::Initialize(int position, const TeamBasicProfile& guild) {
    constexpr int Medals = 3;
    // Positions 0 to 2 have pages of their own and the rest share page 3: position 7 gives min(3,
    // 7) = 3.
    SelectPage("Rank", std::min(Medals, position));
    Need("Rank")->SetVisible(position < Medals);
    Need<CompGuildBadge>("GuildBadge")->Initialize(guild.Emblem);
    Need("GuildNameText")->SetText(guild.Name);
    Need("MemberText")->SetText(Format("{0}/{1}", guild.Size, guild.MaxSize));
    Need("ActiveText")->SetText(std::to_string(guild.Activity));
    Need("LevelText")->SetText(std::to_string(guild.Lv));
    // Positions count from 0 and ranks from 1: 0 shows "1", 99 shows "100", and 100 the unlisted
    // text.
    Need("RankNumber")
        ->SetText(position < Listed ? std::to_string(position + 1)
                                    : StringUtils::GetLocalizedText("GLOBAL_RANKS_TITLE_UNLISTED"));
    Need("TeamLeague")->SetIcon(Format("ui://GuildWindowPackage/league_{0}", guild.League - 1));
    // Keeps the id alone, as the guild behind the reference may be gone by the time of the touch.
    OnClick.Set(this, [id = guild.TeamId] { Windows().Open<GuildInfoWindow>({.GuildId = id}).Detach(); });
}

void GuildRankList::Constructed() {
    auto list = Need<UIList>("GuildList");
    list->SetProvider(
        [this](int index) { return index == _own ? "ui://GuildWindowPackage/CompGuildRankMineItem" : std::string(); });
    list->SetRenderer([this](int index, const Handle<UIObject>& row) {
        row.As<CompGuildRankItem>()->Initialize(index, _board[static_cast<size_t>(index)]);
    });
    list->MakeVirtual();
    list->Scroll()->OnScroll.Add(this, &GuildRankList::PlacePinned);
}

void GuildRankList::ResetList() {
    Initialize({});
    // Initialize may have put the own guild there as unlisted, which isn't known until a board has
    // come.
    Need("MyGuildBottom")->SetVisible(false);
}

void GuildRankList::Initialize(std::vector<TeamBasicProfile> board) {
    _board = std::move(board);
    const auto own = std::ranges::find(_board, GuildManager::Instance().TeamId(), &TeamBasicProfile::TeamId);
    _own = own == _board.end() ? -1 : static_cast<int>(own - _board.begin());
    auto list = Need<UIList>("GuildList");
    list->SetCount(static_cast<int>(_board.size()));
    list->Scroll()->ScrollToTop();
    const auto& guild = GuildManager::Instance().GuildMainCache;
    // The board's entry comes first, then the cached guild; with neither, both pinned rows stay
    // hidden.
    const TeamBasicProfile* shown = _own >= 0 ? &*own : guild ? guild->MyTeamInfo.get() : nullptr;
    for (const char* pinned : {"MyGuildTop", "MyGuildBottom"}) {
        Need(pinned)->SetVisible(false);
        if (shown) Need<CompGuildRankItem>(pinned)->Initialize(_own >= 0 ? _own : Listed, *shown);
    }
    if (_own < 0 && shown) Need("MyGuildBottom")->SetVisible(true);
    PlacePinned();
}

void GuildRankList::PlacePinned() {
    // Without a place, the bottom row stays as Initialize left it.
    if (_own < 0) return;
    auto list = Need<UIList>("GuildList");
    // Where the own row stands in the view. At place 20, with rows of 100 and gaps of 10, scrolled
    // by 1500, y is 2200 - 1500 = 700; a bottom row at 600 would then show.
    const float y = static_cast<float>(_own) * (list->ItemSize().Y + list->Gaps().Y) - list->Scroll()->Position().Y;
    auto top = Need("MyGuildTop"), bottom = Need("MyGuildBottom");
    top->SetVisible(y <= top->Y());
    bottom->SetVisible(y >= bottom->Y());
}

}  // namespace Game
