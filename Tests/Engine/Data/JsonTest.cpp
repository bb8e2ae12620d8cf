/*
 * Checks reading, changing and writing JSON, mostly by parsing a text and comparing what ToText
 * gives back. Lookups that miss answer with a default, while text that can't be parsed gives an
 * error with line and column. Parse throws that error and TryParse returns nothing and can fill in
 * a reason. The last test damages a good text in many ways to show that the parser fails in an
 * orderly way.
 */
#include "Engine/Data/Json.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>
#include <random>

namespace Engine {
namespace {

TEST(Json, KeepsTheOrderOfMembersAndWritesWhatItRead) {
    // "b" stands before "a" so that a writer which sorts its members would be noticed.
    std::string text = R"({"b":1,"a":[true,null,-2.5,"x"],"empty":{},"none":[]})";
    Json json = Json::Parse(text);
    EXPECT_EQ(json.ToText(), text);
    EXPECT_EQ(Json::Object({{"n", Json::Array({1, 2})}}).ToText(), R"({"n":[1,2]})");
}

TEST(Json, AnswersDefaultsForWhatIsNotThere) {
    Json json = Json::Parse(R"({"data":{"Coins":12,"name":"Ann"},"list":[1]})");
    EXPECT_EQ(json["data"]["Coins"].AsInt(), 12);
    // Names are matched by case, so "coins" doesn't find "Coins" and the default comes back.
    EXPECT_EQ(json["data"]["coins"].AsInt(7), 7);
    // A miss gives a value that can be asked further, by name or by index, so a long path needs no
    // checks between its steps.
    EXPECT_EQ(json["nothing"]["at"][5]["all"].AsText("none"), "none");
    EXPECT_EQ(json["data"]["name"].AsInt(3), 3);
    EXPECT_TRUE(json["list"][1].IsNull());
}

TEST(Json, ChangesInPlace) {
    Json json;
    // Set returns the member it has just set, so the second call works on the 1 and not on the
    // outer object.
    json.Set("a", 1).Set("inner", true);  // a number turns into an object
    json.Set("b", "x");
    // Replacing a value keeps its place, which is why "a" is still written before "b".
    json.Set("a", 2);
    json.Set("list", {}).Add(1);
    EXPECT_EQ(json.ToText(), R"({"a":2,"b":"x","list":[1]})");
    EXPECT_TRUE(json.Remove("b"));
    EXPECT_FALSE(json.Remove("b"));
    EXPECT_EQ(json.Size(), 2u);
}

TEST(Json, NumbersAreShortAndExact) {
    struct Case {
        const char* Read;
        const char* Written;
    };
    // Whole numbers stay exact up to the limit of int64_t. The one with 21 digits lies beyond it
    // and becomes the nearest double, which changes its last digits. A number too small for a
    // double turns into 0.
    for (auto [read, written] : {Case{"9223372036854775807", "9223372036854775807"},
                                 {"0.1", "0.1"},
                                 {"1.50", "1.5"},
                                 {"1e3", "1000"},
                                 {"-0", "-0"},
                                 {"1e-400", "0"},
                                 {"123456789012345678901", "123456789012345683968"},
                                 {"5e-324", "5e-324"}}) {
        EXPECT_EQ(Json::Parse(read).ToText(), written) << read;
    }
    // JSON has no form for these two values.
    EXPECT_EQ(Json(std::nan("")).ToText(), "null");
    EXPECT_EQ(Json(std::numeric_limits<double>::infinity()).ToText(), "null");
    // A number beyond the range stops at the limit instead of overflowing.
    EXPECT_EQ(Json::Parse("1e300").AsInt(), std::numeric_limits<int64_t>::max());
}

TEST(Json, TextsSurviveWhateverTheyHold) {
    std::string text = "\"quoted\" \\ \n\t\x01 Käse 🍳";
    EXPECT_EQ(Json::Parse(Json(text).ToText()).AsText(), text);
    EXPECT_EQ(Json::Parse(R"("\ud83c\udf73\u00e4\/")").AsText(), "🍳ä/");
    // Half of a surrogate pair becomes the replacement character, and reading goes on with the x.
    EXPECT_EQ(Json::Parse(R"("\ud83cx")").AsText(), "\uFFFDx");
    // The literal is split because "\xFFb" would be read as a single, longer hex escape.
    EXPECT_EQ(Json("a\xFF"
                   "b")
                  .ToText(),
              "\"a\uFFFDb\"");
}

TEST(Json, ErrorsNameLineAndColumn) {
    struct Case {
        const char* Text;
        const char* Error;
    };
    // Columns count characters, not bytes: {"ä": has five characters in six bytes, and its end is
    // reported as column 6.
    for (auto [text, error] :
         {Case{"{\"a\":1\n \"b\":2}", "line 2, column 2: a comma or } is missing"},
          {"[1,]", "line 1, column 4: this is no value"},
          {"{a:1}", "line 1, column 2: a name in quotes is missing"},
          {"[1] 2", "line 1, column 5: something follows the end of the value"},
          {"{\"ä\":", "line 1, column 6: the text ends too early"},
          {"", "line 1, column 1: the text ends too early"},
          {"012", "line 1, column 1: a number begins with a needless 0"},
          {"1e999", "line 1, column 1: this number is too large"},
          {"NaN", "line 1, column 1: this is no value"},
          {"\"\\q\"", "line 1, column 3: a \\ stands before a letter that has no meaning there"}}) {
        std::string reason;
        EXPECT_FALSE(Json::TryParse(text, &reason)) << text;
        EXPECT_EQ(reason, error) << text;
    }
    // Such deep nesting must end in an error before it uses up the stack.
    EXPECT_THROW(Json::Parse(std::string(100000, '[')), JsonError);
    EXPECT_THROW(Json::Parse("{"), JsonError);
}

TEST(Json, DamagedTextNeverDoesMoreThanFail) {
    std::string good = R"({"name":"Zoë \u00e4","list":[1,-2.5e3,true,null,{"x":[]}],"text":"\"\\\n"})";
    // The outer object closes with the very last character, so no shorter piece is complete.
    for (size_t length = 0; length < good.size(); ++length) EXPECT_FALSE(Json::TryParse(good.substr(0, length)));
    std::mt19937 random(1);
    for (int round = 0; round < 20000; ++round) {
        std::string damaged = good;
        for (int i = 0; i < 3; ++i) damaged[random() % damaged.size()] = static_cast<char>(random());
        // Some damage leaves valid JSON behind; what was accepted must then be written in a form
        // that can be read again.
        if (auto json = Json::TryParse(damaged)) {
            EXPECT_TRUE(Json::TryParse(json->ToText()));
        }
    }
}

}  // namespace
}  // namespace Engine
