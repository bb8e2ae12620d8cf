#include "Game/Guild/Event/CompGuildLeagueChange.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/Event/GuildEventController.h"

namespace Game {

UI_CLASS(CompGuildLeagueChange);

Task<> CompGuildLeagueChange::PlayLeagueChangeAnim(int oldLeague, int newLeague) {
    struct Change {
        const char *Clip, *Text;
        SoundEffect Sound;
    };
    static constexpr Change Falls{"down", "GUILD_INTERFACE_GUILD_PACK_20", SoundEffect::BrickDown},
        Stays{"idle", "GUILD_INTERFACE_GUILD_PACK_21", SoundEffect::Tips1},
        Rises{"up", "GUILD_INTERFACE_GUILD_PACK_22", SoundEffect::ShowTopPlayer};
    const Change& change = newLeague < oldLeague ? Falls : newLeague > oldLeague ? Rises : Stays;
    _isSkip = false;
    {
        TouchHold hold;
        Need("TextTips")
            ->SetText(StringUtils::GetLocalizedString(change.Text, GuildEventController::GetLeagueName(newLeague)));
        Transition("Show").Play();
        Handle<SceneObject> medal = co_await ToolkitUtils::CreateObjectToGGraph(
            "Assets/Game/GuildEvent/Prefab/LeagueChange.prefab", Need<UIGraph>("Holder"), 100);
        if (auto skeleton = medal ? medal->GetInChildren<SkeletalAnimation>(true) : nullptr) {
            skeleton->PlaySkeletonAnim(Format("{0}_idle", oldLeague + 1), true);
            co_await Seconds(0.5f);
            PlaySound(change.Sound);
            co_await PlayAndWait(skeleton, Format("{0}_{1}", oldLeague + 1, change.Clip));
        }
    }
    Need("BtnContinue")->OnClick.Set(this, [this] { _isSkip = true; });
    while (!_isSkip) co_await NextFrame();
}

}  // namespace Game
