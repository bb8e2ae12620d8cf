/*
 * Tests the renaming of a player from the single letter to the closed window. Names are typed into
 * the real window, confirmed, and judged by the hint bubble and by the name in the profile. One
 * test calls the character filter directly, and the last asks the bad-word filter that other
 * windows share.
 */
#include "Engine/Toolkit/UIInput.h"
#include "Game/Common/BWF/BWFObjectManager.h"
#include "Game/ModifyName/ModifyNameWindow.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/UserData/PlayerProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class Names : public testing::Test, protected GameWindows {
protected:
    // Replaces the whole text, then gives the window a moment to react before the test reads or
    // confirms it.
    void Type(const std::string& name) {
        Find("ModifyNameWindow", "CompModifyName/InputTextName").As<UIInput>()->SetText(name);
        Pass(0.3);
    }
    std::string Typed() { return Find("ModifyNameWindow", "CompModifyName/InputTextName")->Text(); }
    void Confirm() { TouchIn("ModifyNameWindow", "CompModifyName/BtnOK"); }
    // Empty while the bubble is hidden, so a missing hint fails the search for its text. The
    // window must be open.
    std::string Hint() {
        auto bubble =
            Windows().FindUIView("ModifyNameWindow")->Content()->Need<UIComponent>("CompModifyName/CompHintBubble");
        return bubble->IsVisible() ? bubble->Need("TextHint")->Text() : "";
    }
};

// Leading blanks go and doubled ones become one, but a single blank at the end stays. Letters of
// any script are kept; the emoji and the signs of the markup drop out, which leaves its letters
// and digits as plain text.
TEST_F(Names, KeepLettersDigitsAndSingleBlanks) {
    for (auto [typed, kept] : {std::pair{"  Ann  Lee ", "Ann Lee "},
                               {"Ann!?", "Ann"},
                               {"Zoë 7", "Zoë 7"},
                               {"小红🍜", "小红"},
                               {"[color=#f00]x", "colorf00x"}})
        EXPECT_EQ(ModifyNameController::InputValidate(typed), kept) << typed;
}

TEST_F(Names, AreRefusedWithAReasonAndThenAccepted) {
    Profile<PlayerProfile>()->SetPlayerName("Ann", false);
    Open<ModifyNameWindow>({});
    Pass(1);
    // Too short, a bad word with a digit for a letter, and one in Chinese. Only a part of each
    // hint is compared, and the old name must stand after each refusal.
    for (auto [name, hint] :
         {std::pair{"Al", "at least 3"}, {"you sh1thead", "burn the soup"}, {"王八蛋", "burn the soup"}}) {
        Type(name);
        Confirm();
        EXPECT_NE(Hint().find(hint), std::string::npos) << name << ": " << Hint();
        EXPECT_EQ(Profile<PlayerProfile>()->PlayerName, "Ann");
    }
    Save("Refused");
    Type("Scunthorpe ");  // a town, whatever stands in its middle
    // The blank at the end, which typing allows, is cut off on confirming.
    Confirm();
    EXPECT_EQ(Profile<PlayerProfile>()->PlayerName, "Scunthorpe");
    Pass(1);
    EXPECT_FALSE(Windows().FindUIView("ModifyNameWindow"));
}

TEST_F(Names, FitTheirPlaceAndCanBeLeftToTheDice) {
    Open<ModifyNameWindow>({});
    Pass(1);
    Type("WWWWWWWWWWWWWWWWWWWWWWWWWWWWWW");
    // Counts bytes, which for this letter are the same as characters.
    EXPECT_LT(Typed().size(), 25U);
    TouchIn("ModifyNameWindow", "CompModifyName/BtnRandomName");
    EXPECT_GE(Typed().size(), 3U);
    // No W left means that the dice replaced the typed name instead of adding to it.
    EXPECT_EQ(Typed().find('W'), std::string::npos);
}

// Another window that writes still has the filter when this one closes.
TEST_F(Names, ClosingTheWindowLeavesTheFilterToOthers) {
    Open<ModifyNameWindow>({});
    Pass(1);
    PressBack();
    Pass(1);
    // Six letters become six stars, and the words around them stay as they are.
    EXPECT_EQ(BWFObjectManager::Instance().MaskBadWords("What a Shitty soup"), "What a ****** soup");
}

}  // namespace
}  // namespace Game
