// What a skeleton is made of: bones, slots on them, the pictures in the slots, and animations that move it all. One
// data object serves every character that shows it. People write it as a short text (see SkeletonText.h); the content
// builder turns that into compact bytes, but leaves characters as they are: a text is far smaller, and read as fast.
//
//     auto data = SkeletonData::FromBytes(bytes, address);
//     data->BindPictures([&](const std::string& name) { return atlas.Find(name); });
//
// Lengths are in pixels, y up, turns in degrees against the clock. Scale makes world units of them.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Animation/Keys.h"
#include "Engine/Graphics/DrawList.h"

namespace Engine {

// Something that a slot can show. It holds its picture and material itself, so no release elsewhere can blank it.
// Shared between skins and skeletons: change a copy.
class Attachment {
public:
    enum class Kind : uint8_t {
        Region,  // a picture as it is
        Mesh,    // a picture on points that can be moved, or a drawn shape without any picture
        Marker   // a place or an area that is never drawn
    };
    Kind Type = Kind::Region;
    std::string Name;
    std::string PictureName;  // what BindPictures asks for; empty for drawn shapes
    std::shared_ptr<const Sprite> Picture;
    std::shared_ptr<Material> Surface;  // none: the skeleton's usual one
    Color Tint;

    // Region: where the picture's pivot is on the bone, and a size other than the picture's own.
    Affine Place;
    Vec2 Size;

    // Mesh: points on the bone, with their place in the picture from its top left, 0 to 1.
    std::vector<Vec2> Points;
    std::vector<Vec2> PicturePoints;
    std::vector<uint32_t> PointTints;  // of a drawn shape; else empty
    std::vector<uint16_t> Triangles;
    // A linked mesh: moves as that one does, with a picture of its own.
    std::shared_ptr<const Attachment> MovesLike;

    // The same piece with another picture in it, for dressing a slot. A region takes the new picture's own size; meshes
    // become linked ones. Without a material the old one stays.
    std::shared_ptr<Attachment> OnSprite(std::shared_ptr<const Sprite> sprite,
                                         std::shared_ptr<Material> material = nullptr) const;
    std::shared_ptr<Attachment> Copy() const { return std::make_shared<Attachment>(*this); }

    // Makes the vertices that are drawn; needed after any change above.
    void Prepare();
    const std::vector<Vertex>& Vertices() const { return _vertices; }
    const std::vector<uint16_t>& Indices() const { return _indices; }
    const Rect& Bounds() const { return _bounds; }  // on the bone

private:
    void MakeVertices();
    std::vector<Vertex> _vertices;
    std::vector<uint16_t> _indices;
    Rect _bounds;
};
using AttachmentRef = std::shared_ptr<const Attachment>;

// Which attachment a slot shows under which name. A copy holds the same attachments in a map of its own, so whoever
// dresses the copy leaves the original alone.
class Skin : public Asset {
public:
    struct Key {
        int Slot = 0;
        std::string Name;
    };
    struct Order {
        using is_transparent = void;
        template <class A, class B>
        bool operator()(const A& a, const B& b) const {
            return a.Slot != b.Slot ? a.Slot < b.Slot : a.Name < b.Name;
        }
    };
    using Map = std::map<Key, AttachmentRef, Order>;

    explicit Skin(std::string name = {}) : _name(std::move(name)) {}
    const std::string& Name() const { return _name; }
    std::shared_ptr<Skin> Clone(std::string name) const;
    void Add(const Skin& other);  // replaces what both have
    AttachmentRef Get(int slot, std::string_view name) const;
    void Set(int slot, const std::string& name, AttachmentRef attachment);
    void Remove(int slot, std::string_view name);
    void Clear();
    const Map& All() const { return _attachments; }
    uint32_t Changes() const { return _changes; }  // grows with every change

private:
    std::string _name;
    Map _attachments;
    uint32_t _changes = 0;
};

struct BonePose {
    Vec2 Position;
    float Turn = 0;
    Vec2 Scale{1, 1};
    Vec2 Shear;
    Affine Local() const;
};

// Values over time for one bone or slot. Bone values add to the setup pose, scales multiply it; tints replace.
struct BoneTrack : KeyTrack {
    enum class Kind : uint8_t { Turn, Move, Scale, Shear, Tint, Deform };
    Kind Type = Kind::Turn;
    uint16_t Target = 0;     // bone, or slot for tints and deforms
    std::string Attachment;  // whose points a deform moves
};
struct AttachmentTrack {
    uint16_t Slot = 0;
    std::vector<float> Times;
    std::vector<std::string> Names;  // an empty one hides the slot
};
struct OrderKey {
    float Time = 0;
    std::vector<uint16_t> Slots;  // all of them, the last one on top
};
struct SkeletonEvent {
    std::string Name;
    int Int = 0;
    float Float = 0;
    std::string Text;
};
struct SkeletonAnimation {
    std::string Name;
    float Seconds = 0;
    std::vector<BoneTrack> Tracks;
    std::vector<AttachmentTrack> Attachments;
    std::vector<OrderKey> Orders;
    std::vector<std::pair<float, SkeletonEvent>> Events;  // by time
};

class SkeletonData : public Asset {
public:
    struct Bone {
        std::string Name;
        int Parent = -1;  // always an earlier one
        BonePose Setup;
    };
    struct Slot {
        std::string Name;
        int Bone = 0;
        Color Tint;
        std::string Attachment;  // shown in the setup pose; empty: nothing
        bool Glows = false;      // adds light instead of covering
    };

    float Scale = 0.01f;
    std::shared_ptr<Material> Surface = Material::Default();  // of all attachments that have none of their own
    std::vector<Bone> Bones;                                  // the first one is the root
    std::vector<Slot> Slots;                                  // the last one is drawn on top
    std::vector<std::shared_ptr<Attachment>> Attachments;     // all that the skins refer to
    std::vector<std::shared_ptr<Skin>> Skins;                 // the first one, "default", fills what others leave out
    std::vector<SkeletonAnimation> Animations;
    std::string Text;  // if it came as one, for whoever wants the same person with other looks

    // Fails with a sentence that names the file when the bytes are damaged.
    static std::shared_ptr<SkeletonData> FromBytes(std::string_view bytes, const std::string& name);
    std::string ToBytes() const;

    // Pictures come in a second step, so that whoever loads them may wait in between. A missing one draws nothing.
    std::vector<std::string> PictureNames() const;
    void BindPictures(const std::function<std::shared_ptr<Sprite>(const std::string& name)>& find);

    const SkeletonAnimation* FindAnimation(std::string_view name) const;
    std::vector<std::string> AnimationNames() const;  // in authored order
    float Length(std::string_view animation) const;   // seconds; 0 when there is none
    std::shared_ptr<Skin> FindSkin(std::string_view name) const;
    int FindBone(std::string_view name) const;  // -1: none
    int FindSlot(std::string_view name) const;

    // Fails when something refers to what isn't there. Readers call it at their end; playing relies on it.
    void Check(const std::string& name) const;
};

}  // namespace Engine
