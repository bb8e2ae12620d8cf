/*
 * Shows a full-screen message with one or two buttons and waits for the player's choice. Font and
 * layout are compiled into the program, so neither depends on the game's content. Ask first makes
 * sure of the font and the package, fills in the texts and suspends until a button sets the
 * answer. Then it hides the buttons, repairs the content if no new game was offered, removes the
 * screen and returns the choice.
 */
#include "Game/Common/UI/TroubleScreen.h"

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Core/Answered.h"
#include "Engine/Core/Log.h"
#include "Engine/Text/TextLayout.h"
#include "Engine/Toolkit/UILayout.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRelations.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/UI/TroubleTexts.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/SharedConsts.h"

namespace Game {
namespace {

// The game's first font, a part of the program.
#pragma clang diagnostic ignored "-Wc23-extensions"
constexpr char TroubleFont[] = {
#embed "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf"
};

// Ask looks up these names, so change them in both places. A lone TryAgain is centred, (1900 -
// 520) / 2 = 690; with both buttons it moves to 380, which leaves 100 between them and 380 on
// either side.
constexpr std::string_view Layout = R"(
package Trouble
component Screen full opaque
    graph Back fill shape=rect fill=#ffd98a
    box Page center 1900x960
        panel.plain Panel fill
        text Why at=100,80 1700x600 wrap font=60
        button TryAgain at=690,730 520x170
        button.yellow BeginAnew at=1000,730 520x170
        controller answers pages=again,both,none
        when answers=again hide BeginAnew
        when answers=none hide TryAgain BeginAnew
        when answers=both TryAgain at=380,730
)";

void PrepareFont() {
    if (Font::Find("")) return;
    std::string name(SharedConsts::Font1);  // under which the content's own one takes its place
    // The length is passed along because font data holds zero bytes, at which a plain C string
    // would end.
    Font::Register(name, Font::Load(name, std::string(TroubleFont, sizeof(TroubleFont))));
}

Handle<UIComponent> MakeScreen() {
    if (!UIPackage::Find("Trouble")) {
        UICompiledPackage package = CompileLayout(Layout, "TroubleScreen.cpp");
        for (const std::string& error : package.Errors) Log::Error(error);
        UIPackage::AddBytes(package.Bytes, "");
    }
    return UIPackage::Create<UIComponent>("ui://Trouble/Screen");
}

}  // namespace

Task<TroubleScreen::Answer> TroubleScreen::Ask(std::string why, bool mayBeginAnew) {
    PrepareFont();
    const TroubleTexts& texts = TroubleTexts::Now();
    Handle<UIComponent> screen = MakeScreen();
    auto page = screen->Need<UIComponent>("Page");
    page->SelectPage("answers", mayBeginAnew ? "both" : "again");
    page->Need("Why")->SetText(std::move(why));
    page->Need("TryAgain")->SetText(texts.TryAgain);
    page->Need("BeginAnew")->SetText(texts.BeginAnew);
    screen->SetSortingOrder(1'000'000);
    UIRoot::Get().Add(screen);
    screen->MakeFullScreen();
    // The relation lets the screen follow when the root changes its size while the question is
    // still open.
    screen->Relations().Add(Handle<UIObject>(&UIRoot::Get()), UIRelation::Size);
    UITouchController::Reset();  // what held the touch will not let go any more

    Answer chosen = co_await Answered<Answer>([&](TaskSource<Answer> answer) {
        page->Need("TryAgain")->OnClick.Add(screen.Life(), [answer] { answer.Set(Answer::TryAgain); });
        page->Need("BeginAnew")->OnClick.Add(screen.Life(), [answer] { answer.Set(Answer::BeginAnew); });
    });
    // Hides both buttons, so no second answer can be given while Repair runs.
    page->SelectPage("answers", "none");
    page->Need("Why")->SetText(texts.OneMoment);
    if (!mayBeginAnew) co_await AssetPackage::Default().Repair();  // a save's trouble is none of the content
    if (screen) screen->Dispose();
    co_return chosen;
}

}  // namespace Game
