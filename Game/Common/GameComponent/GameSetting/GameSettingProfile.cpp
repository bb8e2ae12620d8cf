/*
 * Stores the player's settings and puts language and picture into effect. A language goes to
 * Localization first and is kept only when accepted there; the picture quality is stored first and
 * then applied. The setters for music and sound just store their value, so the caller has to tell
 * the audio side. ResetCurLanguage brings loaded values into effect, with the device's language
 * standing in while none is stored.
 */
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"

#include "Engine/Platform/Device.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/Utilities/DeviceUtility.h"
#include "Game/Common/Utilities/Localization.h"

namespace Game {

REGISTER_CLASS(GameSettingProfile);
REGISTER(UncountedProfile{GameSettingProfile::SimpleName});

namespace {

// A device in Russian starts in English all the same; the player may still choose Russian.
LanguageType GetDefaultLanguage() {
    switch (Device::Current().Language) {
        case Language::Chinese:
        case Language::ChineseSimplified: return LanguageType::Chinese;
        case Language::ChineseTraditional: return LanguageType::TraditionalChinese;
        case Language::French: return LanguageType::French;
        case Language::German: return LanguageType::German;
        case Language::Italian: return LanguageType::Italian;
        case Language::Japanese: return LanguageType::Japanese;
        case Language::Korean: return LanguageType::Korean;
        case Language::Portuguese: return LanguageType::Portuguese;
        case Language::Spanish: return LanguageType::Spanish;
        default: return LanguageType::English;
    }
}

}  // namespace

std::string GameSettingProfile::CurLanguage() const {
    return Language.empty() ? EnumName(GetDefaultLanguage()) : Language;
}

void GameSettingProfile::SetCurLanguage(std::string_view language) {
    if (!Localization::SetLanguage(language)) {
        Logger::Error("没有 " + std::string(language) + " 多语言类型");
        return;
    }
    Language = language;
    SaveToCache();
}

LanguageType GameSettingProfile::GetLanguageType() const {
    // A stored name that the enum doesn't know counts as Chinese, whereas a device language
    // without a case above counts as English.
    return EnumValue<LanguageType>(CurLanguage()).value_or(LanguageType::Chinese);
}

void GameSettingProfile::ResetCurLanguage() {
    // A device's language that the game doesn't speak yet isn't stored: the player gets it with its texts.
    std::string language = CurLanguage();
    // SetCurLanguage also stores the name, so a device language that has texts is kept from then
    // on. English is set without storing: with Language empty and no French texts, a French device
    // gets English now, and French is tried again at the next call.
    Localization::HasLanguage(language) ? SetCurLanguage(language) : void(Localization::SetLanguage("English"));
    ApplyPicture();
}

void GameSettingProfile::SetHdIndex(int index) {
    // Any value but 0 counts as on. ApplyPicture reads the field, so it must be set first.
    HDEnabled = index;
    SaveToCache();
    ApplyPicture();
}

void GameSettingProfile::ApplyPicture() const {
    constexpr int SparingFrameRate = 30;
    if (HDEnabled)
        DevicePerformanceUtil::ModifySettingsBasedOnPerformance();
    else
        Device::Current().SetFrameRate(SparingFrameRate);
}

void GameSettingProfile::SetVoiceIndex(bool enabled) {
    SoundEffectEnabled = enabled;
    SaveToCache();
}

void GameSettingProfile::SetMusicIndex(bool enabled) {
    MusicEnabled = enabled;
    SaveToCache();
}

}  // namespace Game
