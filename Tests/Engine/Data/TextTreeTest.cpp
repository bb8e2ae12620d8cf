/*
 * Checks the parser that turns indented text into a tree of lines, each with words and name=value
 * pairs. Mistakes are not thrown but gathered in the tree's list of errors, first those found
 * while parsing, then those found when a value is read as a type. The list therefore grows with
 * the reads, and a test that wants it whole must ask for it last.
 */
#include "Engine/Data/TextTree.h"

#include <gtest/gtest.h>

#include <random>

#include "Engine/Core/Fields.h"

namespace Engine {
namespace {

// The gap before 3 shows that a name leads to its value, not to its position in the list.
ENUM(Mood, Happy, Angry = 3)

using Texts = std::vector<std::string>;

TEST(TextTree, IndentationMakesChildren) {
    TextTree tree = TextTree::Parse(
        "# dishes\r\n"
        "dish 1 name=\"Grilled steak\"\n"
        "    step pan   # first\n"
        "        heat 3\n"
        "\n"
        "    step plate\n"
        "dish 2 \\\n"
        "  price=5\n",
        "Dish.txt");
    EXPECT_EQ(tree.Errors(), Texts{});
    ASSERT_EQ(tree.Lines().size(), 2u);
    const TextLine& steak = tree.Lines()[0];
    EXPECT_EQ(steak["name"].AsText(), "Grilled steak");
    ASSERT_EQ(steak.Children.size(), 2u);
    EXPECT_EQ(steak.Children[0].Words, (Texts{"step", "pan"}));
    EXPECT_EQ(steak.Children[0].Child("heat")->Place(), "Dish.txt:4");
    EXPECT_EQ(tree.Lines()[1]["price"].AsInt(), 5);
    EXPECT_EQ(tree.Lines()[1].Number, 7);
}

TEST(TextTree, WordsKeepColoursQuotesAndEqualsSigns) {
    TextTree tree =
        TextTree::Parse(R"(text #ff4d2b "a=b # c" "say \"hi\"\n" tint=#00ff0080 url=ui://x?a=b http://x?a=b #)", "t");
    const TextLine& line = tree.Lines().at(0);
    // A # directly before a colour stays in the word, while the lone one at the end starts a
    // comment. The address keeps its equals sign and is a word, not a pair; url= is split only at
    // its first one.
    EXPECT_EQ(line.Words, (Texts{"text", "#ff4d2b", "a=b # c", "say \"hi\"\n", "http://x?a=b"}));
    EXPECT_EQ(line["tint"].AsColor(), Color::Bytes(0, 255, 0, 128));
    EXPECT_EQ(line["url"].AsText(), "ui://x?a=b");
    EXPECT_FALSE(tree.HasErrors());
}

TEST(TextTree, ValuesHaveTypesAndDefaults) {
    TextTree tree = TextTree::Parse(
        "a 7 n=-3 f=2.5 big=5000000000 on=yes size=1400x1100 one=2 at=1,2,3 box=1,2,3,4 "
        "mood=Angry ids=1,2,3 names=a,b",
        "t");
    const TextLine& line = tree.Lines().at(0);
    // Words count from 0 and include the first one, so [1] is the 7 after "a".
    EXPECT_EQ(line[1].AsInt(), 7);
    EXPECT_EQ(line["n"].AsInt(), -3);
    EXPECT_EQ(line["f"].AsFloat(), 2.5f);
    EXPECT_EQ(line["big"].AsInt64(), 5000000000);
    EXPECT_TRUE(line["on"].AsBool());
    EXPECT_EQ(line["size"].AsVec2(), (Vec2{1400, 1100}));
    // A single number fills both parts.
    EXPECT_EQ(line["one"].AsVec2(), (Vec2{2, 2}));
    EXPECT_EQ(line["at"].AsVec3(), (Vec3{1, 2, 3}));
    EXPECT_EQ(line["box"].AsRect(), (Rect{1, 2, 3, 4}));
    EXPECT_EQ(line["mood"].AsEnum<Mood>(), Mood::Angry);
    EXPECT_EQ(line["ids"].AsInts(), (std::vector<int>{1, 2, 3}));
    EXPECT_EQ(line["names"].AsTexts(), (Texts{"a", "b"}));
    // A default makes a missing value allowed; without one, AsInt reports it as an error. AsInts
    // gives an empty list and no error either way.
    EXPECT_EQ(line["none"].AsInt(9), 9);
    EXPECT_EQ(line["none"].AsEnum(Mood::Happy), Mood::Happy);
    EXPECT_EQ(line["none"].AsVec2({1, 2}), (Vec2{1, 2}));
    EXPECT_TRUE(line["none"].AsInts().empty());
    EXPECT_FALSE(tree.HasErrors());
}

TEST(TextTree, EveryMistakeBecomesASentenceWithItsLine) {
    TextTree tree = TextTree::Parse(
        "dish 1 price=many size=5xx mood=Sad ids=1,b typo=1\n"
        "dish 2 name=\"open\n"
        "dish 3 a=1 a=2\n"
        "        deep\n"
        "    between\n"
        "\tdish\n",
        "Content/Dish.txt");
    const TextLine& line = tree.Lines().at(0);
    EXPECT_EQ(line["price"].AsInt(4), 4);
    // These results are dropped; the calls are made for the errors they add, in this order.
    line["size"].AsVec2();
    line["mood"].AsEnum<Mood>();
    line["ids"].AsInts();
    line["count"].AsInt();
    // Has to follow the reads, since it reports the names that nobody asked for; any earlier, it
    // would blame those still to be read.
    line.ReportUnused();
    EXPECT_EQ(tree.Errors(),
              (Texts{"Content/Dish.txt:2: opens a quote that is never closed",
                     "Content/Dish.txt:3: a stands twice in one line",
                     "Content/Dish.txt:5: is indented less than the line before, but like no line above it",
                     "Content/Dish.txt:6: is indented with a tab; use blanks",
                     "Content/Dish.txt:1: dish 1: price must be a whole number, not \"many\"",
                     "Content/Dish.txt:1: dish 1: size must be two numbers such as 300x120, not \"5xx\"",
                     "Content/Dish.txt:1: dish 1: mood must be one of Happy, Angry, not \"Sad\"",
                     "Content/Dish.txt:1: dish 1: ids must be a whole number, not \"b\"",
                     "Content/Dish.txt:1: dish 1: count is missing; it must be a whole number",
                     "Content/Dish.txt:1: dish knows no typo"}));
}

TEST(TextTree, WhatIsNoTextGivesOneError) {
    EXPECT_EQ(TextTree::Load("/no/such.txt").Errors(), Texts{"/no/such.txt: cannot be read"});
    EXPECT_EQ(TextTree::Load("/tmp").Errors(), Texts{"/tmp: cannot be read"});
    EXPECT_EQ(TextTree::Parse("a\n\x01\n\x02\n", "f").Errors(),
              Texts{"f:2: holds a control character; is this a text file?"});
    EXPECT_EQ(TextTree::Parse("\xFF\n\xFF", "f").Errors(), Texts{"f:1: is not UTF-8 text"});

    std::string deep;
    for (size_t i = 0; i < 5000; ++i) deep += std::string(i, ' ') + "x\n";
    EXPECT_EQ(TextTree::Parse(deep, "f").Errors(), Texts{"f:101: is nested too deeply"});

    std::mt19937 random(1);
    // Mostly characters with a meaning for the parser, so random text often hits quotes, continued
    // lines and odd indentation.
    constexpr std::string_view Pieces = "\"\\=#, \n  ab1x";
    for (int round = 0; round < 5000; ++round) {
        std::string text;
        for (int i = 0; i < 60; ++i) text += Pieces[random() % Pieces.size()];
        TextTree tree = TextTree::Parse(text, "f");
        // Read for the side effect: bad values add errors of their own to those from parsing.
        for (const TextLine& line : tree.Lines()) line["a"].AsVec2(), line[0].AsColor();
        EXPECT_LE(tree.Errors().size(), 101u);
    }
}

TEST(TextTree, ALineOutlivesItsTree) {
    TextLine line;
    {
        TextTree tree = TextTree::Parse("a n=x", "f");
        line = tree.Lines()[0];
    }
    // "x" is no number, so this reports an error after the tree is gone. Whatever the line reports
    // to must live as long as the line does.
    line["n"].AsInt();
    EXPECT_EQ(line.Place(), "f:1");
}

}  // namespace
}  // namespace Engine
