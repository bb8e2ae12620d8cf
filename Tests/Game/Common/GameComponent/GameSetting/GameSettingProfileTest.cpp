/*
 * Runs the language choice and the sound switches through a save world whose phone can be changed.
 * The fixture gives Localization texts in English and German; a test then changes Phone.Language,
 * sets or resets the language in the profile, and compares the profile with Localization. Start
 * begins the game anew from what was stored, so a switch has to reach the file before the second
 * Start.
 */
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"

#include "Game/Common/Utilities/Localization.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {
namespace {

class PlayerSettings : public SaveWorld {
protected:
    PlayerSettings() {
        Localization::LoadTexts("English", "OK OK");
        Localization::LoadTexts("German", "OK Gut");
    }
    // The current language belongs to Localization and outlives the fixture; without this the next
    // test could begin in German or French.
    ~PlayerSettings() override { Localization::SetLanguage("English"); }
    Handle<GameSettingProfile> Settings() { return Profile<GameSettingProfile>(); }
};

TEST_F(PlayerSettings, TheGameSpeaksTheDevicesLanguageUntilThePlayerChoosesOne) {
    const std::pair<Language, LanguageType> cases[] = {
        {Language::German, LanguageType::German},   {Language::Portuguese, LanguageType::Portuguese},
        {Language::Russian, LanguageType::English}, {Language::Finnish, LanguageType::English},
        {Language::Chinese, LanguageType::Chinese}, {Language::ChineseTraditional, LanguageType::TraditionalChinese}};
    for (auto [device, expected] : cases) {
        Phone.Language = device;
        EXPECT_EQ(Settings()->GetLanguageType(), expected) << EnumName(device);
    }
    Phone.Language = Language::German;
    Settings()->ResetCurLanguage();
    // The phone changes after the reset, so German in both checks shows that the reset fixed a
    // choice and doesn't follow the phone any more.
    Phone.Language = Language::English;
    EXPECT_EQ(Settings()->CurLanguage(), "German");
    EXPECT_EQ(Localization::CurrentLanguage(), "German");
}

TEST_F(PlayerSettings, ADeviceWhoseLanguageHasNoTextsYetReadsEnglishUntilItHas) {
    Phone.Language = Language::French;
    Settings()->ResetCurLanguage();
    EXPECT_EQ(Localization::CurrentLanguage(), "English");
    EXPECT_TRUE(Log.Texts(LogLevel::Error).empty());
    Localization::LoadTexts("French", "OK Bien");
    Settings()->ResetCurLanguage();
    EXPECT_EQ(Localization::CurrentLanguage(), "French");
}

TEST_F(PlayerSettings, ALanguageWithoutTextsIsRefused) {
    Settings()->SetCurLanguage("English");
    // A refused name leaves the earlier choice in place and is named in the log.
    Settings()->SetCurLanguage("Klingon");
    EXPECT_EQ(Settings()->CurLanguage(), "English");
    EXPECT_TRUE(Log.Has("Klingon"));
}

TEST_F(PlayerSettings, WhatThePlayerSwitchesOffStaysOff) {
    Start();
    Settings()->SetMusicIndex(false);
    GameSave::StoreCacheFile();
    Start();
    EXPECT_FALSE(Settings()->MusicEnabled);
    EXPECT_TRUE(Settings()->SoundEffectEnabled);
}

}  // namespace
}  // namespace Game
