#include "Engine/Toolkit/UIText.h"

#include <cctype>

#include "Engine/Data/Colors.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIRoot.h"

namespace Engine {

namespace {

struct Translations {
    std::function<std::string(std::string_view)> Translate;
    int Language = 0;
};
Translations& TheTranslations() {
    static Translations translations;
    return translations;
}

Color Greyed(Color tint) {
    float light = 0.3f * tint.R + 0.59f * tint.G + 0.11f * tint.B;
    return {light, light, light, tint.A};
}

// Only in scripts that put blanks between words.
bool BreaksAWord(const std::vector<TextLayout::Glyph>& glyphs) {
    auto isLetter = [](char32_t c) {
        const bool isKorean = c >= 0xAC00 && c < 0xD7A4;
        return (c < 0x80 && std::isalpha(static_cast<int>(c))) || (c >= 0xC0 && c < 0x250) || isKorean;
    };
    for (size_t i = 1; i < glyphs.size(); ++i)
        if (glyphs[i].Line != glyphs[i - 1].Line && isLetter(glyphs[i].Letter) && isLetter(glyphs[i - 1].Letter))
            return true;
    return false;
}

}  // namespace

UIText::UIText() = default;
UIText::~UIText() = default;

void UIText::SetTranslator(std::function<std::string(std::string_view)> translate) {
    TheTranslations().Translate = std::move(translate);
    LanguageChanged();
}

void UIText::LanguageChanged() {
    ++TheTranslations().Language;
}

void UIText::SetKey(std::string key) {
    _key = std::move(key);
    _language = TheTranslations().Language;
    const auto& translate = TheTranslations().Translate;
    _text = translate && !_key.empty() ? translate(_key) : _key;
    Change();
}

void UIText::SetText(std::string text) {
    _key.clear();
    if (text == _text) return;
    _text = std::move(text);
    Change();
}

UIText& UIText::SetVar(std::string_view name, std::string value) {
    _vars.insert_or_assign(std::string(name), std::move(value));
    return *this;
}

void UIText::ApplyVars() {
    _hasVars = true;
    Change();
}

std::string UIText::Shown() const {
    if (!_hasVars) return _text;
    std::string shown;
    size_t at = 0;
    while (at < _text.size()) {
        size_t open = _text.find('{', at), close = _text.find('}', open);
        if (open == std::string::npos || close == std::string::npos) break;
        shown.append(_text, at, open - at);
        // "{Count=5}" names a value for the time before anything is set.
        std::string_view inside(&_text[open + 1], close - open - 1);
        size_t equals = inside.find('=');
        auto value = _vars.find(inside.substr(0, equals));
        if (value != _vars.end())
            shown += value->second;
        else if (equals != std::string_view::npos)
            shown += inside.substr(equals + 1);
        at = close + 1;
    }
    return shown.append(_text, at);
}

void UIText::SetStyle(TextStyle style) {
    _style = std::move(style);
    Change();
}

void UIText::SetFontSize(float size) {
    _style.Size = size;
    Change();
}

void UIText::SetTint(Color tint) {
    _style.Tint = tint;
    _style.BottomTint.reset();
    Change();
}

void UIText::SetTint(std::string_view html) {
    if (auto tint = ReadHtmlColor(html)) SetTint(*tint);
}

UITextEdge UIText::Edge() const {
    return {_style.OutlineWidth, _style.OutlineTint, _style.ShadowOffset, _style.ShadowTint};
}

void UIText::SetEdge(const UITextEdge& edge) {
    _style.OutlineWidth = edge.OutlineWidth;
    _style.OutlineTint = edge.OutlineTint;
    _style.ShadowOffset = edge.ShadowOffset;
    _style.ShadowTint = edge.ShadowTint;
    Change();
}

void UIText::SetSizing(TextSizing sizing) {
    _style.Sizing = sizing;
    Change();
}

void UIText::SetSingleLine(bool singleLine) {
    _style.SingleLine = singleLine;
    Change();
}

void UIText::SetMarkup(bool markup) {
    _markup = markup;
    Change();
}

void UIText::Change() {
    _isOld = true;
    if (_style.Sizing == TextSizing::Both || _style.Sizing == TextSizing::Height) LayoutIsOld();
}

void UIText::SizeChanged() {
    Vec2 box = UIObject::NaturalSize();
    if (box == _box) return;
    _isOld = true;
    if (_style.Sizing == TextSizing::Height && box.X != _box.X) LayoutIsOld();
}

Vec2 UIText::NaturalSize() const {
    Vec2 box = UIObject::NaturalSize();
    if (_style.Sizing != TextSizing::Both && _style.Sizing != TextSizing::Height) return box;
    Vec2 text = Layout().Size();
    return _style.Sizing == TextSizing::Both ? text : Vec2{box.X, text.Y};
}

const TextLayout& UIText::Layout() const {
    Settle(_isLaidOutGrey);
    return _layout;
}

void UIText::Settle(bool greyed) const {
    if (!_key.empty() && _language != TheTranslations().Language) {
        auto* self = const_cast<UIText*>(this);
        self->SetKey(std::exchange(self->_key, {}));
    }
    if (!_isOld && greyed == _isLaidOutGrey) return;
    _isOld = false;
    _isLaidOutGrey = greyed;
    _box = UIObject::NaturalSize();
    if (greyed) {
        TextStyle grey = _style;
        grey.Tint = Greyed(grey.Tint);
        if (grey.BottomTint) grey.BottomTint = Greyed(*grey.BottomTint);
        grey.OutlineTint = Greyed(grey.OutlineTint);
        grey.ShadowTint = Greyed(grey.ShadowTint);
        SetLayout(std::move(grey));
    } else {
        SetLayout(_style);
    }
    ShowPictures();
}

// Letters that are too small for a phone grow as far as their box lets them. Lines that break take the largest size
// that fits the height of the box and breaks no word; a single line shrinks to its width by itself.
void UIText::SetLayout(TextStyle style) const {
    const bool fitsBox = style.Sizing == TextSizing::Shrink && _box.X > 0 && _box.Y > 0;
    const bool fitsHeight = fitsBox && !style.SingleLine;
    if (fitsBox) {
        const float legible = UIRoot::Get().DesignSize().Y * 0.032f;  // capitals of 1.4 mm on a phone of 6 inches
        style.Size = std::max(style.Size, std::min(legible, _box.Y * 0.9f));
    }
    if (fitsHeight) style.Sizing = TextSizing::Fixed;
    const std::string text = Shown();
    auto isTooLarge = [&](float size) {
        style.Size = size;
        _layout.Set(text, style, _box, _markup);
        return _layout.Size().Y > _box.Y || (fitsHeight && BreaksAWord(_layout.Glyphs()));
    };
    float tooLarge = style.Size, fits = tooLarge * 0.4f;
    if (!isTooLarge(tooLarge) || !fitsHeight) return;
    while (tooLarge - fits > 1) {
        const float middle = (fits + tooLarge) / 2;
        (isTooLarge(middle) ? tooLarge : fits) = middle;
    }
    isTooLarge(fits);
}

void UIText::ShowPictures() const {
    const auto& pictures = _layout.Pictures();
    while (_pictures.size() > pictures.size()) {
        _pictures.back()->Dispose();
        _pictures.pop_back();
    }
    while (_pictures.size() < pictures.size()) _pictures.emplace_back(new UILoader);
    for (size_t i = 0; i < pictures.size(); ++i) {
        _pictures[i]->SetUrl(pictures[i].Url);
        _pictures[i]->SetSize(pictures[i].Box.Size());
        _pictures[i]->SetPosition(pictures[i].Box.Position());
    }
}

Vec2 UIText::TextSize() const {
    return Layout().Size();
}

int UIText::LetterCount() const {
    return static_cast<int>(Layout().Glyphs().size());
}

void UIText::Draw(DrawList& list, const UIDrawState& state) {
    Settle(state.Greyed);
    Color tint = state.Tint.WithAlpha(state.Tint.A * state.Alpha);
    _layout.Draw(list, state.Place, tint, false, _visibleLetters);
    for (const Handle<UILoader>& picture : _pictures) picture->DrawIn(list, state);
}

void UIText::OnDispose() {
    for (const Handle<UILoader>& picture : _pictures)
        if (picture) picture->Dispose();
    _pictures.clear();
}

std::optional<Color> ReadHtmlColor(std::string_view text) {
    return ReadColor(text);
}

}  // namespace Engine
