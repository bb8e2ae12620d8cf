/*
 * Turns attachments into vertices ready to draw, keeps the skins' maps, and finds the parts of a
 * skeleton by name. BindPictures gives each attachment its sprite and calls Prepare, which
 * rebuilds vertices, indices and bounds; OnSprite does the same on a copy. Skins count their
 * changes, so whoever remembers the number can tell that one was altered.
 */
#include "Engine/Animation/SkeletonData.h"

namespace Engine {
namespace {

// Where a point of the untrimmed picture, from its top left, lies in the texture.
Vec2 InTexture(const Sprite& sprite, Vec2 point) {
    Vec2 size = sprite.FullSize();
    Rect uv = sprite.Uv();
    // From a share of the full picture to pixels inside the trimmed region. With a width of 100,
    // 10 trimmed at the left and a region of 80, a point at 0.5 lies at 40, half way across the
    // region. The lower limit of 1 below avoids dividing by zero.
    Vec2 inRegion = point * size - sprite.TrimOffset;
    return {uv.X + uv.Width * inRegion.X / std::max(sprite.Region.Width, 1.0f),
            uv.Y + uv.Height * inRegion.Y / std::max(sprite.Region.Height, 1.0f)};
}

}  // namespace

std::shared_ptr<Attachment> Attachment::OnSprite(std::shared_ptr<const Sprite> sprite,
                                                 std::shared_ptr<Material> material) const {
    auto copy = Copy();
    copy->Picture = std::move(sprite);
    copy->PictureName = copy->Picture ? copy->Picture->Address : "";
    if (material) copy->Surface = std::move(material);
    // No size means no stretching in MakeVertices, so the new picture shows at its own size.
    if (Type == Kind::Region) copy->Size = {};
    // The source is a copy, so it doesn't matter how long this piece lives. A mesh that is linked
    // already keeps its source: MakeVertices follows one link only, never a chain.
    if (Type == Kind::Mesh && !MovesLike) copy->MovesLike = std::make_shared<Attachment>(*this);
    copy->Prepare();
    return copy;
}

void Attachment::Prepare() {
    MakeVertices();
    _bounds = {};
    if (_vertices.empty()) return;
    // Starts from a real vertex, not from zero, or the box would always reach to the bone's
    // origin.
    Vec2 low = _vertices[0].Position, high = low;
    for (const Vertex& vertex : _vertices) {
        low = {std::min(low.X, vertex.Position.X), std::min(low.Y, vertex.Position.Y)};
        high = {std::max(high.X, vertex.Position.X), std::max(high.Y, vertex.Position.Y)};
    }
    _bounds = {low.X, low.Y, high.X - low.X, high.Y - low.Y};
}

void Attachment::MakeVertices() {
    _vertices.clear();
    _indices.clear();
    // A picture that is named but not there yet draws nothing. A mesh without a name goes on, as a
    // drawn shape.
    if (Type == Kind::Marker || (!Picture && !PictureName.empty())) return;
    uint32_t tint = Tint.Packed();
    if (Type == Kind::Region) {
        if (!Picture) return;
        Vec2 whole = Picture->FullSize();
        Vec2 stretch = Size.X > 0 && whole.X > 0 && whole.Y > 0 ? Vec2{Size.X / whole.X, Size.Y / whole.Y} : Vec2{1, 1};
        // Edges relative to the pivot, y up, while the trim is measured down from the top. A
        // picture 100 high with 10 trimmed at the top, a region of 80 and a pivot of 0.5 gives top
        // = 100 - 10 - 50 = 40 and bottom = -40.
        float left = Picture->TrimOffset.X - Picture->Pivot.X * whole.X;
        float top = whole.Y - Picture->TrimOffset.Y - Picture->Pivot.Y * whole.Y;
        float right = left + Picture->Region.Width, bottom = top - Picture->Region.Height;
        Rect uv = Picture->Uv();
        _vertices = {{Place * (Vec2{left, top} * stretch), {uv.X, uv.Y}, tint},
                     {Place * (Vec2{right, top} * stretch), {uv.Right(), uv.Y}, tint},
                     {Place * (Vec2{right, bottom} * stretch), {uv.Right(), uv.Bottom()}, tint},
                     {Place * (Vec2{left, bottom} * stretch), {uv.X, uv.Bottom()}, tint}};
        _indices = {0, 1, 2, 0, 2, 3};
        return;
    }
    // A linked mesh borrows points, triangles and point tints from its source; its own places in
    // the picture win if it has some.
    const Attachment& shape = MovesLike ? *MovesLike : *this;
    const std::vector<Vec2>& inPicture = PicturePoints.empty() ? shape.PicturePoints : PicturePoints;
    _indices = shape.Triangles;
    _vertices.resize(shape.Points.size());
    for (size_t i = 0; i < _vertices.size(); ++i) {
        _vertices[i].Position = shape.Points[i];
        if (Picture && i < inPicture.size()) _vertices[i].Uv = InTexture(*Picture, inPicture[i]);
        _vertices[i].Tint = tint;
        if (i < shape.PointTints.size()) {
            uint32_t own = shape.PointTints[i], mixed = 0;
            for (int shift = 0; shift < 32; shift += 8)
                mixed |= ((own >> shift & 255) * (tint >> shift & 255) + 127) / 255 << shift;
            _vertices[i].Tint = mixed;
        }
    }
}

std::shared_ptr<Skin> Skin::Clone(std::string name) const {
    // The count of changes is copied too, so it tells something only about one and the same skin,
    // not about a skin and its clone.
    auto clone = std::make_shared<Skin>(*this);
    clone->_name = std::move(name);
    return clone;
}

void Skin::Add(const Skin& other) {
    for (const auto& [key, attachment] : other._attachments) _attachments.insert_or_assign(key, attachment);
    ++_changes;
}

AttachmentRef Skin::Get(int slot, std::string_view name) const {
    // Has the same member names as Key, which is all that Order asks for, so looking up makes no
    // string.
    struct {
        int Slot;
        std::string_view Name;
    } key{slot, name};
    auto found = _attachments.find(key);
    return found == _attachments.end() ? nullptr : found->second;
}

void Skin::Set(int slot, const std::string& name, AttachmentRef attachment) {
    _attachments.insert_or_assign(Key{slot, name}, std::move(attachment));
    ++_changes;
}

void Skin::Remove(int slot, std::string_view name) {
    _attachments.erase(Key{slot, std::string(name)});
    ++_changes;
}

void Skin::Clear() {
    _attachments.clear();
    ++_changes;
}

Affine BonePose::Local() const {
    if (Shear == Vec2{}) return Affine::From(Position, Turn, Scale);
    // Shear turns each axis by itself: with Turn 0 and a Shear.Y of 10 the y axis points to 100
    // degrees while x stays at 0.
    float x = Radians(Turn + Shear.X), y = Radians(Turn + 90 + Shear.Y);
    return {std::cos(x) * Scale.X,
            std::sin(x) * Scale.X,
            std::cos(y) * Scale.Y,
            std::sin(y) * Scale.Y,
            Position.X,
            Position.Y};
}

std::vector<std::string> SkeletonData::PictureNames() const {
    std::vector<std::string> names;
    for (const auto& attachment : Attachments) {
        const std::string& name = attachment->PictureName;
        if (!name.empty() && !std::ranges::count(names, name)) names.push_back(name);
    }
    return names;
}

// Asks once for each attachment, not once for each picture, so find should be cheap. When it
// returns null, Prepare clears what was drawn before.
void SkeletonData::BindPictures(const std::function<std::shared_ptr<Sprite>(const std::string& name)>& find) {
    for (const auto& attachment : Attachments) {
        if (attachment->PictureName.empty()) continue;
        attachment->Picture = find(attachment->PictureName);
        attachment->Prepare();
    }
}

// The first of equal names wins. The pointer leads into Animations and holds only until that list
// changes.
const SkeletonAnimation* SkeletonData::FindAnimation(std::string_view name) const {
    for (const SkeletonAnimation& animation : Animations)
        if (animation.Name == name) return &animation;
    return nullptr;
}

std::vector<std::string> SkeletonData::AnimationNames() const {
    std::vector<std::string> names;
    for (const SkeletonAnimation& animation : Animations) names.push_back(animation.Name);
    return names;
}

float SkeletonData::Length(std::string_view name) const {
    const SkeletonAnimation* animation = FindAnimation(name);
    return animation ? animation->Seconds : 0;
}

std::shared_ptr<Skin> SkeletonData::FindSkin(std::string_view name) const {
    for (const auto& skin : Skins)
        if (skin->Name() == name) return skin;
    return nullptr;
}

int SkeletonData::FindBone(std::string_view name) const {
    for (size_t i = 0; i < Bones.size(); ++i)
        if (Bones[i].Name == name) return static_cast<int>(i);
    return -1;
}

int SkeletonData::FindSlot(std::string_view name) const {
    for (size_t i = 0; i < Slots.size(); ++i)
        if (Slots[i].Name == name) return static_cast<int>(i);
    return -1;
}

}  // namespace Engine
