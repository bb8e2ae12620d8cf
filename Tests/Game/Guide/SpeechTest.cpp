// What people say in lessons can be read in every language.
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideConfig.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class Speech : public testing::TestWithParam<std::string>, protected GameWindows {};

TEST_P(Speech, FitsIntoItsBubble) {
    Task<> texts = LoadTexts(GetParam());
    while (!texts.IsDone()) Frame::Step(Step);
    Localization::SetLanguage(GetParam());
    auto package = ToolkitUtils::AddPackage("UI/", "GuidePackage");
    while (!package.IsDone()) Frame::Step(Step);
    auto bubble = UIPackage::Create<UIComponent>("ui://GuidePackage/DialogueComp");
    auto words = bubble->Need<UIText>("Text");
    const float most = words->Height();
    TextStyle style = words->Style();
    style.Sizing = TextSizing::Fixed;
    for (const GuideEntry& step : Config<GuideConfig>().AllEntries()) {
        if (!step.Dialogue.HaveDialogue) continue;
        const std::string text = StringUtils::GetLocalizedString(step.Dialogue.TextId);
        EXPECT_NE(text, step.Dialogue.TextId) << "isn't translated";
        TextLayout layout;
        layout.Set(text, style, {words->Width(), 0}, false);
        EXPECT_LE(layout.Size().Y, most) << step.Id << ": " << text;
    }
    bubble->Dispose();
}
INSTANTIATE_TEST_SUITE_P(In, Speech, testing::ValuesIn(Localization::AllLanguages()),
                         [](const auto& language) { return language.param; });

}  // namespace
}  // namespace Game
