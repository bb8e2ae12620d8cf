/*
 * Lists the languages that have texts and lets the player switch to one. Initialize fills the list
 * from Offered, in its order, and marks the current language. A touch goes through Choose, which
 * hands the language to GameSettingProfile and then goes to the active scene again.
 */
#include "Game/Common/GameComponent/GameSetting/LanguageWindow.h"

#include "Engine/Stage/Scene.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(LanguageWindow);

// In the order in which they are offered.
static constexpr std::pair<LanguageType, const char*> Offered[] = {
    {LanguageType::English, "MULTILANGUAGE_ENGLISH"}, {LanguageType::French, "MULTILANGUAGE_FRENCH"},
    {LanguageType::Spanish, "MULTILANGUAGE_SPAIN"},   {LanguageType::German, "MULTILANGUAGE_GERMAN"},
    {LanguageType::Italian, "MULTILANGUAGE_ITALY"},   {LanguageType::Portuguese, "MULTILANGUAGE_PORTUGAL"},
    {LanguageType::Japanese, "MULTILANGUAGE_JAPAN"},  {LanguageType::Korean, "MULTILANGUAGE_KOREA"},
    {LanguageType::Chinese, "MULTILANGUAGE_CHINESE"}, {LanguageType::TraditionalChinese, "MULTILANGUAGE_TRADITIONAL"}};

static void Choose(const std::string& language) {
    Profile<GameSettingProfile>()->SetCurLanguage(language);
    // The scene is entered anew under its own name so that its texts are built in the new
    // language.
    GoToScene(Scene::Active().Name());
}

Task<> LanguageWindow::Initialize() {
    CloseWith(Content()->Need<UIButton>("Panel/BtnClose"));
    InitList();
    return {};
}

void LanguageWindow::InitList() {
    Handle<UIList> list = Content()->Need<UIList>("Panel/List");
    list->ReturnAll();
    for (auto [type, key] : Offered) {
        std::string language = EnumName(type);
        if (!Localization::HasLanguage(language)) continue;  // its texts are still to be written
        Handle<UIComponent> item = list->AddItem().As<UIComponent>();
        item->Need("Text")->SetText(StringUtils::GetLocalizedString(key));
        item->OnClick.Set(this, [language] { Choose(language); });
        // The item was just added, so its index is Count() - 1. The place in Offered wouldn't do,
        // since languages can be skipped: if only Spanish has no texts, German has index 2 and not
        // 3.
        if (language == Localization::CurrentLanguage()) list->Select(list->Count() - 1);
    }
}

}  // namespace Game
