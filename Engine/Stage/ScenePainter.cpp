/*
 * Draws the active objects from back to front and can tell which of two components lies on top.
 * Collect flattens the tree into a list where a group is directly followed by all that belongs to
 * it. Draw filters and sorts one level of that list and calls itself for each group, so nothing
 * from outside gets between a group's members. The list for the scenes is reused until StageLoop's
 * tree version changes. _object and _sorted serve as stacks which nested calls extend and cut back
 * again, so no reference into them may be held across a renderer's Draw.
 */
#include "Engine/Stage/ScenePainter.h"

#include <array>
#include <bit>

#include "Engine/Core/Guard.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Stage/StageLoop.h"

namespace Engine {
namespace {

// Packs the layer into bits 48 to 55, the order into 32 to 47 and the depth below, so that a
// single comparison of integers ranks them in this sequence. Smaller keys are drawn first.
uint64_t SortKeyOf(SortingLayer layer, int order, float depth) {
    // Farther away, which is a greater z, comes first. Both zeros are the same depth.
    uint32_t bits = std::bit_cast<uint32_t>(depth + 0.0f);
    // Positive floats grow with their bits, so these are inverted; negative ones grow in bits as
    // they get smaller and stay as they are. Depths 2, 1 and -1 give 0x3FFFFFFF, 0x407FFFFF and
    // 0xBF800000, which puts 2 first.
    uint32_t nearer = bits >> 31 ? bits : ~(bits | 0x80000000u);
    // Moves the signed order into 0 to 65535, so that negative orders sort before 0 and nothing
    // spills into the layer's bits.
    auto shifted = static_cast<uint64_t>(std::clamp(order, -32768, 32767) + 32768);
    return static_cast<uint64_t>(layer.Number & 255) << 48 | shifted << 32 | nearer;
}

// Tests the upright box around the placed rectangle, which may be larger than the picture itself
// but never misses a part of it. A 4 by 2 rectangle turned by 90 degrees has half extents 1 and 2.
// Touching edges count as seen.
bool Touches(const Rect& seen, const Affine& place, const Rect& local) {
    Vec2 middle = place * local.Center();
    float halfWidth = (std::abs(place.A * local.Width) + std::abs(place.C * local.Height)) / 2;
    float halfHeight = (std::abs(place.B * local.Width) + std::abs(place.D * local.Height)) / 2;
    return middle.X + halfWidth >= seen.X && middle.X - halfWidth <= seen.Right() && middle.Y + halfHeight >= seen.Y &&
           middle.Y - halfHeight <= seen.Bottom();
}

}  // namespace

uint64_t ScenePainter::KeyOf(const Component& part) {
    const SceneObject& object = *part._object;
    // Called for its effect: it brings _worldDepth up to date, which is read below.
    object.World();
    if (part._part == Component::Part::Group) {
        const auto& group = static_cast<const SortingGroup&>(part);
        return SortKeyOf(group.SortingLayer, group.SortingOrder, object._worldDepth);
    }
    if (part._part == Component::Part::Other) return SortKeyOf({}, 0, object._worldDepth);
    const auto& renderer = static_cast<const StageRenderer&>(part);
    return SortKeyOf(renderer.SortingLayer, renderer.SortingOrder, object._worldDepth);
}

void ScenePainter::Collect(const SceneObject& object, std::vector<Item>& items) {
    // Only the first enabled group of an object counts. It goes in ahead of the object's
    // renderers, wherever it stands among the components, because its range has to enclose them.
    size_t group = SIZE_MAX;
    for (const Component* component : object._components) {
        if (component->_part == Component::Part::Group && component->_enabled && group == SIZE_MAX) {
            group = items.size();
            items.push_back({component, &object, 0});
        }
    }
    for (const Component* component : object._components) {
        // Disabled renderers are listed too, as Draw checks that each time. A renderer's range
        // ends right behind itself.
        if (component->_part == Component::Part::Renderer)
            items.push_back({component, &object, static_cast<uint32_t>(items.size() + 1)});
    }
    for (const SceneObject* child : object._children)
        if (child->_activeInTree && !child->_hosted) Collect(*child, items);
    // The end is known only after the children are in. It is set by index because the list may
    // have been reallocated meanwhile.
    if (group != SIZE_MAX) items[group].End = static_cast<uint32_t>(items.size());
}

void ScenePainter::DrawScenes(DrawList& list, const Look& look) {
    if (uint64_t version = StageLoop::Get().TreeVersion(); version != _treeVersion) {
        _treeVersion = version;
        _scenes.clear();
        Scene::ForEach([&](Scene& scene) {
            for (const SceneObject* root : scene._roots)
                if (root->_activeInTree && !root->_hosted) Collect(*root, _scenes);
            return true;
        });
    }
    Draw(list, look, _scenes, 0, static_cast<uint32_t>(_scenes.size()));
}

void ScenePainter::DrawObject(DrawList& list, const SceneObject& root, const Look& look) {
    // What is drawn here may itself host objects, whose items then stand behind these.
    size_t begin = _object.size();
    // The root itself may be hosted: Collect tests this only for children.
    if (root._activeInTree) Collect(root, _object);
    Draw(list, look, _object, static_cast<uint32_t>(begin), static_cast<uint32_t>(_object.size()));
    _object.resize(begin);
}

// The sorted items of a group stand behind those of the groups around it, so that one list serves all.
void ScenePainter::Draw(DrawList& list, const Look& look, const std::vector<Item>& items, uint32_t from, uint32_t to) {
    size_t begin = _sorted.size();
    // Jumps from unit to unit of this level. With a group at 0 that ends at 4, the next item
    // looked at is 4; items 1 to 3 are left to the nested call.
    for (uint32_t i = from; i < to; i = items[i].End) {
        const Item& item = items[i];
        const Component& part = *item.Part;
        if (!part._enabled) continue;
        if (part._part == Component::Part::Renderer) {
            const auto& renderer = static_cast<const StageRenderer&>(part);
            if (renderer.ForcedOff || !look.Sees.Has(item.Object->_layer)) continue;
            if (look.Seen) {
                Rect local = renderer.LocalBounds();
                // Empty bounds don't rule a renderer out; it is drawn wherever it is.
                if (!local.Empty() && !Touches(*look.Seen, item.Object->World(), local)) continue;
            }
        }
        _sorted.push_back({KeyOf(part), i});
    }
    Sort(begin);
    // The end is fixed beforehand, since nested calls append to _sorted and shrink it back to this
    // size.
    for (size_t i = begin, end = _sorted.size(); i < end; ++i) {
        uint32_t index = _sorted[i].Item;
        // A copy, because drawing may lead to DrawObject, which can reallocate the list that items
        // refers to.
        const Item item = items[index];
        if (item.Part->_part == Component::Part::Group) {
            Draw(list, look, items, index + 1, item.End);
            continue;
        }
        auto& renderer = const_cast<StageRenderer&>(static_cast<const StageRenderer&>(*item.Part));
        const Affine& world = item.Object->World();
        // A renderer that throws is logged and the rest are still drawn.
        try {
            if (look.IsWorld)
                renderer.Draw(list, world, renderer.Tint);
            else
                renderer.Draw(list, look.Place * world, renderer.Tint * look.Tint);
        } catch (...) {
            LogError("drawing a " + renderer.ClassName() + " on " + PathOf(*item.Object), std::current_exception());
        }
    }
    _sorted.resize(begin);
}

// Equal keys keep the tree's order. Digits that all keys share cost no pass, and mostly that is nearly all of them.
void ScenePainter::Sort(size_t from) {
    size_t count = _sorted.size() - from;
    Sorted* items = _sorted.data() + from;
    // A bit differs between all and any exactly when it isn't the same in all keys.
    uint64_t all = ~0ull, any = 0;
    bool isSorted = true;
    for (size_t i = 0; i < count; ++i) {
        all &= items[i].Key;
        any |= items[i].Key;
        isSorted = isSorted && (i == 0 || items[i - 1].Key <= items[i].Key);
    }
    if (isSorted) return;
    if (count < 64) {
        for (size_t i = 1; i < count; ++i) {
            Sorted item = items[i];
            size_t place = i;
            // The strict comparison keeps equal keys in their order.
            for (; place > 0 && item.Key < items[place - 1].Key; --place) items[place] = items[place - 1];
            items[place] = item;
        }
        return;
    }
    if (_spare.size() < count) _spare.resize(count);
    Sorted *source = items, *target = _spare.data();
    // Sorts by one byte at a time, lowest first; each pass keeps the order of the previous one
    // among equal bytes. The top byte of a key is always 0, so seven bytes are enough.
    for (int shift = 0; shift < 56; shift += 8) {
        if (((all ^ any) >> shift & 255) == 0) continue;
        std::array<uint32_t, 256> places{};
        for (size_t i = 0; i < count; ++i) ++places[source[i].Key >> shift & 255];
        uint32_t next = 0;
        // Turns counts into starting positions: 3, 0, 2 become 0, 3, 3.
        for (uint32_t& place : places) next += std::exchange(place, next);
        for (size_t i = 0; i < count; ++i) target[places[source[i].Key >> shift & 255]++] = source[i];
        std::swap(source, target);
    }
    // After an odd number of passes the result lies in _spare and has to be copied back.
    if (source != items) std::copy_n(source, count, items);
}

bool ScenePainter::IsLaterInTree(const SceneObject& a, const SceneObject& b) {
    auto depthOf = [](const SceneObject* object) {
        int depth = 0;
        while ((object = object->_parent)) ++depth;
        return depth;
    };
    const SceneObject *first = &a, *second = &b;
    int difference = depthOf(first) - depthOf(second);
    // Lifts the deeper of the two until both are at the same depth; only one of these loops runs.
    for (int i = difference; i > 0; --i) first = first->_parent;
    for (int i = difference; i < 0; ++i) second = second->_parent;
    if (first == second) return difference > 0;  // one lies below the other
    // Both climb in step until they are siblings. Roots have no parent, so the loop ends there at
    // the latest, even in different scenes.
    while (first->_parent != second->_parent) {
        first = first->_parent;
        second = second->_parent;
    }
    if (first->_parent || first->_scene == second->_scene) return first->SiblingIndex() > second->SiblingIndex();
    bool later = false;
    // Stops at whichever scene comes first; if that is the one of a, then b is the later one.
    Scene::ForEach([&](Scene& scene) {
        later = &scene == first->_scene;
        return !later && &scene != second->_scene;
    });
    return !later;
}

// Goes down from the outermost group to the first pair of units that differs.
bool ScenePainter::IsAbove(const Component& a, const Component& b) {
    auto unitsOf = [](const Component& component) {
        std::vector<const Component*> units{&component};
        for (const SceneObject* object = component._object; object; object = object->_parent) {
            for (const Component* each : object->_components) {
                // Takes the first enabled group of each object, as Collect does, so that the
                // answer agrees with what is drawn.
                if (each->_part != Component::Part::Group || !each->_enabled) continue;
                units.push_back(each);
                break;
            }
        }
        std::ranges::reverse(units);
        return units;
    };
    std::vector<const Component*> first = unitsOf(a), second = unitsOf(b);
    for (size_t i = 0; i < std::min(first.size(), second.size()); ++i) {
        if (first[i] == second[i]) continue;
        uint64_t one = KeyOf(*first[i]), other = KeyOf(*second[i]);
        if (one != other) return one > other;
        // Two components of one object with equal keys end up here as well, and neither counts as
        // above the other.
        return IsLaterInTree(*first[i]->_object, *second[i]->_object);
    }
    return IsLaterInTree(*a._object, *b._object);
}

}  // namespace Engine
