/*
 * Checks how TextLayout breaks, measures, aligns and marks up text, mostly without drawing it. A
 * test changes Style, calls Set and reads the result from Layout; a changed Style takes effect
 * only with the next Set. Lines turns the glyphs back into strings so that breaks can be compared
 * as text. The last two tests feed in random text and damaged fonts, where surviving with sane
 * numbers is what counts.
 */
#include <fstream>
#include <random>

#include "Engine/Core/Log.h"
#include "Engine/Data/Utf8.h"
#include "Tests/Engine/Text/TextWorld.h"

namespace Engine {

// Relies on glyphs coming in the order of their lines, since resize would cut off later lines if
// the number fell. Line breaks are glyphs too and stay at the end of their line; an empty last
// line has no glyph and does not show up, so "one\ntwo\n" gives two strings.
std::vector<std::string> Texts::Lines() const {
    std::vector<std::string> lines;
    for (const auto& glyph : Layout.Glyphs()) {
        lines.resize(static_cast<size_t>(glyph.Line) + 1);
        AppendUtf8(lines.back(), glyph.Letter);
    }
    return lines;
}

namespace {

using Strings = std::vector<std::string>;

TEST_F(Texts, WrapBetweenWordsAndBetweenLettersWhereALanguageHasNoBlanks) {
    struct Case {
        const char* Text;
        float Width;
        Strings Lines;
    };
    const Case cases[] = {
        {"Serve the guests", 110, {"Serve the ", "guests"}},
        {"one\ntwo\n", 0, {"one\n", "two\n"}},
        {"Donaudampfschiff", 90, {"Donauda", "mpfschiff"}},  // a word that is too long breaks anywhere
        {"well-done", 60, {"well-", "done"}},
        {"料理の達人です。", 60, {"料理の", "達人で", "す。"}},  // no line begins with a full stop
        {"「料理」が好き", 50, {"「料", "理」", "が", "好き"}},
        {"毎日無料。何が出るかな？", 160, {"毎日無料。", "何が出るかな？"}},  // rather where a sentence ends
        {"今日はスープを三杯飲みました", 160, {"今日はスープを", "三杯飲みました"}},  // or a word
        {"ふむふ〜ん", 60, {"ふむ", "ふ〜ん"}},
        {"新しいボトムス", 120, {"新しい", "ボトムス"}},  // one letter would be lonely
        {"次のレストランへ", 120, {"次の", "レストランへ"}},
        {"友だちは郵便受けに", 100, {"友だちは", "郵便受けに"}},  // nor between a word and its particle
        {"止めて！…まばたき", 120, {"止めて！", "…まばたき"}},
        {"bis 10\u00A0kg", 60, {"bis ", "10\u00A0kg"}},
    };
    for (const Case& each : cases) {
        Set(each.Text, {each.Width, 0});
        EXPECT_EQ(Lines(), each.Lines) << each.Text;
        // A width of 0 means that nothing wraps, so there is no limit to compare with.
        if (each.Width > 0) {
            EXPECT_LE(Layout.Size().X, each.Width) << each.Text;
        }
    }
}

// Left-aligned text fills the first line as far as it goes, which gives 24 and 10 characters here.
// Centred text of the same width breaks earlier, at 17 and 17, without needing more lines.
TEST_F(Texts, CentredLinesAreAboutEquallyLong) {
    const char* text = "Serve the guests before they leave";
    Set(text, {250, 0});
    EXPECT_EQ(Lines(), (Strings{"Serve the guests before ", "they leave"}));
    Style.Align = TextAlign::Center;
    Set(text, {250, 0});
    EXPECT_EQ(Lines(), (Strings{"Serve the guests ", "before they leave"}));
    Set("다시 해 보세요, 부탁해요", {170, 0});
    EXPECT_EQ(Lines().size(), 2u);
}

TEST_F(Texts, DotsStandInTheMiddleBesideChinese) {
    Set("so…");
    // Y grows downwards, so a dot in the middle of the line has a smaller Y than this one on the
    // baseline.
    const float low = Layout.Glyphs()[2].Box.Y;
    for (const char* text : {"好了…", "好……", "…好"}) {
        Set(text);
        for (const auto& glyph : Layout.Glyphs())
            if (glyph.Letter == U'…') EXPECT_LT(glyph.Box.Y, low - 3) << text;
    }
}

TEST_F(Texts, TheSizeIsThatOfTheLinesAndGrowsWithThem) {
    // Even an empty text is one line high, and a break at the end opens another line although no
    // letter stands on it.
    Set("");
    const float line = Layout.Size().Y;
    EXPECT_EQ(Layout.Size().X, 0);
    EXPECT_NEAR(line, 27.2f, 0.5f);
    Set("Hi\n");
    EXPECT_FLOAT_EQ(Layout.Size().Y, 2 * line);
    Style.LineSpacing = 5;
    Set("a\nb\nc");
    // The spacing lies between lines only: three lines have two gaps, 2 * 5 = 10.
    EXPECT_FLOAT_EQ(Layout.Size().Y, 3 * line + 10);
    Set("wide  ");
    const float width = Layout.Size().X;
    Set("wide");
    EXPECT_FLOAT_EQ(Layout.Size().X, width) << "blanks at the end do not count";
    Set("[size=40]wide[/size]");
    EXPECT_FLOAT_EQ(Layout.Size().X, width * 2);
    Style.SingleLine = true;
    // As a single line the break turns into a blank, and the width of 5 wraps nothing.
    Set("a\nb", {5, 0});
    EXPECT_EQ(Lines(), (Strings{"a b"}));
}

TEST_F(Texts, StandWhereTheyAreAligned) {
    // Returns where the first glyph begins. Each call lays the text out anew, so Layout.Size()
    // below is that of the latest call.
    const auto at = [&](TextAlign align, TextVerticalAlign vertical, TextSizing sizing = TextSizing::Fixed) {
        Style.Align = align;
        Style.VerticalAlign = vertical;
        Style.Sizing = sizing;
        Set("Menu", {200, 100});
        return Layout.Glyphs()[0].Advance.Position();
    };
    const Vec2 left = at(TextAlign::Left, TextVerticalAlign::Top);
    const Vec2 room = Vec2{200, 100} - Layout.Size();
    EXPECT_EQ(left, Vec2{});
    EXPECT_EQ(at(TextAlign::Center, TextVerticalAlign::Middle), room / 2);
    EXPECT_EQ(at(TextAlign::Right, TextVerticalAlign::Bottom), room);
    // A text that sizes its own box has no room left over to be aligned in, so it starts at the
    // origin.
    EXPECT_EQ(at(TextAlign::Right, TextVerticalAlign::Bottom, TextSizing::Both), Vec2{}) << "its own box";
}

TEST_F(Texts, ShrinkToTheWidthOfTheirBox) {
    Style.Sizing = TextSizing::Shrink;
    Set("A very long name of a dish", {100, 40});
    EXPECT_NEAR(Layout.Size().X, 100, 0.01f);
    EXPECT_LT(Layout.Size().Y, 15);
    // The glyphs themselves have to shrink, not just the size that is reported.
    EXPECT_NEAR(Layout.Glyphs().back().Advance.Right(), 100, 0.01f);
    Set("Pie", {100, 40});
    EXPECT_NEAR(Layout.Size().Y, 27.2f, 0.5f) << "a short one keeps its size";
}

// Unknown tags remain as text, while known ones vanish even when their value is nonsense or they
// close nothing. A backslash takes effect only before something it can escape, which is why the
// one in "C:\temp" survives.
TEST_F(Texts, MarkupChangesLooksAndUnknownTagsStay) {
    struct Case {
        const char* Marked;
        const char* Plain;
    };
    const Case cases[] = {
        {"[color=#f00]red[/color] [b]bold[/b]", "red bold"},
        {"[COLOR=#ff0000,#00ff00]two[color] tones", "two tones"},
        {"[hint] <3 [b", "[hint] <3 [b"},
        {"[color=nonsense]x[/color]", "x"},
        {"[/b]free[/color]", "free"},
        {"a<br/>b", "a\nb"},
        {"<img src='ui://Food/Pie' width='30' height='20'/>!", "\uFFFC!"},
        {"\\[b] \\<a> \\\\", "[b] <a> \\"},
        {"C:\\temp", "C:\\temp"},
    };
    for (const auto& [marked, plain] : cases) {
        Set(marked);
        EXPECT_EQ(Layout.Plain(), plain) << marked;
        // Each character of the plain text has exactly one glyph, a picture included, which stands
        // there as U+FFFC. Code can therefore use one index for both.
        EXPECT_EQ(Layout.Glyphs().size(), CharacterCount(plain)) << marked;
    }
    Layout.Set("[b]as it is[/b]", Style, {}, false);
    EXPECT_EQ(Layout.Plain(), "[b]as it is[/b]");
}

// Each name sits inside a colour tag and must come out letter for letter. "Bob\" is the tricky
// one: unescaped, its backslash would take the bracket of the closing tag with it.
TEST_F(Texts, ANameCannotLeaveItsPlaceOrAddMarkup) {
    for (const std::string name : {"[color=#f00]Bob", "<img src='x'/>", "\\[b]", "Bob\\", "[/color]", "a]b>c"}) {
        Set("[color=#00f]" + EscapeMarkup(name) + "[/color]!");
        EXPECT_EQ(Layout.Plain(), name + "!");
        EXPECT_TRUE(Layout.Pictures().empty());
    }
}

TEST_F(Texts, PicturesAndLinksHaveTheirPlaces) {
    Set("Tap <a href='shop'>the long shop sign</a> or <img src='ui://Food/Pie' width='60' height='50'/>", {150, 0});
    ASSERT_EQ(Layout.Links().size(), 1u);
    EXPECT_EQ(Layout.Links()[0].Target, "shop");
    // The box of 150 breaks the link's words over two lines, so it needs two areas to tap.
    ASSERT_EQ(Layout.Links()[0].Boxes.size(), 2u) << "one box for each line";
    EXPECT_GT(Layout.Links()[0].Boxes[1].Y, Layout.Links()[0].Boxes[0].Y);
    ASSERT_EQ(Layout.Pictures().size(), 1u);
    const auto& picture = Layout.Pictures()[0];
    EXPECT_EQ(picture.Url, "ui://Food/Pie");
    EXPECT_EQ(picture.Box.Size(), (Vec2{60, 50}));
    EXPECT_GE(picture.Box.Y, Layout.Links()[0].Boxes[1].Y) << "the line makes room for it";
    EXPECT_LE(picture.Box.Bottom(), Layout.Size().Y + 0.01f);
}

TEST_F(Texts, LettersAppearOneByOneAndEffectsMoveThem) {
    Style.OutlineWidth = 2;
    Set("Pie");
    DrawList list;
    // Counts the quads drawn, at four vertices each. The list is emptied first, so nothing adds up
    // between calls; -1 shows all letters.
    const auto quads = [&](int visible, const TextLayout::Effect& effect = {}) {
        list.Clear();
        Layout.Draw(list, {}, White, false, visible, effect);
        return list.Vertices().size() / 4;
    };
    EXPECT_EQ(quads(0), 0u);
    // Two letters with an outline quad and a face quad each make 4, and all three letters make 6.
    EXPECT_EQ(quads(2), 4u) << "each with its outline";
    EXPECT_EQ(quads(-1), 6u);
    EXPECT_EQ(list.Commands().size(), 1u);

    // Vertex 4 begins the second quad. The outlines come before the faces, so this is the outline
    // of letter 1, and the effect has to move it along with its face.
    const float before = list.Vertices()[4].Position.Y;
    quads(-1, [](std::span<Vertex> quad, size_t glyph) {
        if (glyph != 1) return;
        for (Vertex& vertex : quad) vertex.Position.Y += 100;
    });
    EXPECT_FLOAT_EQ(list.Vertices()[4].Position.Y, before + 100) << "the outline follows";
    EXPECT_LT(list.Vertices()[0].Position.Y, 50);
    // Drawing again without the effect gives the old place, since effects change the vertices
    // drawn and not the layout.
    quads(-1);
    EXPECT_FLOAT_EQ(list.Vertices()[4].Position.Y, before);
}

TEST_F(Texts, AnyBytesAreSomeText) {
    // The fixed seed gives the same texts on every run, so a failure can be repeated.
    std::mt19937 random(11);
    const std::string parts = "[]<>/=#',\\ab1 \n\xe6\x96\x99\xff\x80";
    const char* tags[] = {"[color=#f00]", "[/color]", "<img src='x' width='1e9' height='-3'/>", "[size=nan]",
                          "[size=9]", "<a href='", "[b]", "[url=x]"};
    for (int round = 0; round < 3000; ++round) {
        std::string text;
        for (int i = 0; i < 12; ++i) {
            // About two picks in three are single bytes, which also tears the three-byte letter
            // apart and mixes in bytes that are no UTF-8 at all. The others are whole tags, some
            // with absurd numbers.
            if (random() % 3) text += parts[random() % parts.size()];
            else text += tags[random() % std::size(tags)];
        }
        Set(text, {static_cast<float>(random() % 60), 0});
        ASSERT_EQ(Layout.Glyphs().size(), CharacterCount(Layout.Plain())) << text;
        ASSERT_TRUE(std::isfinite(Layout.Size().X) && std::isfinite(Layout.Size().Y)) << text;
    }
}

TEST_F(Texts, ADamagedFontFileGivesNone) {
    std::ifstream file("/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf", std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(file), {});
    LogCapture log;
    EXPECT_EQ(Font::Load("cut", bytes.substr(0, 300)), nullptr);
    EXPECT_EQ(Font::Load("none", ""), nullptr);
    EXPECT_EQ(log.Count(LogLevel::Error), 2u);

    std::mt19937 random(5);
    for (int round = 0; round < 100; ++round) {
        std::string damaged = bytes;
        // At most 20 bytes change, as a place may be hit twice.
        for (int i = 0; i < 20; ++i) damaged[random() % damaged.size()] = static_cast<char>(random());
        const auto font = Font::Load("damaged", damaged);
        // Being refused is a fine outcome. A font that loads all the same must get through layout
        // and drawing, whatever it looks like.
        if (!font) continue;
        Font::Register("Damaged", font);
        Style.Font = "Damaged";
        DrawList list;
        Set("Serve 12 dishes!");
        Layout.Draw(list, {}, White);
    }
}

}  // namespace
}  // namespace Engine
