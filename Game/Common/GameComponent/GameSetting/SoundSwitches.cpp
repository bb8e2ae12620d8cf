/*
 * Ties two switches to the profile and to the audio managers. Both go through Connect: the stored
 * value is shown, then a change is saved in the profile and passed to the manager of that channel,
 * so that it takes effect at once.
 */
#include "Game/Common/GameComponent/GameSetting/SoundSwitches.h"

#include "Engine/Toolkit/UIButton.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Persistence/GameSave.h"

namespace Game {

template <class Channel>
static void Connect(const Object& window, const Handle<UIButton>& button, bool isOn,
                    void (GameSettingProfile::*change)(bool)) {
    // Shown before the handler is added, so the first state isn't saved as a change.
    button->SetSelected(isOn);
    button->OnSelectedChanged.Add(window, [button, change] {
        ((*Profile<GameSettingProfile>()).*change)(button->IsSelected());
        // Without a placed manager the choice is only stored.
        if (Channel::IsPlaced()) Channel::Instance()->ChangeState(button->IsSelected());
    });
}

void ConnectSoundSwitches(const Object& window, const UIComponent& parent) {
    Handle<GameSettingProfile> settings = Profile<GameSettingProfile>();
    Connect<BGMManager>(window, parent.Need<UIButton>("MusicToggle"), settings->MusicEnabled,
                        &GameSettingProfile::SetMusicIndex);
    Connect<SEManager>(window, parent.Need<UIButton>("VoiceToggle"), settings->SoundEffectEnabled,
                       &GameSettingProfile::SetVoiceIndex);
}

}  // namespace Game
