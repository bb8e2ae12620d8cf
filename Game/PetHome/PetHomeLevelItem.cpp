/*
 * Writes a pet's level on its badge and picks background and outline colour by rarity.
 */
#include "Game/PetHome/PetHomeLevelItem.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(PetHomeLevelItem);

constexpr Color OutlineByRarity[] = {Color::Bytes(0, 70, 151), Color::Bytes(97, 2, 165), Color::Bytes(177, 32, 8)};

void PetHomeLevelItem::SetData(int level, int rarity) {
    Need("LoaderLevelBg")->SetIcon(Format("ui://CommonResUIPackage/PetLevelBg_{0}", rarity));
    Handle<UIText> text = Need<UIText>("TextLevel");
    text->SetText(StringUtils::GetLocalizedString("BOOSTER_LEVEL") + std::to_string(level));
    // Only rarities 1 to 3 have a colour; with another one the text keeps its present outline.
    if (rarity < 1 || rarity > static_cast<int>(std::size(OutlineByRarity))) return;
    UITextEdge edge = text->Edge();
    // Rarity 1 takes entry 0. The edge is a local copy, so SetEdge must hand it back.
    edge.OutlineTint = OutlineByRarity[rarity - 1];
    text->SetEdge(edge);
}

}  // namespace Game
