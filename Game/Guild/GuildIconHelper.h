// The guild's large UI packages, which come with its windows and go with them.
#pragma once

namespace Game::GuildIconHelper {

void ReleasePackage();  // all but those that open outside of the guild, too

}  // namespace Game::GuildIconHelper
