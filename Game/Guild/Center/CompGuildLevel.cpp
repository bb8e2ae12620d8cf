#include "Game/Guild/Center/CompGuildLevel.h"

#include <algorithm>
#include <utility>

#include "Engine/Toolkit/UIProgressBar.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildManager.h"

namespace Game {

UI_CLASS(CompGuildLevel);

void CompGuildLevel::Refresh(bool isGrowing) {
    if (!GuildManager::Instance().PlayerHasGuild()) return;
    const MyTeamProfile& guild = *GuildManager::Instance().GuildMainCache->MyTeamInfo;
    const int before = std::exchange(_level, guild.Lv);
    const bool isTop = guild.NextLvXp <= 0, hasRisen = before != 0 && before < guild.Lv;
    auto bar = Need<UIProgressBar>("GuildExpProgress");
    Need("GuildLevelValue")->SetText(std::to_string(guild.Lv));
    bar->SetMax(isTop ? std::max(1, guild.Xp) : guild.NextLvXp);
    if (isGrowing && !hasRisen && !isTop)
        bar->TweenTo(guild.Xp, 0.5f);
    else
        bar->SetValue(guild.Xp);
    if (isTop) bar->SetText(std::to_string(guild.Xp));
    if (hasRisen) Transition("Rise").Play();
}

}  // namespace Game
