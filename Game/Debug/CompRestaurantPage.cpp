/*
 * Wires the buttons, switches and input fields of one debug page. Each button reads a typed number
 * through DebugPart::NumberIn and hands it to Developers, and without a number nothing happens.
 * The two switches write straight into DebugProfile.
 */
#include "Game/Debug/CompRestaurantPage.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Debug/DebugPart.h"
#include "Game/Debug/Developers.h"
#include "Game/MainTown/TownDisplayMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

UI_CLASS(CompRestaurantPage);

void CompRestaurantPage::Initialize() {
    // The Chinese wording is also the key by which DebugPart::Say finds the English one, so a text
    // changed here needs its entry in that table changed too.
    Need("JumpLevel/Text")->SetText("跳关");
    Need("ExtraLevelRandom/Title")->SetText("回打关卡不随机");
    Need<UIInput>("JumpLevel/InputText")->SetPrompt("选择关卡");
    Need<UIInput>("InputRegion/Input")->SetPrompt("餐厅");
    DebugPart::On(*this, "BtnUpgrade", [this] { SetRestaurantLevel(1); });
    DebugPart::On(*this, "BtnDowngrade", [this] { SetRestaurantLevel(-1); });
    DebugPart::On(*this, "JumpLevel/BtnOk", [this] { JumpLevel(); });
    DebugPart::Bind(*this, "EasilyPlay/BtnSwitch", DebugProfile::IsEasilyPlay);
    DebugPart::Bind(*this, "ExtraLevelRandom/BtnSwitch", DebugProfile::ExtraDontRandom);
}

void CompRestaurantPage::SetRestaurantLevel(int delta) {
    if (const auto region = DebugPart::NumberIn(*this, "InputRegion/Input")) Developers::RaiseKitchen(*region, delta);
}

// By its number within the city, as the town's button shows it.
void CompRestaurantPage::JumpLevel() {
    const auto number = DebugPart::NumberIn(*this, "JumpLevel/InputText");
    if (!number) return;
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    // An id of 0 or less means the city has no such level. The jump is then left out, but the
    // window still closes and level selection opens at the player's next level, which after a jump
    // is read from the new progress.
    if (int level = Config<LevelConfig>().DebugGetLevelIdByLvl(*number, progress->CurCityId()); level > 0) {
        Developers::JumpToLevel(level);
        Messages().DispatchMessage(MessageKey::MainWindow_SkipLevel);
    }
    DebugPart::CloseWindow();
    UIWindowHelper::OpenLevelSelectWindow(progress->GetNextLevelId(false));
}

}  // namespace Game
