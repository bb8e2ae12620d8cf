// A text of one style, or with markup. Its width and height are right straight after every change.
//
//     text->SetText("Level {Count}");
//     text->SetVar("Count", "12").ApplyVars();
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Text/TextLayout.h"
#include "Engine/Toolkit/UIObject.h"

namespace Engine {

class UILoader;

// Outline and shadow of a text, to be put back later.
struct UITextEdge {
    float OutlineWidth = 0;
    Color OutlineTint = Black;
    Vec2 ShadowOffset;
    Color ShadowTint = Black;
};

class UIText : public UIObject {
public:
    UIText();
    ~UIText() override;

    std::string Text() const override { return _text; }
    void SetText(std::string text) override;

    // Looks up the text behind a key, in the player's language. Texts with a key follow a change of language.
    static void SetTranslator(std::function<std::string(std::string_view key)> translate);
    static void LanguageChanged();
    const std::string& Key() const { return _key; }
    void SetKey(std::string key);

    // Names in braces: "{Count} left". Unknown ones stay empty once applied.
    UIText& SetVar(std::string_view name, std::string value);
    void ApplyVars();

    const TextStyle& Style() const { return _style; }
    void SetStyle(TextStyle style);
    float FontSize() const override { return _style.Size; }
    void SetFontSize(float size) override;
    Color Tint() const override { return _style.Tint; }
    void SetTint(Color tint) override;
    // "#ff4d2b" or "#ff4d2bcc"; an unreadable one keeps the old colour.
    void SetTint(std::string_view html);
    UITextEdge Edge() const;
    void SetEdge(const UITextEdge& edge);
    void SetSizing(TextSizing sizing);
    void SetSingleLine(bool singleLine);
    bool HasMarkup() const { return _markup; }
    void SetMarkup(bool markup);

    Vec2 TextSize() const;  // of the letters, whatever the box
    float TextWidth() const { return TextSize().X; }
    float TextHeight() const { return TextSize().Y; }
    int LetterCount() const;
    void SetVisibleLetters(int count) { _visibleLetters = count; }  // -1: all; the box does not change
    int VisibleLetters() const { return _visibleLetters; }

    void Draw(DrawList& list, const UIDrawState& state) override;

protected:
    void SizeChanged() override;
    void OnDispose() override;
    Vec2 NaturalSize() const override;
    void Change();  // it is laid out anew before anyone looks
    const TextLayout& Layout() const;
    virtual std::string Shown() const;  // what is printed; kinds may show something else than their text

private:
    void Settle(bool greyed) const;
    void ShowPictures() const;
    void SetLayout(TextStyle style) const;

    std::string _text, _key;
    std::map<std::string, std::string, std::less<>> _vars;
    bool _hasVars = false;
    TextStyle _style;
    bool _markup = false;
    int _visibleLetters = -1;
    mutable TextLayout _layout;
    mutable Vec2 _box;  // for which it was laid out
    mutable bool _isOld = true, _isLaidOutGrey = false;
    mutable std::vector<Handle<UILoader>> _pictures;  // between the letters
    int _language = 0;                                // that the key was looked up in
};

std::optional<Color> ReadHtmlColor(std::string_view text);  // none when unreadable

}  // namespace Engine
