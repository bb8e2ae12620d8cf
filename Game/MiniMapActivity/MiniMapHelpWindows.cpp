/*
 * Fills the windows that explain the event: how a region is played, what the keys are for, and how
 * a piece of clothing looks on the figure. The first one leads to the last, passing on the piece
 * and its region, from which the name of the key is found again. Pictures and figures load in the
 * background, so a window doesn't wait for them to open.
 */
#include "Game/MiniMapActivity/MiniMapHelpWindows.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/OutfitFigure.h"
#include "Game/MiniMapActivity/FeastLook.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"

namespace Game {

UI_CLASS(MiniMapHowToPlayWindow);
UI_CLASS(MiniMapKeyHelpWindow);
UI_CLASS(MiniMapClothingDisplayWindow);

// A region may bring no clothes, one piece or more; there is room for two.
Task<> MiniMapHowToPlayWindow::Initialize(MiniMapHowToPlayRegionData data) {
    auto page = Content()->Need<UIComponent>("BaseNode");
    CloseWith(page->Need<UIButton>("BtnClose"));
    page->Need("KeyLoader")->SetIcon(data.KeyUrl);
    page->Need("N1Text")->SetText(FeastLook::KeyNameOf(data.RegionId));
    const EventRegion* region = Profile<MiniMapProfile>()->FindRegion(data.RegionId);
    // A region that the event doesn't have is treated like one without clothes.
    const std::vector<int> clothes = region ? region->ClothingRewards : std::vector<int>();
    page->SelectPage("ClothingTag", clothes.empty() ? "NoClothing" : clothes.size() == 1 ? "OnePiece" : "HaveClothing");
    // The cells are named from 1, so place 0 fills CompBigRewardItem1. Of three pieces the first
    // two are shown.
    for (size_t place = 0; place < std::min<size_t>(clothes.size(), 2); ++place) {
        auto cell = page->Need<UIComponent>("CompBigRewardItem" + std::to_string(place + 1));
        const ClothingEntry* piece = Config<ClothingConfig>().QueryById(clothes[place]);
        // A piece missing from the configuration counts as rarity 1 and gets page 0, while rarity
        // 3 gets page 2.
        cell->SelectPage("Rarity", std::clamp(piece ? piece->Rarity : 1, 1, 3) - 1);
        auto icon = cell->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(cell->Need<UIText>("title"));
        icon->SetData(clothes[place]).Detach();
        // Each handler holds its own copy of the piece and region, since data and the list of
        // clothes are gone when the touch comes.
        cell->OnClick.Add(*this, [this, shown = MiniMapClothingDisplayParamters{clothes[place], data.RegionId}] {
            System().Open<MiniMapClothingDisplayWindow>(shown).Detach();
        });
    }
    return {};
}

Task<> MiniMapKeyHelpWindow::Initialize() {
    // Exactly three keys choose page 1; any other number gets page 0.
    const bool hasThree = Profile<MiniMapProfile>()->KeyCount() == 3;
    Content()->Need<UIComponent>("BaseNode")->SelectPage("keyCtr", hasThree ? 1 : 0);
    // There is no button to close it: a touch that ends on the window does.
    OnTouchEnd.Add(*this, [this] { CloseWindow(); });
    return {};
}

Task<> MiniMapClothingDisplayWindow::Initialize(MiniMapClothingDisplayParamters data) {
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    const std::string key = FeastLook::KeyNameOf(data.RegionId);
    Content()
        ->Need("TextTitle")
        ->SetText(StringUtils::GetLocalizedString("MINIMAP_ACTIVITY_CHECK_CLOTHES_TITLE", key));
    Content()
        ->Need("TextDescribe")
        ->SetText(StringUtils::GetLocalizedString("MINIMAP_ACTIVITY_CHECK_CLOTHES_DESCRIPTION", key));
    // Not waited for, so the texts and the close button are there while the figure still loads.
    Dress(data.RewardId).Detach();
    return {};
}

Task<> MiniMapClothingDisplayWindow::Dress(int clothes) {
    const ClothingEntry* piece = Config<ClothingConfig>().QueryById(clothes);
    // For an unknown piece the window keeps its texts but shows neither the figure nor the loading
    // sign.
    if (!piece) co_return;
    Content()->SelectPage("Rarity", piece->Rarity);
    auto loading = Content()->Need("LoadingAni");
    loading->SetVisible(true);
    Content()->Transition("Loading").Play({}, -1);
    // The loading sign stays until the figure is there. The light comes last, so that it doesn't
    // shine on an empty place.
    co_await OutfitFigure::Show(Content()->Need<UIGraph>("GraphExclusiveReward"), *piece);
    loading->SetVisible(false);
    Content()->Transition("Loading").Stop();
    co_await OutfitFigure::ShowLight(Content()->Need<UIGraph>("GraphEffect"), *piece);
}

}  // namespace Game
