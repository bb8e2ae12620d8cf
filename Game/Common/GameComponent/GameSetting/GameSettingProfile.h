// What the player chose in the settings: sound, music, picture quality and language. Until she chooses a language the
// game follows the device's.
#pragma once

#include <string>
#include <string_view>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

// The names are those of the localisation store.
ENUM(LanguageType, Chinese, English, Spanish, French, German, Japanese, Korean, Portuguese, Russian, Italian,
     TraditionalChinese, LanguageNum)

class GameSettingProfile : public PersistentScriptableObject {
public:
    int HDEnabled = 1;  // 0: fewer pictures a second, for the battery's sake
    bool SoundEffectEnabled = true;
    bool MusicEnabled = true;
    std::string Language;  // empty until one was applied

    std::string CurLanguage() const;
    void SetCurLanguage(std::string_view language);  // one that the game doesn't speak is logged and changes nothing
    LanguageType GetLanguageType() const;
    void ResetCurLanguage();  // applies what was loaded, the picture too

    void SetHdIndex(int index);
    void SetVoiceIndex(bool enabled);
    void SetMusicIndex(bool enabled);

private:
    void ApplyPicture() const;

    CLASS(GameSettingProfile, PersistentScriptableObject, HDEnabled, SoundEffectEnabled, MusicEnabled, Language)
};

}  // namespace Game
