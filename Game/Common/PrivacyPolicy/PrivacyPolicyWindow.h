// The privacy policy or the terms of service, line by line.
#pragma once

#include "Game/Common/UI/UIWindowView.h"
#include "Game/WebView/WebViewManager.h"

namespace Game {

struct PrivacyPolicyWindowData {
    EWebType Type = EWebType::EWT_TermsOfService;
};

class PrivacyPolicyWindow : public Window<PrivacyPolicyWindowData>, public IClosableWindow {
public:
    // What the link of a text names, such as "EWT_PrivacyPolicy"; nothing for other links.
    static void OpenLink(const std::string& link);

    Task<> Initialize(PrivacyPolicyWindowData data) override;
    void CloseWindow() override { Close(); }
    WINDOW(PrivacyPolicyWindow)
};

}  // namespace Game
