#include "Game/FashionSale/FashionSalePreviewWindow.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/DressUp/DressUpMessages.h"
#include "Game/DressUp/Shop/DressUpShopController.h"
#include "Game/FashionSale/FashionSaleProfile.h"

namespace Game {

UI_CLASS(FashionSalePreviewWindow);

Task<> FashionSalePreviewWindow::Initialize() {
    auto sale = Profile<FashionSaleProfile>();
    sale->SetPreviewWindowIsShowed();
    std::string url = Format("ui://FashionSalePreviewPackage/Event_{0}", sale->EventId);
    if (!UIPackage::Exists(url)) url = "ui://FashionSalePreviewPackage/Event_Common";
    auto panel = UIPackage::Create<UIComponent>(url);
    panel->SetName("PreviewPanel");
    auto place = Content()->Need<UIComponent>("CompNode");
    place->Add(panel);
    panel->Center(true);
    panel->Need("BtnGoStore")->OnClick.Add(*this, [this] { GoToStore(); });
    for (const char* name : {"BtnLater", "BtnClose"}) CloseWith(panel->Need<UIButton>(name));
    return {};
}

void FashionSalePreviewWindow::GoToStore() {
    Messages().DispatchMessage(MessageKey::DressUpShop_AddAutoOpen, DressUpShopSkinGroup::Outfit);
    Close();
}

}  // namespace Game
