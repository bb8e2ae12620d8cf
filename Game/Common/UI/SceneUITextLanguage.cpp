/*
 * On creation, gives the CanvasText on its object the Japanese font if that is the current
 * language, then the localized string for TextKey if one is set.
 */
#include "Game/Common/UI/SceneUITextLanguage.h"

#include "Engine/Canvas/CanvasText.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

REGISTER_CLASS(SceneUITextLanguage);

void SceneUITextLanguage::OnCreate() {
    Handle<CanvasText> text = GetObject().Get<CanvasText>();
    if (Localization::CurrentLanguage() == "Japanese") text->Style.Font = SharedConsts::JPFont;
    if (!TextKey.empty()) text->Text = StringUtils::GetLocalizedString(TextKey);
}

}  // namespace Game
