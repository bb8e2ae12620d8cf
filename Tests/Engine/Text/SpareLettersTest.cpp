/*
 * Checks the order in which fonts are asked for a letter: the font itself, then the font of the
 * reader's language, then the general fallbacks. The language font comes from a callback that runs
 * only when a letter first needs it.
 */
#include <gtest/gtest.h>

#include "Engine/Text/FontFace.h"
#include "Engine/Text/SpareLetters.h"

namespace Engine {
namespace {

TEST(SpareLetters, TheReadersOwnShapesComeBeforeAllFallbacks) {
    const std::string collection = "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc";
    Font::ForgetAll();
    Font::Register("Round", Font::Open("Round", "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf"));
    Font::AddFallback(Font::Open("Tokyo", collection, 0));
    int loaded = 0;
    SpareLetters::SetOfLanguage([&] {
        ++loaded;
        return Font::Open("Beijing", collection, 2);
    });
    auto fontOf = [](char32_t letter) {
        return FindLetter(Font::Find("Round")->Data.get(), letter, false).Face->Owner->Address;
    };
    EXPECT_EQ(fontOf(U'é'), "Round");
    EXPECT_EQ(loaded, 0) << "who doesn't need them doesn't wait for them";
    EXPECT_EQ(fontOf(U'今'), "Beijing");
    EXPECT_EQ(fontOf(U'天'), "Beijing");
    EXPECT_EQ(loaded, 1);
    // The same letter is asked for again, so an answer found earlier must not outlive the language
    // font.
    SpareLetters::SetOfLanguage(nullptr);
    EXPECT_EQ(fontOf(U'今'), "Tokyo");
    Font::ForgetAll();
}

}  // namespace
}  // namespace Engine
