#include "Engine/Toolkit/UITheme.h"

#include "Engine/Core/Log.h"
#include "Engine/Toolkit/UILayout.h"
#include "Engine/Toolkit/UIPackage.h"

namespace Engine::UITheme {

std::string_view Layout() {
    return
#include "Engine/Toolkit/UIThemeLayout.inc"
        ;
}

Handle<UIPackage> MakePackage() {
    UICompiledPackage theme = CompileLayout(Layout(), "Engine/Toolkit/UIThemeLayout.inc");
    for (const std::string& error : theme.Errors) Log::Error(error, "UI");
    if (theme.Bytes.empty()) return nullptr;
    std::vector<std::shared_ptr<Texture>> atlases;
    for (UICompiledPackage::Atlas& atlas : theme.Atlases) atlases.push_back(Texture::From(std::move(atlas.Content)));
    return UIPackage::AddBytes(theme.Bytes, std::move(atlases));
}

}  // namespace Engine::UITheme
