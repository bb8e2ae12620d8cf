/*
 * Compiles the theme's built-in layout source and hands the resulting bytes and painted atlases to
 * UIPackage as one package.
 */
#include "Engine/Toolkit/UITheme.h"

#include "Engine/Core/Log.h"
#include "Engine/Toolkit/UILayout.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRoot.h"

namespace Engine::UITheme {

std::string_view Layout() {
    return
#include "Engine/Toolkit/UIThemeLayout.inc"
        ;
}

Handle<UIPackage> MakePackage() {
    UICompiledPackage theme = CompileLayout(Layout(), "Engine/Toolkit/UIThemeLayout.inc");
    for (const std::string& error : theme.Errors) Log::Error(error, "UI");
    // Errors alone do not stop it: a theme that still has bytes is used.
    if (theme.Bytes.empty()) return nullptr;
    std::vector<std::shared_ptr<Texture>> atlases;
    for (size_t i = 0; i < theme.Atlases.size(); ++i) {
        // The pixels move into the texture, so the callback keeps just the index and compiles the
        // layout again to get them back.
        atlases.push_back(Texture::From(std::move(theme.Atlases[i].Content), [i] {
            return std::move(CompileLayout(Layout(), "").Atlases[i].Content);
        }));
        atlases.back()->SetPaintedFor(UIRoot::Get().DesignSize().Y);
    }
    return UIPackage::AddBytes(theme.Bytes, std::move(atlases));
}

}  // namespace Engine::UITheme
