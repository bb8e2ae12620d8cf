/*
 * Creates scene texts with a language component and checks that a key is replaced by the text of
 * the current language, and that Japanese also brings its own font while English leaves the font
 * alone.
 */
#include "Game/Common/UI/SceneUITextLanguage.h"

#include "Engine/Canvas/CanvasText.h"
#include "Engine/Stage/Stage.h"
#include "Game/Common/Utilities/Localization.h"
#include "Tests/Game/SaveWorld.h"

namespace Game {
namespace {

class SceneTexts : public SaveWorld {
protected:
    SceneTexts() { Start(); }
    ~SceneTexts() override { Stage::Clear(); }

    static Handle<CanvasText> Make(const std::string& key) {
        Handle<SceneObject> object = SceneObject::Create("Text");
        // Inactive while it is put together, so that the component has its key before activation
        // sets it going.
        object->SetActive(false);
        Handle<CanvasText> text = object->Add<CanvasText>();
        text->Text = "as written";
        object->Add<SceneUITextLanguage>()->TextKey = key;
        object->SetActive(true);
        return text;
    }
};

TEST_F(SceneTexts, SpeakThePlayersLanguage) {
    Localization::LoadTexts("English", "SCENE_SIGN \"Open\"");
    EXPECT_EQ(Make("SCENE_SIGN")->Text, "Open");
    EXPECT_EQ(Make("")->Text, "as written");
    EXPECT_EQ(Make("SCENE_SIGN")->Style.Font, "");
    Localization::LoadTexts("Japanese", "SCENE_SIGN \"Open\"");
    // Affects texts made from here on; the test does not look at earlier ones.
    Localization::SetLanguage("Japanese");
    EXPECT_EQ(Make("SCENE_SIGN")->Style.Font, "NotoSansJP-Regular");
}

}  // namespace
}  // namespace Game
