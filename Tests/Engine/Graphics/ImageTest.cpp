/*
 * Checks that pictures survive encoding and decoding, that damaged files do no harm, and that the
 * atlas packer places pictures without changing them. Noise supplies repeatable pictures for both
 * halves. For the packer the order is fixed: Add all pictures, call Pack, then read Places, which
 * has one entry per added picture in the same order, and through it the Pages.
 */
#include <random>

#include "Engine/Graphics/AtlasPacker.h"

namespace Engine {
namespace {

// The same size and seed give the same pixels again, which the test for equal pictures relies on.
// Alpha is random too, so some pixels may be fully transparent.
Image Noise(int width, int height, unsigned seed) {
    std::mt19937 random(seed);
    Image image = Image::Blank(width, height);
    for (auto& byte : image.Pixels) byte = static_cast<uint8_t>(random());
    return image;
}

TEST(Images, ComeBackFromPngAsTheyWereAndFromOthersNearly) {
    const Image image = Noise(13, 7, 1);
    const Image png = Image::Decode(image.EncodePng());
    EXPECT_EQ(png.Width, 13);
    EXPECT_EQ(png.Height, 7);
    EXPECT_EQ(png.Pixels, image.Pixels);

    Image pan = Image::Blank(64, 48, Color::Bytes(90, 160, 150));  // with an outline, which fades out to the right
    for (int y = 10; y < 40; ++y)
        for (int x = 20; x < 64; ++x) {
            // Alpha falls from 215 at x = 20 to 129 at x = 63.
            const uint8_t pixel[] = {60, 30, 20, static_cast<uint8_t>(255 - x * 2)};
            std::copy_n(pixel, 4, pan.At(x, y));
        }
    const Image webp = Image::Decode(pan.EncodeWebP());
    ASSERT_EQ(webp.Pixels.size(), pan.Pixels.size());
    int difference = 0;
    for (size_t i = 0; i < pan.Pixels.size(); ++i) {
        difference += std::abs(webp.Pixels[i] - pan.Pixels[i]);
        // Each fourth byte is alpha, which has to come back exactly although the colours may
        // differ.
        if (i % 4 == 3) ASSERT_EQ(webp.Pixels[i], pan.Pixels[i]) << "edges stay as they are";
    }
    // Alpha adds nothing to the sum, so it is spread over three colours per pixel: 9216 values,
    // 23040 at most.
    EXPECT_LT(difference, 64 * 48 * 3 * 2.5) << "2.5 of 255 on average";

    const Image jpeg = Image::Decode(Image::Blank(16, 16, Color::Bytes(200, 100, 50)).EncodeJpeg());
    ASSERT_FALSE(jpeg.IsEmpty());
    // JPEG loses some accuracy and has no alpha, so the colour gets a margin and alpha is filled
    // with 255.
    EXPECT_NEAR(jpeg.At(8, 8)[0], 200, 4);
    EXPECT_EQ(jpeg.At(8, 8)[3], 255);
}

TEST(Images, DamagedFilesGiveNothingOrAPictureOfSaneSize) {
    const Image image = Noise(40, 30, 2);
    std::mt19937 random(3);
    for (const std::string& whole : {image.EncodePng(), image.EncodeJpeg(), image.EncodeWebP()}) {
        // Steps grow with the length, from 1 at the start to 11 at 500 bytes, so the headers are
        // tried closely without taking long over the rest.
        for (size_t length = 0; length < whole.size(); length += 1 + length / 50)
            EXPECT_TRUE(Image::Decode(whole.substr(0, length)).IsEmpty()) << length << " bytes of " << whole.size();
        for (int round = 0; round < 1500; ++round) {
            std::string damaged = whole;
            // Overwrites one to eight bytes; odd rounds aim at the first 80, where the headers
            // are, and even rounds anywhere.
            for (int i = 0; i < 1 + round % 8; ++i)
                damaged[random() % (round % 2 ? 80 : damaged.size())] = static_cast<char>(random());
            const Image decoded = Image::Decode(damaged);
            // Damage may still leave a readable picture, but its size has to match its pixels, as
            // At and the packer count on that. An empty one passes with 0.
            EXPECT_EQ(decoded.Pixels.size(), static_cast<size_t>(decoded.Width) * decoded.Height * 4);
        }
    }
    EXPECT_TRUE(Image::Decode("GIF89a and so on").IsEmpty());
    // Encoding takes this width, but decoding refuses it.
    EXPECT_TRUE(Image::Decode(Image::Blank(8193, 1).EncodePng()).IsEmpty());
    EXPECT_EQ(Texture::From(Image::Decode("no picture")), nullptr);
}

TEST(Atlas, PicturesLieApartAndKeepTheirPixels) {
    std::mt19937 random(4);
    AtlasPacker packer({.PageSize = 256});
    std::vector<Image> images;
    for (unsigned i = 0; i < 120; ++i) {
        images.push_back(Noise(static_cast<int>(5 + random() % 60), static_cast<int>(5 + random() % 60), i));
        // Makes each alpha at least 1. Otherwise a fully transparent edge could be trimmed, and
        // the sizes below would no longer match.
        for (size_t a = 3; a < images.back().Pixels.size(); a += 4) images.back().Pixels[a] |= 1;
        packer.Add(images.back());
    }
    images.push_back(Noise(300, 10, 5));  // larger than a page
    packer.Add(images.back());
    packer.Pack();

    EXPECT_LE(packer.Pages().size(), 5u);
    for (size_t i = 0; i < images.size(); ++i) {
        const auto& place = packer.Places()[i];
        const Image& page = packer.Pages()[static_cast<size_t>(place.Page)];
        ASSERT_EQ(place.Region.Width, images[i].Width);
        ASSERT_EQ(place.Region.Height, images[i].Height);
        const int left = static_cast<int>(place.Region.X), top = static_cast<int>(place.Region.Y);
        // Compared row by row, because a row of the page is wider than one of the picture.
        for (int y = 0; y < images[i].Height; ++y)
            ASSERT_EQ(std::memcmp(page.At(left, top + y), images[i].At(0, y), images[i].Width * 4u), 0) << i;
        // Edge pixels are repeated at least two pixels outwards, so smooth sampling at the rim
        // does not pick up a neighbour.
        ASSERT_EQ(std::memcmp(page.At(left - 2, top), images[i].At(0, 0), 4), 0) << "the edge goes on around it";
    }
}

TEST(Atlas, TransparentEdgesAreCutOff) {
    Image image = Image::Blank(20, 20);
    image.Paste(Image::Blank(4, 6, White), 3, 5);
    AtlasPacker packer;
    packer.Add(image);
    // Wholly transparent, so nothing remains after trimming, yet it still has a place that knows
    // its full size.
    packer.Add(Image::Blank(9, 9));
    packer.Pack();
    EXPECT_EQ(packer.Places()[0].Region.Size(), (Vec2{4, 6}));
    EXPECT_EQ(packer.Places()[0].TrimOffset, (Vec2{3, 5}));
    EXPECT_EQ(packer.Places()[0].UntrimmedSize, (Vec2{20, 20}));
    EXPECT_EQ(packer.Places()[1].UntrimmedSize, (Vec2{9, 9}));
}

TEST(Atlas, APageHoldsWhatBelongsTogether) {
    // The limit is an area, 2500 pixels, which the 50 by 50 picture just reaches.
    AtlasPacker packer({.PageSize = 64, .AloneFrom = 50 * 50});
    // With a border of 2 on each side a picture takes 32 by 32, so two fit along each side of 64.
    for (unsigned i = 0; i < 8; ++i) packer.Add(Noise(28, 28, i));  // four of them fill a page
    packer.Add(Noise(50, 50, 100));
    Image shifted = Image::Blank(40, 40);
    // Seed 5 repeats the sixth picture; trimmed, the two are equal.
    shifted.Paste(Noise(28, 28, 5), 7, 9);
    packer.Add(shifted);
    packer.Pack();
    const auto& places = packer.Places();
    EXPECT_EQ(packer.Pages().size(), 3u);
    for (size_t i = 0; i < 8; ++i) EXPECT_EQ(places[i].Page == places[0].Page, i < 4) << i;
    // Its page is cut to the picture and its borders, 50 + 2 + 2, instead of the full 64.
    EXPECT_EQ(packer.Pages()[static_cast<size_t>(places[8].Page)].Width, 54) << "a large one is alone";
    EXPECT_EQ(places[9].Page, places[5].Page) << "equal ones share their place";
    EXPECT_EQ(places[9].Region, places[5].Region);
    // The pixels are shared, but each picture keeps its own offset.
    EXPECT_EQ(places[9].TrimOffset, (Vec2{7, 9}));
}

}  // namespace
}  // namespace Engine
