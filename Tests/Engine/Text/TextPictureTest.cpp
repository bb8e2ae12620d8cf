/*
 * Draws laid-out text into an offscreen window of 800 x 300 and judges the pixels that come back.
 * Each test sets Style and Text, draws the layout into List, and then renders and reads the
 * picture, most of them through Show, before it counts colours in Shown. Glyph boxes are relative
 * to the text, so the offset given to Layout.Draw is added again wherever pixels are looked up.
 */
#include "Engine/Core/Frame.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Engine/Text/TextWorld.h"

namespace Engine {
namespace {

struct TextPictures : Texts {
    // Declared before the other members, so it is there before them and goes after them. Its size
    // must match the view used in Show.
    OffscreenDevice Device{800, 300};
    DrawList List;
    Image Shown;

    void Show(const char* name) {
        Renderer::Draw(List, {{400, 150}, {800, 300}, true});
        Shown = Renderer::ReadWindow();
        OffscreenDevice::Save(Shown, name);
    }
    // How many pixels in the rectangle are nearly of this colour.
    int Count(const Rect& part, int r, int g, int b) const {
        int count = 0;
        for (int y = static_cast<int>(part.Y); y < static_cast<int>(part.Bottom()); ++y) {
            for (int x = static_cast<int>(part.X); x < static_cast<int>(part.Right()); ++x) {
                const uint8_t* p = Shown.At(x, y);
                // The differences of the three channels are added up, so {250, 10, 10} counts as
                // red with 5 + 10 + 10 = 25, while {245, 10, 10} reaches 30 and does not.
                count += std::abs(p[0] - r) + std::abs(p[1] - g) + std::abs(p[2] - b) < 30;
            }
        }
        return count;
    }
};

TEST_F(TextPictures, FaceOutlineShadowAndGradient) {
    Style = {.Font = "Round", .Size = 150, .Tint = Color{1, 1, 0, 1}, .BottomTint = Color{1, 0, 0, 1},
             .OutlineWidth = 10, .OutlineTint = Color{0, 0, 1, 1}, .ShadowOffset = {0, 30},
             .ShadowTint = Color{0, 1, 0, 1}};
    Set("I");
    Layout.Draw(List, Affine::Translation({50, 30}), White);
    Show("style");
    const Rect ink = Layout.Glyphs()[0].Box;
    const Rect letter{ink.X + 50, ink.Y + 30, ink.Width, ink.Height};
    // A strip one pixel high that reaches 20 beyond the letter on each side, room enough for the
    // outline of 10.
    const auto row = [&](float y) { return Rect{letter.X - 20, y, letter.Width + 40, 1}; };
    EXPECT_NEAR(Count(row(letter.Center().Y), 0, 0, 255), 20, 3) << "an outline of 10 on both sides";
    // Eight pixels inside the edges, clear of their soft border. Only green tells the yellow top
    // from the red bottom.
    const uint8_t* top = Shown.At(static_cast<int>(letter.Center().X), static_cast<int>(letter.Y) + 8);
    const uint8_t* bottom = Shown.At(static_cast<int>(letter.Center().X), static_cast<int>(letter.Bottom()) - 8);
    EXPECT_GT(top[1], 200);
    EXPECT_LT(bottom[1], 60);
    // At 25 below the letter the outline of 10 has ended, but the shadow, moved down by 30, still
    // reaches.
    EXPECT_GT(Count(row(letter.Bottom() + 25), 0, 255, 0), 15) << "the shadow below";
    EXPECT_EQ(Renderer::ThisFrame().DrawCalls, 1);
}

TEST_F(TextPictures, AnOutlineDoesNotShineThroughAFadingLetter) {
    Style = {.Font = "Round", .Size = 150, .OutlineWidth = 10, .OutlineTint = Black};
    Set("I");
    Renderer::Clear(Color{1, 0, 0, 1});
    Layout.Draw(List, Affine::Translation({50, 30}), White.WithAlpha(0.5f));
    Show("fading");
    const Vec2 middle = Layout.Glyphs()[0].Box.Center() + Vec2{50, 30};
    const uint8_t* face = Shown.At(static_cast<int>(middle.X), static_cast<int>(middle.Y));
    // Half white over red keeps red at 255 and brings green to 128. Had the black outline been
    // blended in beneath the face, red would come out near 191.
    EXPECT_NEAR(face[0], 255, 3);
    EXPECT_NEAR(face[1], 128, 3);
}

TEST_F(TextPictures, LettersOfAllLanguagesAndColourPictures) {
    Style = {.Font = "Round", .Size = 60, .Tint = Black};
    Set("Aä Жя 料理 요리 🍕");
    Layout.Draw(List, Affine::Translation({10, 20}), White);
    Show("languages");
    const auto& glyphs = Layout.Glyphs();
    for (size_t i = 0; i < glyphs.size(); ++i) {
        if (glyphs[i].Letter == ' ') continue;
        const Rect room{glyphs[i].Advance.X + 10, 20, glyphs[i].Advance.Width, glyphs[i].Advance.Height};
        const int black = Count(room, 0, 0, 0);
        // The last glyph is the emoji, which must be neither black like the letters nor an almost
        // empty white box.
        if (i + 1 == glyphs.size()) {
            EXPECT_LT(black, 20);
            EXPECT_LT(Count(room, 255, 255, 255), room.Width * room.Height * 0.8f) << "the pizza is colourful";
        } else {
            EXPECT_GT(black, 100) << "letter " << i;
        }
    }
}

TEST_F(TextPictures, LettersOfAFontThatIsGoneMakeRoom) {
    const std::string alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
    Style = {.Font = "Sans", .Size = 150};
    Set("A");
    Layout.Draw(List, {}, White);
    Style.Font = "Guest";
    // Each round opens the font anew under the same name, so 52 large letters come in for a font
    // that replaces the one before.
    for (int visit = 0; visit < 3; ++visit) {
        Font::Register("Guest", Font::Open("Guest", "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf"));
        Set(alphabet);
        Layout.Draw(List, {}, White);
    }
    Font::Register("Guest", Font::Find("Sans"));
    Style.Font = "Sans";
    // A was drawn before the guests came and Z was not, so one draw call means that old and new
    // letters share a page.
    Set("AZ");
    Frame::Step(0.02);
    List.Clear();
    Layout.Draw(List, Affine::Translation({50, 30}), Black);
    Renderer::Clear(White);
    Show("guest");
    EXPECT_EQ(Renderer::ThisFrame().DrawCalls, 1) << "the letters lie on one page again";
    EXPECT_GT(Count({0, 0, 800, 300}, 0, 0, 0), 1000);
}

TEST_F(TextPictures, SceneTextsStandUpright) {
    Style = {.Font = "Round", .Size = 100, .Tint = Black};
    Set("L");
    // Here Y counts upwards, unlike in Show, so 200 from the bottom of 300 is pixel row 100, where
    // the boxes below begin.
    Layout.Draw(List, Affine::Translation({100, 200}), White, true);
    Renderer::Draw(List, {{400, 150}, {800, 300}});
    Shown = Renderer::ReadWindow();
    OffscreenDevice::Save(Shown, "scene");
    const Rect ink = Layout.Glyphs()[0].Box;
    const Rect upper{100 + ink.X, 100 + ink.Y, ink.Width, ink.Height / 2};
    const Rect lower{upper.X, upper.Bottom(), upper.Width, upper.Height};
    // The foot of the L puts more ink into the lower half; a text on its head would have it above.
    EXPECT_GT(Count(lower, 0, 0, 0), Count(upper, 0, 0, 0) * 3 / 2);
}

}  // namespace
}  // namespace Engine
