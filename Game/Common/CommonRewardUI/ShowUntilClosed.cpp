#include "Game/Common/CommonRewardUI/ShowUntilClosed.h"

#include "Engine/Core/Answered.h"
#include "Game/Common/Prop/RewardHelper.h"

namespace Game {

Task<> ShowUntilClosed(Granted presents, std::shared_ptr<CommonRewardWindowData> look) {
    co_await Answered([&](TaskSource<> seen) {
        look->CloseCallBack = [seen] { seen.Set(); };
        RewardHelper::Show(std::move(presents), std::move(look)).Detach();
    });
}

}  // namespace Game
