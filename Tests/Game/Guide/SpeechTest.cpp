// What people say in lessons and at the counter can be read in every language.
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Canvas/CanvasText.h"
#include "Engine/Stage/Template.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideConfig.h"
#include "Game/Restaurant/Model/CustomerConfig.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class Speech : public testing::TestWithParam<std::string>, protected GameWindows {};

TEST_P(Speech, FitsIntoItsBubble) {
    Speak(GetParam());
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
class Counter : public Speech {};

TEST_P(Counter, GuestsKeepItShort) {
    Speak(GetParam());
    auto guest = AssetPackage::Default()
                     .LoadNow<Template>("Assets/Game/Restaurants/Customer/Prefabs/CustomerParts.txt")
                     ->Instantiate();
    auto words = guest->Find("Talk/Root/Text")->Get<CanvasText>();
    const Vec2 box = words->GetObject().Get<CanvasRect>()->Size;
    const auto isLetter = [](char32_t c) {
        const bool isKorean = c >= 0xAC00 && c < 0xD7A4;
        return (c > '@' && c < 0x250 && c != 0xA0) || isKorean;
    };
    for (const CustomerEntry& kind : Config<CustomerConfig>().AllEntries()) {
        if (kind.TalkTextId.empty()) continue;
        const std::string text = StringUtils::GetLocalizedString(kind.TalkTextId);
        TextLayout layout;
        layout.Set(text, words->Style, {box.X, 0}, false);
        EXPECT_LE(layout.Size().Y, box.Y) << text;
        const auto& letters = layout.Glyphs();
        for (size_t i = 1; i < letters.size(); ++i)
            EXPECT_FALSE(letters[i].Line != letters[i - 1].Line && isLetter(letters[i - 1].Letter) &&
                         isLetter(letters[i].Letter))
                << "a word is torn: " << text;
    }
    guest->Destroy();
}

INSTANTIATE_TEST_SUITE_P(In, Speech, testing::ValuesIn(Localization::AllLanguages()),
                         [](const auto& language) { return language.param; });
INSTANTIATE_TEST_SUITE_P(In, Counter, testing::ValuesIn(Localization::AllLanguages()),
                         [](const auto& language) { return language.param; });

}  // namespace
}  // namespace Game
