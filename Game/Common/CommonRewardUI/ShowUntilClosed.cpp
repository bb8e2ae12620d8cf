#include "Game/Common/CommonRewardUI/ShowUntilClosed.h"

#include "Engine/Core/Answered.h"
#include "Game/Common/Prop/RewardHelper.h"

namespace Game {

Task<> ShowUntilClosed(Granted presents, std::shared_ptr<CommonRewardWindowData> look) {
    co_await Answered([&](TaskSource<> seen) {
        // A copy: who waits may hold the look. With the source in it he would wait for ever for a window thrown away.
        auto shown = std::make_shared<CommonRewardWindowData>(*look);
        shown->CloseCallBack = [seen] { seen.Set(); };
        RewardHelper::Show(std::move(presents), std::move(shown)).Detach();
    });
}

}  // namespace Game
