/*
 * Checks in which order a DrawList paints its quads and how few draw calls it needs for them.
 * Quads are told apart by their x, which Painted reads back from the finished vertices and
 * indices, so each test compares a list of numbers. Outside a sorted part, quads may change places
 * only where they do not overlap; between BeginSorted and EndSorted the key set last decides, and
 * a nested part or a mask moves as one piece.
 */
#include <random>

#include "Engine/Graphics/DrawList.h"

namespace Engine {
namespace {

constexpr Rect Unit{0, 0, 1, 1};

// Both textures have the same pixels; being two objects is enough to keep them out of one draw
// call.
struct Lists : testing::Test {
    DrawList List;
    std::shared_ptr<Texture> Food = Texture::From(Image::Blank(2, 2, White));
    std::shared_ptr<Texture> Tools = Texture::From(Image::Blank(2, 2, White));

    void Add(const std::shared_ptr<Texture>& texture, float x = 0) {
        List.Quad(texture.get(), nullptr, {}, {x, 0, 1, 1}, Unit, White);
    }
    // The x of each quad in the order in which they are painted.
    std::vector<int> Painted() const {
        std::vector<int> places;
        for (const auto& command : List.Commands()) {
            // Six indices make one quad, and the first one leads to a corner at its left side, so
            // X is the number passed to Add.
            for (uint32_t i = 0; i < command.IndexCount; i += 6)
                places.push_back(static_cast<int>(
                    List.Vertices()[List.Indices()[command.FirstIndex + i]].Position.X));
        }
        return places;
    }
};

TEST_F(Lists, NeighboursWithTheSamePictureAndPlainShapesShareADrawCall) {
    Add(nullptr);
    Add(Food);
    Add(nullptr);
    Add(Food);
    // A quad without a texture fits into the draw call of any neighbour, so it does not split the
    // run.
    EXPECT_EQ(List.Commands().size(), 1u);
    Add(Tools);
    Add(Food);
    // All quads lie on the same spot, so the last Food may not move ahead of Tools: four quads,
    // then one, then one.
    EXPECT_EQ(List.Commands().size(), 3u);

    Renderer::BeginFrame();
    Renderer::Draw(List, {{0, 0}, {1, 1}});
    EXPECT_EQ(Renderer::ThisFrame().DrawCalls, 3);
    // Six quads of two triangles each.
    EXPECT_EQ(Renderer::ThisFrame().Triangles, 12);
}

TEST_F(Lists, WhatDoesNotTouchIsDrawnTogetherAndWhatOverlapsKeepsItsOrder) {
    const auto box = [&](const std::shared_ptr<Texture>& texture, float x, float y) {
        List.Quad(texture.get(), nullptr, {}, {x, y, 10, 10}, Unit, White);
    };
    // Rows are 11 apart and boxes 10 high, and the columns are 10 apart, so nothing overlaps and
    // 200 alternating boxes shrink to one call per texture.
    for (int row = 0; row < 100; ++row) {
        box(Food, 0, static_cast<float>(row) * 11);
        box(Tools, 20, static_cast<float>(row) * 11);
    }
    EXPECT_EQ(List.Commands().size(), 2u);

    std::mt19937 random(9);
    List.Clear();
    const std::shared_ptr<Texture> pictures[] = {Food, Tools, Texture::From(Image::Blank(1, 1)), nullptr};
    for (int i = 0; i < 1000; ++i)
        box(pictures[random() % 4], static_cast<float>(random() % 300), static_cast<float>(random() % 300));
    // Vertices stay in the order of adding, four to a quad, while the indices follow the order of
    // painting. An index divided by 4 therefore tells which quad was added when.
    const auto corner = [&](uint32_t quad) { return List.Vertices()[quad * 4].Position; };
    std::vector<uint32_t> quads;
    for (size_t i = 0; i < List.Indices().size(); i += 6) quads.push_back(List.Indices()[i] / 4);
    ASSERT_EQ(quads.size(), 1000u);
    for (size_t i = 0; i < quads.size(); ++i) {
        for (size_t later = i + 1; later < quads.size(); ++later) {
            const Vec2 apart = corner(quads[i]) - corner(quads[later]);
            // This pair is painted in the opposite order to that of adding, which is allowed only
            // if the boxes are at least 10 apart on one axis.
            if (quads[later] < quads[i]) {
                ASSERT_TRUE(std::abs(apart.X) >= 10 || std::abs(apart.Y) >= 10);
            }
        }
    }
}

TEST_F(Lists, SortedByLayerOrderDepthAndHierarchy) {
    // Layer, order, depth, sequence. Lower values come first, except that greater depth is painted
    // earlier: among the four keys with order 3, depth 2.5 leads and -1 comes last.
    const SortKey keys[] = {{1, -5}, {0, 3, 0, 2}, {0, 3, 0, 1}, {0, 3, 2.5f}, {0, 3, -1}, {-1, 100}, {0, -2}};
    for (int frame = 0; frame < 2; ++frame) {  // the second one starts from the order of the first
        List.Clear();
        // Added before and after the sorted part, 100 and 101 keep their places around it.
        Add(Food, 100);
        List.BeginSorted();
        for (int i = 0; i < 7; ++i) {
            List.SetKey(keys[i]);
            Add(Food, static_cast<float>(i));
            Add(Food, static_cast<float>(i + 10));  // both at one key keep their order
        }
        List.EndSorted();
        Add(Food, 101);
        EXPECT_EQ(Painted(), (std::vector{100, 5, 15, 6, 16, 3, 13, 2, 12, 1, 11, 4, 14, 0, 10, 101}));
        EXPECT_EQ(List.Commands().size(), 1u);
    }
}

TEST_F(Lists, ASortedPartInsideAnotherStaysTogether) {
    List.BeginSorted();
    List.SetKey({0, 5});
    Add(Food, 1);
    List.SetKey({0, 3});
    // The inner part takes the place of the key set just before it, 3. Its own 100 and -100 only
    // order 2 and 3 among themselves and cannot carry them past 4, 5 or 1.
    List.BeginSorted();
    List.SetKey({0, 100});
    Add(Food, 2);
    List.SetKey({0, -100});
    Add(Food, 3);
    List.EndSorted();
    Add(Food, 4);  // the outer key holds again
    List.SetKey({0, 4});
    Add(Food, 5);
    List.EndSorted();
    EXPECT_EQ(Painted(), (std::vector{3, 2, 4, 5, 1}));
}

TEST_F(Lists, AMaskStaysWithWhatItMasksWhenSorted) {
    List.BeginSorted();
    List.SetKey({0, 2});
    List.BeginMask();
    Add(Food, 1);
    List.UseMask();
    // This key would put quad 2 first, but inside a mask it has no effect: the group stays at key
    // 2, behind quad 3 with key 1. Sorted away, quad 2 would lose its mask.
    List.SetKey({0, -9});
    Add(Food, 2);
    List.EndMask();
    List.SetKey({0, 1});
    Add(Food, 3);
    List.EndSorted();
    EXPECT_EQ(Painted(), (std::vector{3, 1, 2}));
}

TEST_F(Lists, RandomScenesComeOutInOrder) {
    std::mt19937 random(7);
    const size_t count = 3000;
    std::vector<SortKey> keys(count);
    // Braces evaluate from left to right, so the fixed seed gives the same keys on each run.
    for (auto& key : keys) key = {static_cast<int>(random() % 3), static_cast<int>(random() % 5),
                                  static_cast<float>(random() % 50), static_cast<uint32_t>(random())};
    for (int frame = 0; frame < 3; ++frame) {
        // A few changes leave the keys nearly in the order of the frame before; the shuffle in the
        // last frame makes that order useless.
        for (int moved = 0; moved < 20; ++moved) keys[random() % count].Depth += 3;
        if (frame == 2) std::shuffle(keys.begin(), keys.end(), random);
        List.Clear();
        List.BeginSorted();
        for (size_t i = 0; i < count; ++i) {
            List.SetKey(keys[i]);
            // x is the index into keys, which is how the check below finds the key of each painted
            // quad.
            Add(i % 2 ? Food : Tools, static_cast<float>(i));
        }
        List.EndSorted();
        const auto painted = Painted();
        ASSERT_EQ(painted.size(), count);
        for (size_t i = 1; i < count; ++i) {
            // Neighbours must follow their keys even where the quads do not overlap and have
            // different textures.
            const SortKey &a = keys[static_cast<size_t>(painted[i - 1])], &b = keys[static_cast<size_t>(painted[i])];
            ASSERT_LE(std::tuple(a.Layer, a.Order, -a.Depth, a.Sequence),
                      std::tuple(b.Layer, b.Order, -b.Depth, b.Sequence));
        }
    }
}

}  // namespace
}  // namespace Engine
