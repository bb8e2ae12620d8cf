// The fonts that the tests of texts use.
#pragma once

#include "Engine/Text/TextLayout.h"

namespace Engine {

struct Texts : testing::Test {
    // Runs once per suite, and again for suites that inherit it, so it first forgets the fonts
    // that others registered. The order of the fallbacks decides which font serves a letter that
    // several have.
    static void SetUpTestSuite() {
        const std::string folder = "/usr/share/fonts/";
        Font::ForgetAll();
        Font::Register("Round", Font::Open("Round", folder + "truetype/quicksand/Quicksand-Bold.ttf"));
        Font::Register("Sans", Font::Open("Sans", folder + "truetype/noto/NotoSans-Regular.ttf"));
        Font::Register("Sans Bold", Font::Open("Sans Bold", folder + "truetype/noto/NotoSans-Bold.ttf"));
        Font::AddFallback(Font::Find("Sans"));
        Font::AddFallback(Font::Open("Chinese", folder + "opentype/noto/NotoSansCJK-Regular.ttc", 2));
        Font::AddFallback(Font::Open("Emoji", folder + "truetype/noto/NotoColorEmoji.ttf"));
    }

    TextLayout Layout;
    // Fresh for each test, unlike the fonts, which stay registered.
    TextStyle Style{.Font = "Sans", .Size = 20};

    // Reads markup; the default box sets no width to wrap at.
    void Set(std::string_view text, Vec2 box = {}) { Layout.Set(text, Style, box, true); }
    std::vector<std::string> Lines() const;  // as they were wrapped
};

}  // namespace Engine
