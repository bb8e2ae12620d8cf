/*
 * Checks the text label and the input field built on the toolkit. The label tests cover sizing
 * modes, variables, translation keys, tint and letter-by-letter printing. The input tests either
 * hand keys straight to the field or put them into the frame's raw input and step a frame, which
 * also takes in focus, touches and the device keyboard. Raw input is shared by all tests, so the
 * fixture clears it at the end.
 */
#include "Engine/Toolkit/UIText.h"

#include "Engine/Platform/Device.h"
#include "Engine/Toolkit/UIInput.h"
#include "Engine/Toolkit/UITextTyping.h"
#include "Tests/Engine/Toolkit/UIStageTest.h"

namespace Engine {
namespace {

class UITextTest : public UIStageTest {
protected:
    UITextTest() {
        Font::Register("Test", Font::Open("Test", "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf"));
    }
    ~UITextTest() override { RawInput::OfFrame().Clear(); }
    UIText* text = Make<UIText>(root, "Text", {0, 0, 200, 40});
};

// One label goes through the modes in turn: first the box stays, then only the height follows,
// then both sides, and at last the letters shrink into a fixed box. The size is set again for
// Shrink because Both has changed it.
TEST_F(UITextTest, TheBoxFollowsTheWordsInEachSizingMode) {
    text->SetText("Fresh noodles with everything, please");
    EXPECT_EQ(text->Size(), (Vec2{200, 40}));
    text->SetSizing(TextSizing::Height);
    EXPECT_EQ(text->Width(), 200);
    EXPECT_GT(text->Height(), 80);
    float high = text->Height();
    text->SetWidth(2000);
    EXPECT_LT(text->Height(), high);
    text->SetSizing(TextSizing::Both);
    EXPECT_EQ(text->Size(), text->TextSize());
    text->SetWidth(200);
    text->SetSingleLine(true);
    text->SetSizing(TextSizing::Shrink);
    text->SetSize({200, 40});
    EXPECT_LE(text->TextWidth(), 200.5f);
}

TEST_F(UITextTest, ALineThatIsALittleTooLongStaysNearlyAsLarge) {
    text->SetText("Fresh noodles with everything, please");
    text->SetSizing(TextSizing::Both);
    const Vec2 whole = text->TextSize();
    text->SetSizing(TextSizing::Shrink);
    text->SetSize({whole.X * 0.95f, whole.Y});
    EXPECT_LE(text->TextSize().Y, whole.Y);
    EXPECT_GT(text->TextWidth(), whole.X * 0.85f);
}

TEST_F(UITextTest, VariablesAreFilledInWhenApplied) {
    text->SetText("{Count=0} of {Max} {Des}");
    text->ApplyVars();
    // Count falls back to its default 0, while Max and Des have none and leave nothing.
    EXPECT_EQ(text->LetterCount(), 6);  // "0 of  "
    text->SetVar("Count", "12").SetVar("Max", "20").SetVar("Des", "{Max}").ApplyVars();
    // "12 of 20 {Max}" has 14 letters: a value is put in as it stands. Filling it in once more
    // would give "12 of 20 20" with 11.
    EXPECT_EQ(text->LetterCount(), 14);
}

TEST_F(UITextTest, KeysFollowTheLanguage) {
    std::string language = "en";
    UIText::SetTranslator([&](std::string_view key) { return language + ":" + std::string(key); });
    text->SetKey("MAIL_TITLE");
    EXPECT_EQ(text->Text(), "en:MAIL_TITLE");
    language = "de-AT";
    UIText::LanguageChanged();
    // "de-AT:MAIL_TITLE" has 16 letters, so the key was translated anew without being set again.
    EXPECT_EQ(text->LetterCount(), 16);
    // The translator refers to a local string and must be gone before the test returns.
    UIText::SetTranslator({});
}

TEST_F(UITextTest, AnUnreadableColourKeepsTheOldOne) {
    text->SetTint("#ff0000");
    text->SetTint("#nothing");
    EXPECT_EQ(text->Tint(), (Color{1, 0, 0, 1}));
}

TEST_F(UITextTest, LettersPrintOneAfterAnother) {
    text->SetText("abcd");
    UITextTyping typing(text);
    Task<> end = typing.Print(0.1f);
    EXPECT_EQ(text->VisibleLetters(), 0);
    // A quarter of a second at a tenth per letter shows two letters.
    for (int i = 0; i < 5; ++i) Frame::Step(0.05);
    EXPECT_EQ(text->VisibleLetters(), 2);
    typing.Cancel();
    // -1 stands for no limit: cancelling shows the whole text and also ends the task.
    EXPECT_EQ(text->VisibleLetters(), -1);
    EXPECT_TRUE(end.IsDone());
}

// Opens up Shown, which gives the text together with the syllable still being composed.
struct OpenInput : UIInput {
    using UIInput::Shown;
};

class UIInputTest : public UITextTest {
protected:
    UIInputTest() {
        input = Make<OpenInput>(root, "Name", {0, 100, 400, 60});
        input->RequestFocus();
    }
    // Goes straight to the field, past the frame's raw input.
    void Type(std::string letters) { input->Press({Key::Text, std::move(letters)}); }
    OpenInput* input;
};

TEST_F(UIInputTest, WritesWhereTheCaretIsAndStopsAtTheMaximum) {
    input->SetMaxLength(6);
    Type("Kö");
    // The line break is dropped, which leaves "Köch"; Left and Backspace then remove the c.
    Type("ch\n");
    input->Press({Key::Left});
    input->Press({Key::Backspace});
    EXPECT_EQ(input->Text(), "Köh");
    // Three places are free, so "nig" goes in at the caret, before the h. Letters are counted, not
    // bytes, as ö takes two in UTF-8.
    Type("nigin");
    EXPECT_EQ(input->Text(), "Königh");
    input->Press({Key::SelectAll});
    Type("Ada");
    EXPECT_EQ(input->Text(), "Ada");
    input->SetText("much too long");
    EXPECT_EQ(input->Text(), "much t");
    // Zero lifts the limit.
    input->SetMaxLength(0);
    input->SetText("Bernadette");
    Type("!");
    EXPECT_EQ(input->Text(), "Bernadette!") << "whoever wrote at the end goes on there";
}

TEST_F(UIInputTest, ChangingTheTextInsideItsOwnEventTellsNobodyAgain) {
    int calls = 0;
    input->OnChanged.Add(input, [&] {
        ++calls;
        // If this raised the event again, every call would add another mark and the recursion
        // would not end.
        input->SetText(input->Text() + "!");
    });
    Type("a");
    EXPECT_EQ(input->Text(), "a!");
    EXPECT_EQ(calls, 1);
}

TEST_F(UIInputTest, TheFramesKeysArriveWhileItHasTheFocus) {
    auto& device = dynamic_cast<FakeDevice&>(Device::Current());
    // Keys are taken in order: Enter gives up the focus, so what follows it is not written.
    RawInput::OfFrame().Keys = {{Key::Text, "hi"}, {Key::Enter}, {Key::Text, "lost"}};
    Frame::Step(0.01);
    EXPECT_EQ(input->Text(), "hi");
    EXPECT_FALSE(input->HasFocus());
    // Otherwise the same keys would be there again in the next frame.
    RawInput::OfFrame().Clear();
    Frame::Step(0.01);
    EXPECT_FALSE(device.HasKeyboard);
}

// As a Korean or Japanese keyboard does it: a syllable grows in the field until it is passed on.
TEST_F(UIInputTest, ShowsWhatIsBeingComposedAndKeepsItWhenTheFocusGoes) {
    auto* other = Make<UIInput>(root, "Other", {0, 300, 400, 60});
    auto frame = [&](std::vector<KeyPress> keys) {
        RawInput::OfFrame().Keys = std::move(keys);
        Frame::Step(0.01);
        RawInput::OfFrame().Clear();
    };
    frame({{Key::Text, "김"}, {Key::Composed, "하"}});
    EXPECT_EQ(input->Text(), "김");
    EXPECT_EQ(input->Shown(), "김하");
    frame({{Key::Composed, "한"}});
    // The composition is emptied, the finished syllable arrives as text and the next one begins,
    // all in one frame. Text holds only what was passed on.
    frame({{Key::Composed, ""}, {Key::Text, "한"}, {Key::Composed, "나"}});
    EXPECT_EQ(input->Text(), "김한");
    EXPECT_EQ(input->Shown(), "김한나");

    // Raw touches are in screen pixels, hence the conversion. The last syllable arrives in the
    // same frame in which the touch moves the focus, and it must go to the old field, once.
    RawInput::OfFrame().Touches = {{0, TouchPhase::Down, root.RootToScreen({20, 330}), 0}};
    frame({{Key::Text, "나"}});
    EXPECT_TRUE(other->HasFocus());
    EXPECT_EQ(input->Text(), "김한나");
    EXPECT_EQ(other->Text(), "");
}

TEST_F(UIInputTest, ALongLineFollowsTheCaret) {
    Type("Does anybody know where to get fresh onions at this hour?");
    Frame::Step(0.01);
    // The line is wider than the field and is scrolled to its end. A tap at the left edge means
    // the first visible letter, so the star lands well inside the text and not at its start.
    Tap({8, 130});
    Type("*");
    EXPECT_GT(input->Text().find('*'), 10u) << "the finger meant what it saw";
    EXPECT_LT(input->Text().find('*'), input->Text().size() - 10);
}

}  // namespace
}  // namespace Engine
