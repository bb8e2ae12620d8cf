#include <GLES3/gl3.h>
#include <gtest/gtest.h>

#include "Engine/Core/Frame.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"

namespace Engine {
namespace {

constexpr int Width = 640, Height = 360;

// Frame after frame of a small scene, painted with and without what the last frame left in the window.
struct Repainting : testing::Test {
    OffscreenDevice Device{Width, Height};
    DrawList Scene, Windows;
    std::shared_ptr<Texture> Ground = Texture::From(Image::Blank(64, 64, Color::Bytes(80, 160, 90)));
    std::shared_ptr<Texture> Sign = Texture::From(Image::Blank(32, 32, Color::Bytes(200, 60, 40)));
    Vec2 Guest{60, 60};
    float Lid = 20;

    void Draw(bool onlyChanges) {
        Renderer::BeginFrame();
        if (onlyChanges) Renderer::PaintOnlyChanges();
        Renderer::Clear(Black);
        Scene.Clear();
        Scene.Quad(Ground.get(), nullptr, {}, {0, 0, Width, Height}, {0, 0, 1, 1}, White);
        Scene.Quad(nullptr, nullptr, {}, {Guest.X, Guest.Y, 40, 60}, {}, {0.9f, 0.7f, 0.2f, 0.6f});
        Renderer::Draw(Scene, {{Width / 2, Height / 2}, {Width, Height}});  // y runs up
        Windows.Clear();
        Windows.Quad(Sign.get(), nullptr, {}, {300, 20, 50, 50}, {0, 0, 1, 1}, White);
        Windows.PushClip({400, 200, 100, 60});
        Windows.Quad(nullptr, nullptr, {}, {380, 180, 60 + Lid, 60}, {}, {0.2f, 0.3f, 0.9f, 1});
        Windows.PopClip();
        Windows.BeginMask();
        Windows.Quad(nullptr, nullptr, {}, {500, 20, 80, 80}, {}, White);
        Windows.UseMask();
        Windows.Quad(nullptr, nullptr, {}, {480 + Lid, 10, 60, 200}, {}, {1, 1, 1, 1});
        Windows.EndMask();
        Renderer::Draw(Windows, {{Width / 2, Height / 2}, {Width, Height}, true});
    }
};

TEST_F(Repainting, PaintsWhatChangedAndNothingElse) {
    struct Change {
        const char* Name;
        std::function<void()> Make;
        float Most;
    };
    const Change changes[] = {
        {"Nothing", [] {}, 0},
        {"AGuestWalks",
         [&] {
             Guest = {110, 75};
         },
         0.2f},
        {"AClippedAndAMaskedThingMove", [&] { Lid = 45; }, 0.4f},
        {"APictureChanges", [&] { Sign->Update(8, 8, Image::Blank(16, 16, White)); }, 0.1f},
        {"APictureIsAnotherOne", [&] { Ground = Texture::From(Image::Blank(64, 64, Color::Bytes(20, 20, 90))); }, 1},
    };
    for (const Change& change : changes) {
        Draw(true);
        Renderer::ReadWindow();  // the frame ends with it
        change.Make();
        Draw(true);
        const Image kept = Renderer::ReadWindow();
        EXPECT_LE(Renderer::ThisFrame().Painted, change.Most) << change.Name;
        if (change.Most > 0) EXPECT_GT(Renderer::ThisFrame().Painted, 0) << change.Name;
        OffscreenDevice::Save(kept, std::string("Repaint_") + change.Name);
        Draw(false);
        const Image whole = Renderer::ReadWindow();
        int different = 0;
        for (size_t i = 0; i < whole.Pixels.size(); ++i) different += std::abs(whole.Pixels[i] - kept.Pixels[i]) > 2;
        EXPECT_EQ(different, 0) << change.Name;
    }
}

// A guest behind a panel, on each of its edges and beside it.
TEST_F(Repainting, WhatIsHiddenIsNotPainted) {
    Image rounded = Image::Blank(96, 96, Color::Bytes(250, 240, 220));
    for (int y = 0; y < 96; ++y)
        for (int x = 0; x < 96; ++x)
            if (x + y < 24 || x + 95 - y < 24) rounded.At(x, y)[3] = 60;
    auto sprite = Sprite::Whole(Texture::From(rounded));
    for (float& edge : sprite->NineSlice) edge = 32;
    const auto draw = [&](bool onlyChanges) {
        Draw(onlyChanges);
        Windows.Clear();
        Windows.Fill(*sprite, nullptr, {}, {130, 20, 460, 320}, White);
        Windows.Quad(nullptr, nullptr, {}, {200, 100, 200, 150}, {}, {0.2f, 0.3f, 0.9f, 1});
        Renderer::Draw(Windows, {{Width / 2, Height / 2}, {Width, Height}, true});
        return Renderer::ReadWindow();
    };
    Guest = {270, 150};
    draw(true);
    draw(true);
    Guest = {300, 160};
    draw(true);
    EXPECT_EQ(Renderer::ThisFrame().Painted, 0);
    for (const Vec2 guest : {Vec2{110, 30}, {560, 280}, {300, 310}, {40, 100}, {180, 60}}) {
        Guest = guest;
        const Image kept = draw(true), whole = draw(false);
        int different = 0;
        for (size_t i = 0; i < whole.Pixels.size(); ++i) different += std::abs(whole.Pixels[i] - kept.Pixels[i]) > 2;
        EXPECT_EQ(different, 0) << guest.X << ", " << guest.Y;
    }
}

// Confetti changes tiles whose areas grow into each other.
TEST_F(Repainting, AShadowIsPaintedOnceWhereAreasMeet) {
    constexpr const char* changed[] = {"##.#####", "###.....", "####...."};
    const auto draw = [&](bool onlyChanges, bool hasConfetti) {
        Draw(onlyChanges);
        Windows.Clear();
        for (int y = 0; hasConfetti && y < 3; ++y)
            for (int x = 0; x < 8; ++x)
                if (changed[y][x] == '#')
                    Windows.Quad(nullptr, nullptr, {}, {x * 64.0f + 20, y * 64.0f + 20, 16, 16}, {}, White);
        Windows.Quad(nullptr, nullptr, {}, {0, 0, Width, Height}, {}, {0.2f, 0, 0.2f, 0.5f});
        Renderer::Draw(Windows, {{Width / 2, Height / 2}, {Width, Height}, true});
        return Renderer::ReadWindow();
    };
    draw(true, false);
    const Image kept = draw(true, true), whole = draw(false, true);
    int different = 0;
    for (size_t i = 0; i < whole.Pixels.size(); ++i) different += std::abs(whole.Pixels[i] - kept.Pixels[i]) > 2;
    EXPECT_EQ(different, 0);
}

TEST_F(Repainting, AWindowThatForgetsItsPictureShowsAllOfIt) {
    const auto forget = [] {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glClearColor(1, 0, 1, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    };
    const auto shown = [] {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        std::vector<uint8_t> pixels(size_t{Width} * Height * 4);
        glReadPixels(0, 0, Width, Height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
        return pixels;
    };
    const auto drawAgain = [&] {
        Renderer::PaintOnlyChanges(false);
        Renderer::Clear(Black);
        Renderer::Draw(Scene, {{Width / 2, Height / 2}, {Width, Height}});
        Renderer::Draw(Windows, {{Width / 2, Height / 2}, {Width, Height}, true});
        Renderer::ReadWindow();
    };
    const auto draw = [&] {
        Draw(false);
        drawAgain();
    };
    draw();
    Guest = {110, 75};
    draw();
    const auto whole = shown();
    for (const Vec2 guest : {Vec2{60, 60}, {110, 75}}) {
        Guest = guest;
        forget();
        draw();
    }
    EXPECT_EQ(shown(), whole);

    // The display still shows what nothing was painted for; a copy of the same would be work, and black in some browsers.
    forget();
    const auto untouched = shown();
    drawAgain();
    EXPECT_EQ(shown(), untouched);
    Renderer::SetWindowSize(Width, Height);  // it was uncovered
    drawAgain();
    EXPECT_EQ(shown(), whole);
}

}  // namespace
}  // namespace Engine
