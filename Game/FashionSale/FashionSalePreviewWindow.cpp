/*
 * Presents the clothes of a fashion sale and leads on to the dress-up shop. Initialize notes that
 * the preview was shown, builds a panel for the event, fills it with icons and connects its
 * buttons.
 */
#include "Game/FashionSale/FashionSalePreviewWindow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/DressUp/Shop/DressUpShopController.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/FashionSale/FashionSaleProfile.h"

namespace Game {

UI_CLASS(FashionSalePreviewWindow);

Task<> FashionSalePreviewWindow::Initialize() {
    auto sale = Profile<FashionSaleProfile>();
    sale->SetPreviewWindowIsShowed();
    // For event 12 this asks for Event_12; if the package has none, the common panel is taken.
    std::string url = Format("ui://FashionSalePreviewPackage/Event_{0}", sale->EventId);
    if (!UIPackage::Exists(url)) url = "ui://FashionSalePreviewPackage/Event_Common";
    auto panel = UIPackage::Create<UIComponent>(url);
    panel->SetName("PreviewPanel");
    auto place = Content()->Need<UIComponent>("CompNode");
    place->Add(panel);
    panel->Center(true);
    auto places = panel->FindAll("Outfit_");
    std::vector<int> clothes = sale->QueryMarketableClothingIds();
    // Cut to what fits: 8 pieces and 5 places leave 5. It never grows, so with 3 pieces the last
    // two places stay as they are. Only the icons that remain are loaded.
    clothes.resize(std::min(clothes.size(), places.size()));
    co_await IconLoadHelper::LoadPackage(clothes);
    for (size_t i = 0; i < clothes.size(); ++i) places[i]->SetIcon(IconLoadHelper::QueryUrl(clothes[i]));
    panel->Need("BtnGoStore")->OnClick.Add(*this, [this] { GoToStore(); });
    for (const char* name : {"BtnLater", "BtnClose"}) CloseWith(panel->Need<UIButton>(name));
}

void FashionSalePreviewWindow::GoToStore() {
    Close();
    Windows().Open<DressUpShopWindow>({.DefaultDisplayGroup = EnumName(DressUpShopSkinGroup::Outfit)}).Detach();
}

}  // namespace Game
