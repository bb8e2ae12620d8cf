#include "Tests/Engine/Graphics/OffscreenDevice.h"

namespace Engine {
namespace {

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};
constexpr Rect WholeUv{0, 0, 1, 1};

// A window of 64 x 64 pixels whose units are pixels from the top left.
struct Pixels : testing::Test {
    OffscreenDevice Device{64, 64};
    DrawList List;
    Image Shown;

    void Show(bool yDown = true, Texture* target = nullptr) {
        Renderer::Draw(List, {{32, 32}, {64, 64}, yDown}, target);
        Shown = Renderer::ReadWindow();
        const auto* test = testing::UnitTest::GetInstance()->current_test_info();
        OffscreenDevice::Save(Shown, test->name());
    }
    void Box(const Rect& rect, Color color) { List.Quad(nullptr, nullptr, {}, rect, {}, color); }
    static std::string NameAt(const Image& image, int x, int y) {
        const uint8_t* p = image.At(x, y);
        const auto is = [&](int r, int g, int b) {
            return std::abs(p[0] - r) < 4 && std::abs(p[1] - g) < 4 && std::abs(p[2] - b) < 4;
        };
        if (p[3] == 0) return "nothing";
        if (is(255, 0, 0)) return "red";
        if (is(0, 255, 0)) return "green";
        if (is(0, 0, 255)) return "blue";
        if (is(255, 255, 255)) return "white";
        if (is(0, 0, 0)) return "black";
        return std::to_string(p[0]) + " " + std::to_string(p[1]) + " " + std::to_string(p[2]) + " " +
               std::to_string(p[3]);
    }
    std::string At(int x, int y) const { return NameAt(Shown, x, y); }
};

// Red above, blue below.
std::shared_ptr<Texture> TwoRows(int size = 2) {
    Image image = Image::Blank(size, size, Red);
    image.Paste(Image::Blank(size, size, Blue), 0, size / 2);
    return Texture::From(image);
}

TEST_F(Pixels, PicturesStandUprightInWindowsScenesAndTargets) {
    const auto picture = TwoRows();
    List.Quad(picture.get(), nullptr, {}, {0, 0, 20, 20}, WholeUv, White);
    Show();
    EXPECT_EQ(At(10, 2), "red");
    EXPECT_EQ(At(10, 17), "blue");
    EXPECT_EQ(At(30, 2), "white");

    List.Clear();
    List.Draw(*Sprite::Whole(picture, 0.1f), nullptr, Affine::Translation({54, 54}), White);  // 20 units wide
    Show(false);
    EXPECT_EQ(At(54, 2), "red") << "y runs up in scenes";
    EXPECT_EQ(At(54, 17), "blue");

    const auto target = Texture::Target(64, 64);
    List.Clear();
    List.Quad(picture.get(), nullptr, {}, {0, 0, 20, 20}, WholeUv, White);
    Renderer::Draw(List, {{32, 32}, {64, 64}, true}, target.get());
    const Image read = target->Read();
    EXPECT_EQ(NameAt(read, 10, 2), "red");
    EXPECT_EQ(NameAt(read, 10, 17), "blue");
    EXPECT_EQ(NameAt(read, 40, 40), "nothing");

    Renderer::Clear(White);
    List.Clear();
    List.Quad(target.get(), nullptr, {}, {0, 0, 64, 64}, WholeUv, White);
    Show();
    EXPECT_EQ(At(10, 2), "red");
    EXPECT_EQ(At(10, 17), "blue");
    EXPECT_EQ(At(40, 40), "white");
}

TEST_F(Pixels, TransparentColoursMixWithoutDarkEdgesAlsoThroughATarget) {
    const auto target = Texture::Target(8, 8);
    List.Quad(nullptr, nullptr, {}, {0, 0, 64, 64}, {}, Red.WithAlpha(0.5f));
    Renderer::Draw(List, {{32, 32}, {64, 64}, true}, target.get());
    const Image read = target->Read();
    EXPECT_EQ(read.At(4, 4)[0], 255) << "colours read back are straight";
    EXPECT_NEAR(read.At(4, 4)[3], 128, 1);

    Show();
    EXPECT_NEAR(Shown.At(20, 20)[1], 127, 2);
    Renderer::Clear(White);
    List.Clear();
    List.Quad(target.get(), nullptr, {}, {0, 0, 64, 64}, WholeUv, White);
    Show();
    EXPECT_EQ(Shown.At(20, 20)[0], 255);
    EXPECT_NEAR(Shown.At(20, 20)[1], 127, 2);
}

TEST_F(Pixels, ClipsNestAndTurnedOnesCutAlongTheirEdges) {
    List.PushClip({10, 10, 30, 30});
    List.PushClip({20, 0, 40, 64});
    Box({0, 0, 64, 64}, Red);
    List.PopClip();
    List.PopClip();
    List.PushClip({-8, -8, 16, 16}, Affine::From({50, 50}, 45, {1, 1}));
    Box({40, 40, 24, 24}, Blue);
    List.PopClip();
    Box({0, 60, 4, 4}, Green);
    Show();
    EXPECT_EQ(At(15, 15), "white");
    EXPECT_EQ(At(25, 15), "red");
    EXPECT_EQ(At(45, 15), "white");
    EXPECT_EQ(At(50, 50), "blue");
    EXPECT_EQ(At(43, 43), "white") << "a corner outside of the turned square";
    EXPECT_EQ(At(2, 62), "green");
}

TEST_F(Pixels, MasksNestAndReverse) {
    List.BeginMask();
    Box({0, 0, 40, 64}, White);
    Box({20, 0, 20, 64}, White);  // overlapping shapes count once
    List.UseMask();
    Box({0, 0, 64, 20}, Red);
    {
        List.BeginMask(true);
        Box({10, 0, 10, 64}, White);
        List.UseMask();
        Box({0, 20, 64, 20}, Green);
        List.EndMask();
    }
    Box({0, 40, 64, 20}, Blue);
    List.EndMask();
    Box({60, 0, 4, 64}, Black);
    Show();
    EXPECT_EQ(At(30, 10), "red");
    EXPECT_EQ(At(50, 10), "white");
    EXPECT_EQ(At(5, 30), "green");
    EXPECT_EQ(At(15, 30), "white") << "a hole";
    EXPECT_EQ(At(30, 30), "green");
    EXPECT_EQ(At(50, 30), "white");
    EXPECT_EQ(At(15, 50), "blue") << "the inner mask has ended";
    EXPECT_EQ(At(62, 50), "black");
}

TEST_F(Pixels, ThePictureOfAMaskShapeDecidesWhereItWorks) {
    Image half = Image::Blank(2, 2, White);
    half.Paste(Image::Blank(1, 2), 0, 0);
    const auto shape = Texture::From(half);
    List.BeginMask();
    List.Quad(shape.get(), nullptr, {}, {0, 0, 64, 64}, WholeUv, White);
    List.UseMask();
    Box({0, 0, 64, 64}, Red);
    List.EndMask();
    Show();
    EXPECT_EQ(At(10, 30), "white");
    EXPECT_EQ(At(50, 30), "red");
}

TEST_F(Pixels, ADroppedPictureComesBackAndUpdatesReachTheScreen) {
    int loads = 0;
    const auto load = [&] {
        ++loads;
        return Image::Blank(16, 16, Red);
    };
    const auto picture = Texture::From({}, load);
    const auto show = [&] {
        List.Clear();
        List.Quad(picture.get(), nullptr, {}, {0, 0, 64, 64}, WholeUv, White);
        Show();
    };
    show();
    picture->Unload();
    show();
    EXPECT_EQ(At(32, 32), "red");
    EXPECT_EQ(loads, 2);

    picture->Update(12, 12, Image::Blank(8, 8, Blue));  // reaches over the edge
    show();
    EXPECT_EQ(At(8, 8), "red");
    EXPECT_EQ(At(60, 60), "blue");
    picture->Unload();
    show();
    EXPECT_EQ(At(60, 60), "blue") << "what was changed is not loaded over";

    picture->Replace(Image::Blank(4, 4, Green));
    show();
    EXPECT_EQ(At(60, 60), "green");
    EXPECT_EQ(picture->Width(), 4);
}

TEST_F(Pixels, ALowScreenGetsTheMeanOfWhatAHighOneWouldShow) {
    Image stripes = Image::Blank(64, 64, Red);
    for (int x = 0; x < 64; x += 2) stripes.Paste(Image::Blank(1, 64, x < 32 ? Blue : Transparent), x, 0);
    const auto picture = Texture::From(stripes);
    picture->SetPaintedFor(128);
    const auto show = [&](float size) {
        List.Clear();
        List.Quad(picture.get(), nullptr, {}, {0, 0, size, size}, WholeUv, White);
        Show();
    };
    show(32);
    EXPECT_EQ(picture->Width(), 64) << "for everyone else it is as large as before";
    EXPECT_NEAR(Shown.At(8, 8)[0], 128, 1);
    EXPECT_NEAR(Shown.At(8, 8)[2], 128, 1);
    EXPECT_EQ(Shown.At(24, 8)[0], 255) << "what is transparent has no colour";
    EXPECT_NEAR(Shown.At(24, 8)[2], 127, 1);

    picture->SetPaintedFor(64);
    show(64);
    EXPECT_EQ(NameAt(Shown, 8, 8), "blue") << "a screen that is high enough gets all pixels";
    EXPECT_EQ(NameAt(Shown, 9, 8), "red");
    picture->Update(0, 0, Image::Blank(2, 2, Green));
    show(64);
    EXPECT_EQ(NameAt(Shown, 1, 1), "green");
}

TEST_F(Pixels, ABackgroundKeepsItsColoursInHalfTheMemory) {
    const auto background = Texture::From(Image::Blank(1500, 1000, Color::Bytes(201, 98, 47)));
    List.Quad(background.get(), nullptr, {}, {0, 0, 64, 64}, WholeUv, White);
    Show();
    const int expected[] = {201, 98, 47};
    for (int c = 0; c < 3; ++c) {
        int sum = 0;
        for (int i = 0; i < 64 * 64; ++i) sum += Shown.Pixels[static_cast<size_t>(i) * 4 + c];
        EXPECT_NEAR(sum / (64 * 64), expected[c], 2);
    }
}

TEST_F(Pixels, PicturesSurviveALostDevice) {
    const auto picture = TwoRows();
    List.Quad(picture.get(), nullptr, {}, {0, 0, 64, 64}, WholeUv, White);
    Show();
    Renderer::LoseDevice();
    Renderer::Draw(List, {{32, 32}, {64, 64}, true});
    Renderer::SetWindowSize(64, 64);
    Renderer::Clear(White);
    Show();
    EXPECT_EQ(At(32, 5), "red");
}

TEST_F(Pixels, EveryShaderPaints) {
    const auto picture = Texture::From(Image::Blank(16, 16, Color::Bytes(200, 100, 50)));
    struct Case {
        const char* Shader;
        int Pass;
        std::vector<std::string> Keywords;
        int Expected[3];
    };
    const Case cases[] = {
        {"Default", 0, {}, {200, 100, 50}},      {"Default", 0, {"GREY"}, {124, 124, 124}},
        {"Grey", 0, {}, {124, 124, 124}},        {"Additive", 0, {}, {255, 200, 150}},
        {"Multiply", 0, {}, {78, 39, 20}},       {"FlowLight", 0, {"MASKED"}, {200, 100, 50}},
        {"Scroll", 0, {}, {200, 100, 50}},       {"Transition", 0, {}, {200, 100, 50}},
        {"Blur", 0, {}, {200, 100, 50}},         {"Blur", 1, {}, {200, 100, 50}},
        {"Blur", 2, {}, {200, 100, 50}},         {"NoSuchShader", 0, {"bad keyword\n"}, {200, 100, 50}},
    };
    for (const Case& each : cases) {
        Material material(each.Shader);
        material.Pass = each.Pass;
        material.Keywords = each.Keywords;
        material.Values["ShineColor"] = {0, 0, 0, 0};
        Renderer::Clear(Color::Bytes(100, 100, 100));
        List.Clear();
        List.Quad(picture.get(), &material, {}, {0, 0, 64, 64}, WholeUv, White);
        Show();
        for (int i = 0; i < 3; ++i)
            EXPECT_NEAR(Shown.At(32, 32)[i], each.Expected[i], 2) << each.Shader << " pass " << each.Pass;
    }
}

TEST_F(Pixels, CoordinatesOutsideOfAPictureCanBeTransparent) {
    const auto picture = TwoRows(16);
    Material material;
    material.Keywords = {"TRANSPARENT_OUTSIDE"};
    List.Quad(picture.get(), &material, {}, {0, 0, 64, 64}, {-0.5f, 0, 2, 1}, White);
    Show();
    EXPECT_EQ(At(5, 5), "white");
    EXPECT_EQ(At(32, 5), "red");
}

TEST_F(Pixels, NineSliceEdgesKeepTheirSizeAndCutOffEdgesStayFree) {
    Image frame = Image::Blank(12, 12, Red);
    frame.Paste(Image::Blank(4, 4, Blue), 4, 4);
    auto sprite = Sprite::Whole(Texture::From(frame));
    std::fill_n(sprite->NineSlice, 4, 4.0f);
    List.Fill(*sprite, nullptr, {}, {0, 0, 40, 40}, White);
    auto trimmed = Sprite::Whole(Texture::From(Image::Blank(2, 2, Green)));
    trimmed->UntrimmedSize = {4, 4};
    trimmed->TrimOffset = {2, 0};
    List.Fill(*trimmed, nullptr, {}, {44, 44, 20, 20}, White);
    Show();
    EXPECT_EQ(At(2, 20), "red");
    EXPECT_EQ(At(20, 20), "blue");
    EXPECT_EQ(At(20, 2), "red");
    EXPECT_EQ(At(38, 20), "red");
    EXPECT_EQ(At(46, 46), "white");
    EXPECT_EQ(At(60, 46), "green");
    EXPECT_EQ(At(60, 60), "white");

    // The same in a scene, where the sprite's middle is its pivot and y runs up.
    Renderer::Clear(White);
    List.Clear();
    trimmed->PixelsPerUnit = 0.1f;
    List.Draw(*trimmed, nullptr, Affine::Translation({32, 32}), White);
    Show(false);
    EXPECT_EQ(At(42, 22), "green") << "the upper right quarter";
    EXPECT_EQ(At(22, 22), "white");
    EXPECT_EQ(At(42, 42), "white");
}

}  // namespace
}  // namespace Engine
