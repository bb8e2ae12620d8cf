/*
 * Fills a small sign with the localized name of a style and the background that belongs to it.
 * Both forms of SetData end in Show, while the dark mask is a separate page that they leave as it
 * is.
 */
#include "Game/DressUp/DUTaskClothingStyleItem.h"

#include "Engine/Data/Format.h"
#include "Engine/Data/Utf8.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/Model/SkinConfig.h"

namespace Game {

UI_CLASS(DUTaskClothingStyleItem);

void DUTaskClothingStyleItem::Show(const std::string& text, int background) {
    for (const char* name : {"TextStyleName", "TextStyleNameShadow"}) Need(name)->SetText(text);
    for (const char* name : {"LoaderStyleBg", "LoaderBlackMask"})
        Need<UILoader>(name)->SetUrl(Format("ui://CommonResUIPackage/style_bg_{0}", background));
}

// The enum's number picks the picture: a style of value 3 loads style_bg_3.
void DUTaskClothingStyleItem::SetData(SkinStyle style) {
    Show(LanguageOf(style), static_cast<int>(style));
}
void DUTaskClothingStyleItem::SetData(SkinStyle style, int id) {
    if (style != SkinStyle::None) return SetData(style);
    // Id 1205 without a style shows "None: 1205" on background 1.
    Show("None: " + std::to_string(id), 1);
}

void DUTaskClothingStyleItem::SetBlackMaskStatus(bool isShown) {
    SelectPage("MaskStatus", isShown ? "Show" : "Hide");
}

std::string DUTaskClothingStyleItem::LanguageOf(SkinStyle style) {
    return StringUtils::GetLocalizedString("CHARM_ATTRIBURE_" + ToUpper(EnumName(style)));
}

}  // namespace Game
