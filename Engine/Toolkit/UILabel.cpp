/*
 * Hands text, tint and font size on to the part named "title" and the picture to "icon", looking
 * them up anew on each call; without the part, getters give an empty string, White or 0.
 */
#include "Engine/Toolkit/UILabel.h"

namespace Engine {

std::string UILabel::Text() const {
    Handle<UIObject> title = Find("title");
    return title ? title->Text() : std::string();
}

// Nothing is kept here: a text set while there is no title is lost.
void UILabel::SetText(std::string text) {
    if (Handle<UIObject> title = Find("title")) title->SetText(std::move(text));
}

std::string UILabel::Icon() const {
    Handle<UIObject> icon = Find("icon");
    return icon ? icon->Icon() : std::string();
}

void UILabel::SetIcon(std::string url) {
    if (Handle<UIObject> icon = Find("icon")) icon->SetIcon(std::move(url));
}

Color UILabel::Tint() const {
    Handle<UIObject> title = Find("title");
    return title ? title->Tint() : White;
}

void UILabel::SetTint(Color tint) {
    if (Handle<UIObject> title = Find("title")) title->SetTint(tint);
}

float UILabel::FontSize() const {
    Handle<UIObject> title = Find("title");
    return title ? title->FontSize() : 0;
}

void UILabel::SetFontSize(float size) {
    if (Handle<UIObject> title = Find("title")) title->SetFontSize(size);
}

}  // namespace Engine
