/*
 * Checks reading, blending and unpacking of pictures on tiny textures whose pixels can be listed
 * by hand. Textures here count rows from the bottom, while the image that Read returns counts from
 * the top, and several expectations rest on that difference.
 */
#include "Game/Common/Utilities/TextureUtils.h"

#include <gtest/gtest.h>

namespace Game {
namespace {

constexpr Color Red{1, 0, 0, 1}, Blue{0, 0, 1, 1}, Green{0, 1, 0, 1};

TEST(TextureUtilsTest, RowsCountFromTheBottom) {
    auto texture = TextureUtils::CreateTexture(2, 2, {Red, Red, Blue, Blue});
    EXPECT_EQ(texture->Read().At(0, 0)[2], 255) << "the second row lies on top";
    EXPECT_EQ(TextureUtils::GetPixels(*texture, {0, 0, 2, 1}, Green), (std::vector{Red, Red}));
    EXPECT_EQ(TextureUtils::GetPixels(*texture, {0.5f, 1, 2, 1}, Green), (std::vector{Green, Blue}));
}

TEST(TextureUtilsTest, WhatLiesOutsideHasTheOtherColour) {
    auto texture = TextureUtils::CreateTexture(4, 4, std::vector<Color>(16, Red));
    std::vector<Color> pixels = TextureUtils::GetPixels(*texture, {2, 2, 4, 4}, Green);
    ASSERT_EQ(pixels.size(), 16u);
    // The region runs from 2 to 6 both ways and the texture ends at 4, so 2 x 2 pixels overlap and
    // 16 - 4 take the fallback colour.
    EXPECT_EQ(std::ranges::count(pixels, Red), 4);
    EXPECT_EQ(std::ranges::count(pixels, Green), 12);
}

TEST(TextureUtilsTest, ACoverLetsTheBackgroundShineThrough) {
    EXPECT_EQ(TextureUtils::ColorBlend(White, Black.WithAlpha(0.25f)), (Color{0.75f, 0.75f, 0.75f, 1}));
}

TEST(TextureUtilsTest, APackedPictureGetsItsEdgesBack) {
    Sprite packed;
    packed.Picture = TextureUtils::CreateTexture(4, 2, {Red, Red, Blue, Green, Red, Red, Blue, Green});
    packed.Region = {2, 0, 2, 2};
    packed.UntrimmedSize = {4, 3};
    // The offset counts from the top left: the 2 x 2 part fills columns 1 and 2 of the upper two
    // rows, and the bottom row of the three stays transparent.
    packed.TrimOffset = {1, 0};
    auto sprite = SpriteUtils::NTextureToSprite(std::make_shared<Sprite>(packed));
    EXPECT_EQ(sprite->FullSize(), (Vec2{4, 3}));
    EXPECT_EQ(sprite->PixelsPerUnit, 1);
    EXPECT_EQ(TextureUtils::GetPixels(*sprite->Picture, {0, 2, 4, 1}, White),
              (std::vector{Transparent, Blue, Green, Transparent}));
    EXPECT_EQ(TextureUtils::GetPixels(*sprite->Picture, {0, 0, 1, 1}, White), std::vector{Transparent});
    EXPECT_EQ(SpriteUtils::GetSpriteByUIURL("ui://Nowhere/Nothing"), nullptr);
}

}  // namespace
}  // namespace Game
