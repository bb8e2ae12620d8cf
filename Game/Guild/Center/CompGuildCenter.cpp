#include "Game/Guild/Center/CompGuildCenter.h"

#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildManager.h"

namespace Game {

UI_CLASS(CompGuildCenter);
REGISTER(GuildPageKind{GuildCenterPage::GuildCenterPage, "ui://GuildWindowPackage/CompGuildCenterPage"});

void CompGuildCenter::RefreshGuildInfo() {
    const auto& guild = GuildManager::Instance().GuildMainCache;
    if (!guild || !guild->MyTeamInfo) return;
    Need("GuildNameText")->SetText(guild->MyTeamInfo->Name);
}

}  // namespace Game
