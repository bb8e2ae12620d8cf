/*
 * Draws the standings as tables whose length follows the score. GuildTables::Show picks a guild
 * for each table, turns its score into a length relative to the best one, and hands both to
 * GuildTable::Show, which lays the plates, seats the members at the own table and lets it grow.
 * The evening is laid over it at the end.
 */
#include "Game/Guild/Event/GuildTables.h"

#include <algorithm>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Guild/Find/CompGuildBadge.h"
#include "Game/Guild/GuildAvatar.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Server/DataModels/TeamTournament.h"

namespace Game {

UI_CLASS(GuildTables);
UI_CLASS(GuildTable);

static constexpr float Shortest = 620, Longest = 4300;

void GuildTables::Show(const std::vector<LeaderboardTeamProfile>& guilds, int own, int goal, float evening) {
    auto tables = ChildrenOf<GuildTable>();
    const int places = static_cast<int>(tables.size()), count = static_cast<int>(guilds.size());
    // Three times the goal is the least that counts as full length, so low scores look short early
    // on, and the 1 prevents a division by 0. With a goal of 500 and a leader at 1200, best is
    // 1500 and the leader's table is 620 + 0.8 * 3680 = 3564 long.
    const int best = std::max({1, 3 * goal, guilds.empty() ? 0 : guilds.front().Score});
    for (int place = 0; place < places; ++place) {
        const Handle<GuildTable>& table = tables[static_cast<size_t>(place)];
        table->SetVisible(place < count);
        if (place >= count) continue;
        const bool isLast = place == places - 1;  // whoever is further behind sits there
        // With 8 tables and the own guild at index 12, the last table shows 12 instead of 7. An
        // own of -1 leaves it at 7. The index must lie within guilds.
        const int rank = isLast ? std::max(own, place) : place;
        const LeaderboardTeamProfile& guild = guilds[static_cast<size_t>(rank)];
        const float share = static_cast<float>(guild.Score) / static_cast<float>(best);
        table->Show(guild, rank == own, Shortest + share * (Longest - Shortest));
    }
    // At 0.5 it is still 0; at 0.75 it is 0.5, which gives the shade an alpha of 0.21.
    const float dusk = std::clamp(evening * 2 - 1, 0.0f, 1.0f);  // it falls in the second half
    Need("Evening")->SetAlpha(dusk * 0.42f);
    Need("Lamps")->SetAlpha(dusk);
}

void GuildTable::Show(const LeaderboardTeamProfile& guild, bool isOwn, float length) {
    constexpr float Place = 110, Rim = 130;
    SelectPage("Whose", isOwn ? "Own" : "Other");
    Need<CompGuildBadge>("Badge")->Initialize(guild.Emblem);
    auto plates = Need<UIList>("Plates");
    plates->RemoveAll(true);
    // A length of 620 takes plates at 130, 240, 350 and 460, so four.
    for (float x = Rim; x < length - Place; x += Place) plates->AddItem();
    // Only after the plates are laid, since the members are seated on them.
    if (isOwn) SeatMembers();
    // Only growth is animated: a table that is wider than its new length starts at that length.
    Tween::FromTo<float>(*this, std::min(Width(), length), length, 0.8f, [this](float now) { SetWidth(now); });
}

void GuildTable::SeatMembers() {
    const auto& guild = GuildManager::Instance().GuildMainCache;
    auto plates = Need<UIList>("Plates");
    const size_t places = static_cast<size_t>(plates->ChildCount());
    // Without a cached guild nobody is seated, and members beyond the number of plates get no
    // seat.
    for (size_t i = 0; guild && i < std::min(places, guild->TeamMembers.size()); ++i) {
        auto place = plates->ChildAt(static_cast<int>(i)).As<UIComponent>();
        Handle<CommonAvatarItem> face = CommonAvatarItem::CreateInstance();
        face->SetParent(place->Need("Face"));
        ShowGuildAvatar(*face, guild->TeamMembers[i]->UserId);
    }
}

}  // namespace Game
