/*
 * Builds the address of a title, trying the one with the language suffix first; the result panel
 * loads the package before it asks, so the lookup can find it.
 */
#include "Game/RestaurantPK/Match/DuelTitle.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Persistence/GameSave.h"

namespace Game {

std::string DuelTitle(const std::string& package, const std::string& name) {
    const std::string plain = Format("ui://{0}/{1}", package, name);
    const std::string own = plain + "_" + EnumName(Profile<GameSettingProfile>()->GetLanguageType());
    return UIPackage::Exists(own) ? own : plain;
}

}  // namespace Game
