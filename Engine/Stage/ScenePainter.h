// Brings renderers into painter's order and has them draw; for this folder only. It remembers which ones there are
// until the tree changes, and allocates nothing while it stays the same.
#pragma once

#include <optional>
#include <vector>

#include "Engine/Stage/StageRenderer.h"

namespace Engine {

class ScenePainter {
public:
    struct Look {
        Affine Place;         // from the world to the list
        bool IsWorld = true;  // Place changes nothing
        Color Tint = White;
        LayerMask Sees;
        std::optional<Rect> Seen;  // of the world; what lies outside is left out
    };

    // All active objects of the loaded scenes, without hosted ones.
    void DrawScenes(DrawList& list, const Look& look);
    void DrawObject(DrawList& list, const SceneObject& root, const Look& look);

    // Whether the first one is drawn over the second. What is no renderer counts as one with order 0.
    static bool IsAbove(const Component& a, const Component& b);
    static uint64_t KeyOf(const Component& part);
    static bool IsLaterInTree(const SceneObject& a, const SceneObject& b);

private:
    // In tree order. A group is followed by everything that it holds, up to `End`.
    struct Item {
        const Component* Part;
        const SceneObject* Object;
        uint32_t End;
    };
    struct Sorted {
        uint64_t Key;
        uint32_t Item;
    };
    void Collect(const SceneObject& object, std::vector<Item>& items);
    void Draw(DrawList& list, const Look& look, const std::vector<Item>& items, uint32_t from, uint32_t to);
    void Sort(size_t from);

    std::vector<Item> _scenes, _object;
    std::vector<Sorted> _sorted, _spare;
    uint64_t _treeVersion = 0;
};

}  // namespace Engine
