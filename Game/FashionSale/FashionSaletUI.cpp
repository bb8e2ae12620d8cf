#include "Game/FashionSale/FashionSaletUI.h"

#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/FashionSale/FashionSaleProfile.h"

namespace Game {

REGISTER_CLASS(FashionSaletUI);

void FashionSaletUI::OnCreate() {
    Timer::Register(1, [this] { ShowTime(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    ShowTime();
}

// A sale may also begin, or its data come, while the player looks at the town.
void FashionSaletUI::ShowTime() {
    const int seconds = Profile<FashionSaleProfile>()->QueryRemainTime();
    GetObject().SetActive(seconds > 0);
    if (seconds > 0 && TimeText) TimeText->Text = TimeKit::GetLeftTimeText(seconds, DateTimeFormat::Multilingual);
}

}  // namespace Game
