/*
 * Shows either the list of names or one licence, from a text file read line by line. An empty Name
 * means the list, whose items open this same window with the touched line as Name; otherwise the
 * lines are the licence's text.
 */
#include "Game/Common/GameComponent/GameSetting/LicencesWindow.h"

#include <sstream>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Text/TextLayout.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/UI/UISystem.h"

namespace Game {

UI_CLASS(LicencesWindow);

Task<> LicencesWindow::Initialize(LicencesWindowData data) {
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    const bool isText = !data.Name.empty();
    if (isText) Content()->Need("Title")->SetText(data.Name);
    Content()->Need(isText ? "Names" : "Text")->SetVisible(false);
    // Without a name this ends in Licences.txt; the name Foo gives Licences/Foo.txt, so a line in
    // the list must match a file's name.
    const std::string address = "Assets/Game/PrivacyPolicy/Licences" + (isText ? "/" + data.Name : "") + ".txt";
    auto text = co_await AssetPackage::Default().Load<BytesAsset>(address);
    if (!text) throw std::runtime_error("there is no text " + address);
    Handle<UIList> list = Content()->Need<UIList>(isText ? "Text" : "Names");
    std::istringstream lines(text->Bytes);
    for (std::string line; std::getline(lines, line);) {
        Handle<UIComponent> item = list->AddItem().As<UIComponent>();
        item->Need("Text")->SetText(isText ? EscapeMarkup(line) : line);
        // The height is taken after the text is set, as a long line may need more than one row.
        if (isText)
            item->SetHeight(item->Need("Text")->Height());
        else
            item->OnClick.Add(this, [line] { Windows().Open<LicencesWindow>({line}).Detach(); });
    }
}

}  // namespace Game
