#include "Game/Common/PrivacyPolicy/PrivacyPolicyWindow.h"

#include <sstream>

#include "Engine/Assets/AssetPackage.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(PrivacyPolicyWindow);

// English stands in where a language has none of its own yet.
static Task<std::string> LoadText(const char* name) {
    for (LanguageType language : {Profile<GameSettingProfile>()->GetLanguageType(), LanguageType::English}) {
        std::string address =
            Format("Assets/Game/PrivacyPolicy/{0}_{1}.txt", name, std::to_string(static_cast<int>(language)));
        if (!AssetPackage::Default().Has(address)) continue;
        if (auto text = co_await AssetPackage::Default().Load<BytesAsset>(address)) co_return text->Bytes;
    }
    throw std::runtime_error(std::string("there is no text ") + name);
}

Task<> PrivacyPolicyWindow::Initialize(PrivacyPolicyWindowData data) {
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    bool isPolicy = data.Type == EWebType::EWT_PrivacyPolicy;
    Content()->Need("Title")->SetText(
        StringUtils::GetLocalizedString(isPolicy ? "PRIVACY_POLICY" : "TERMS_OF_SERVICE"));
    std::istringstream text(co_await LoadText(isPolicy ? "PrivacyPolicy" : "TermsOfService"));
    Handle<UIList> lines = Content()->Need<UIList>("ScrollView");
    for (std::string words; std::getline(text, words);) {
        if (words.ends_with('\r')) words.pop_back();
        Handle<UIComponent> line = lines->AddItem().As<UIComponent>();
        line->Need("Text")->SetText(words);
        line->SetHeight(line->Need("Text")->Height());
    }
}

void PrivacyPolicyWindow::OpenLink(const std::string& link) {
    if (auto page = EnumValue<EWebType>(link)) Windows().Open<PrivacyPolicyWindow>({*page}).Detach();
}

}  // namespace Game
