// How a skeleton is stored: written by the builder, read and checked by the game.
#include <stdexcept>

#include "Engine/Animation/SkeletonText.h"
#include "Engine/Data/Digest.h"

namespace Engine {
namespace {

// ToBytes puts this in front of the packed bytes, unpacked itself, so the Reader can refuse a
// foreign file before it inflates anything. The text form begins with a lower-case "skeleton" and
// can't be mistaken for it.
constexpr std::string_view Mark = "SKEL\x02";

[[noreturn]] void Fail(const std::string& name, const std::string& sentence) {
    throw std::runtime_error("The skeleton " + name + " " + sentence);
}

class Writer {
public:
    // Seven bits to a byte, the lowest first; the top bit says that more follow. 300 becomes 172
    // (44 with the top bit set) and then 2. Values below 128 take one byte.
    void Number(size_t value) {
        while (value >= 128) {
            Bytes.push_back(static_cast<char>((value & 127) | 128));
            value >>= 7;
        }
        Bytes.push_back(static_cast<char>(value));
    }
    // Moves the sign to the lowest bit, so that small negative numbers stay short too: 0, -1, 1,
    // -2 become 0, 1, 2, 3. Written plainly, -1 would fill all 64 bits.
    void Signed(int64_t value) { Number(static_cast<size_t>(value << 1 ^ value >> 63)); }
    template <class T>
    void Plain(const T& value) {
        // Copies the value as it lies in memory, so the order of the members of T is part of the
        // format. Whoever reorders them changes what the Reader gets.
        Bytes.append(reinterpret_cast<const char*>(&value), sizeof(T));
    }
    void Text(std::string_view text) {
        Number(text.size());
        Bytes += text;
    }
    template <class T>
    void List(const std::vector<T>& list) {
        Number(list.size());
        for (const T& each : list) Plain(each);
    }
    std::string Bytes;
};

// Every read is checked against what is left, so damaged bytes can neither crash nor ask for endless memory.
class Reader {
public:
    // The name is kept as a reference and must outlive the Reader. _left is a view into _whole, so
    // it is set only once _whole has its final content.
    Reader(std::string_view bytes, const std::string& name) : _name(name) {
        if (!bytes.starts_with(Mark)) Fail(name, "does not begin as a skeleton; build the content again");
        std::optional<std::string> whole = Inflate(bytes.substr(Mark.size()));
        if (!whole) Damaged();
        _whole = std::move(*whole);
        _left = _whole;
    }
    size_t Number() {
        size_t value = 0;
        // Nine bytes at most, 63 bits together; if the ninth still announces another, the bytes
        // are damaged. 172 and 2 give 44 + (2 << 7) = 300.
        for (int shift = 0; shift < 63; shift += 7) {
            auto byte = static_cast<unsigned char>(Take(1)[0]);
            value |= static_cast<size_t>(byte & 127) << shift;
            if (byte < 128) return value;
        }
        Damaged();
    }
    int64_t Signed() {
        size_t value = Number();
        // Undoes Writer::Signed: for 5 the upper bits give 2 and the lowest bit gives a mask of
        // ones, and 2 ^ -1 is -3.
        return static_cast<int64_t>(value >> 1) ^ -static_cast<int64_t>(value & 1);
    }
    // Indices are stored one higher, so that 0 can stand for -1, "none". The cap comes before the
    // cast, so a huge number stays a large positive index, which Check then refuses, and can't
    // wrap into a small or negative one.
    int Index() { return static_cast<int>(std::min<size_t>(Number(), INT32_MAX)) - 1; }
    // Tests a count before anyone allocates for it: every element needs at least smallestElement
    // bytes, so with 40 bytes left there can't be more than 10 floats. Dividing what is left,
    // rather than multiplying the count, can't overflow.
    size_t Count(size_t smallestElement = 1) {
        size_t count = Number();
        if (count > _left.size() / smallestElement) Damaged();
        return count;
    }
    template <class T>
    T Plain() {
        T value;
        // Copied, not cast, since a value can start at any address in the packed bytes. A float
        // that is infinite or not a number counts as damage, because sorting and comparing times
        // in Check would mean nothing with it.
        std::memcpy(&value, Take(sizeof(T)).data(), sizeof(T));
        if constexpr (std::is_same_v<T, float>) {
            if (!std::isfinite(value)) Damaged();
        }
        return value;
    }
    float Float() { return Plain<float>(); }
    Vec2 Vector() {
        // The first float is read in a statement of its own, so x comes before y as in the bytes.
        // Tint keeps to the same pattern.
        float x = Float();
        return {x, Float()};
    }
    Color Tint() {
        float r = Float(), g = Float(), b = Float();
        return {r, g, b, Float()};
    }
    std::string Text() { return std::string(Take(Number())); }
    template <class T>
    std::vector<T> List() {
        std::vector<T> list(Count(sizeof(T)));
        for (T& each : list) {
            // Points go through Vector, so that both floats are tested for being finite;
            // Plain<Vec2> would copy them untested.
            if constexpr (std::is_same_v<T, Vec2>)
                each = Vector();
            else
                each = Plain<T>();
        }
        return list;
    }
    bool IsAtEnd() const { return _left.empty(); }
    [[noreturn]] void Damaged() const { Fail(_name, "is damaged; build the content again or load it anew"); }

private:
    // All reading of the inflated bytes passes through here, which makes this the one place that
    // guards their end. The result is a view into _whole, so callers copy what they keep.
    std::string_view Take(size_t count) {
        if (count > _left.size()) Damaged();
        std::string_view taken = _left.substr(0, count);
        _left.remove_prefix(count);
        return taken;
    }
    std::string _whole;
    std::string_view _left;
    const std::string& _name;
};

}  // namespace

// The order of these lines is the format, and FromBytes reads in just the same order: a change
// here needs its twin there. Text, materials and the pictures themselves are not written; of a
// picture only its name goes out.
std::string SkeletonData::ToBytes() const {
    Writer out;
    out.Plain(Scale);
    out.Number(Bones.size());
    for (const Bone& bone : Bones) {
        out.Text(bone.Name);
        out.Number(static_cast<size_t>(bone.Parent + 1));
        // The whole pose in one piece: Position, Turn, Scale, Shear. FromBytes takes it apart in
        // that order.
        out.Plain(bone.Setup);
    }
    out.Number(Slots.size());
    for (const Slot& slot : Slots) {
        out.Text(slot.Name);
        out.Number(static_cast<size_t>(slot.Bone + 1));
        out.Plain(slot.Tint);
        out.Text(slot.Attachment);
        out.Plain(static_cast<uint8_t>(slot.Glows));
    }
    // Attachments are numbered from 1 as they are written, which leaves 0 for "none". Links and
    // skins then store these numbers in place of pointers.
    std::map<const Attachment*, size_t> numbers;
    out.Number(Attachments.size());
    for (const auto& attachment : Attachments) {
        numbers.emplace(attachment.get(), numbers.size() + 1);
        out.Plain(attachment->Type);
        out.Text(attachment->Name);
        out.Text(attachment->PictureName);
        out.Plain(attachment->Tint);
        out.Plain(attachment->Place);
        out.Plain(attachment->Size);
        out.List(attachment->Points);
        out.List(attachment->PicturePoints);
        out.List(attachment->PointTints);
        out.List(attachment->Triangles);
        // Only what is already numbered can be found, so the source of a linked mesh has to stand
        // earlier in the list. No source, or one that isn't numbered yet, is written as 0.
        auto source = numbers.find(attachment->MovesLike.get());
        out.Number(source == numbers.end() ? 0 : source->second);
    }
    out.Number(Skins.size());
    for (const auto& skin : Skins) {
        out.Text(skin->Name());
        out.Number(skin->All().size());
        for (const auto& [key, attachment] : skin->All()) {
            out.Number(static_cast<size_t>(key.Slot + 1));
            out.Text(key.Name);
            // Skins may refer only to what is in Attachments. For anything else the map yields 0
            // here, which FromBytes refuses.
            out.Number(numbers[attachment.get()]);
        }
    }
    out.Number(Animations.size());
    for (const SkeletonAnimation& animation : Animations) {
        out.Text(animation.Name);
        out.Plain(animation.Seconds);
        out.Number(animation.Tracks.size());
        for (const BoneTrack& track : animation.Tracks) {
            out.Plain(track.Type);
            out.Number(track.Target);
            out.Number(track.Stride);
            out.Text(track.Attachment);
            out.List(track.Times);
            out.List(track.Eases);
            out.List(track.Values);
        }
        out.Number(animation.Attachments.size());
        for (const AttachmentTrack& track : animation.Attachments) {
            out.Number(track.Slot);
            out.List(track.Times);
            // No count of their own: the reader takes as many names as there are times, so both
            // lists must be equally long.
            for (const std::string& name : track.Names) out.Text(name);
        }
        out.Number(animation.Orders.size());
        for (const OrderKey& key : animation.Orders) {
            out.Plain(key.Time);
            out.List(key.Slots);
        }
        out.Number(animation.Events.size());
        for (const auto& [time, event] : animation.Events) {
            out.Plain(time);
            out.Text(event.Name);
            out.Signed(event.Int);
            out.Plain(event.Float);
            out.Text(event.Text);
        }
    }
    return std::string(Mark) + Deflate(out.Bytes);
}

static std::shared_ptr<SkeletonData> FromText(std::string_view text, const std::string& name) {
    TextTree tree = TextTree::Parse(text, name);
    std::shared_ptr<SkeletonData> data = ReadSkeleton(tree);
    // ReadSkeleton reports failure by returning null, and the reason is taken from the tree. Only
    // the first error is shown; at(0) relies on there being one.
    if (!data) Fail(name, "can't be read: " + tree.Errors().at(0));
    data->Text = text;
    return data;
}

// The beginning decides the form: "skeleton" means text, anything else must carry the Mark. The
// Reader guards the bytes while they are read, Check then tests whether the parts fit together,
// and only after that are the attachments prepared.
std::shared_ptr<SkeletonData> SkeletonData::FromBytes(std::string_view bytes, const std::string& name) {
    if (bytes.starts_with("skeleton")) return FromText(bytes, name);
    Reader in(bytes, name);
    auto data = std::make_shared<SkeletonData>();
    data->Address = name;
    data->Scale = in.Float();
    data->Bones.resize(in.Count());
    for (Bone& bone : data->Bones) {
        bone.Name = in.Text();
        bone.Parent = in.Index();
        bone.Setup.Position = in.Vector();
        bone.Setup.Turn = in.Float();
        bone.Setup.Scale = in.Vector();
        bone.Setup.Shear = in.Vector();
    }
    data->Slots.resize(in.Count());
    for (Slot& slot : data->Slots) {
        slot.Name = in.Text();
        slot.Bone = in.Index();
        slot.Tint = in.Tint();
        slot.Attachment = in.Text();
        slot.Glows = in.Plain<uint8_t>() != 0;
    }
    size_t attachments = in.Count();
    for (size_t i = 0; i < attachments; ++i) {
        auto attachment = std::make_shared<Attachment>();
        auto type = in.Plain<uint8_t>();
        // A number beyond the last kind would become an enum value that no code expects. Marker
        // must therefore stay the last kind, as Deform must for the tracks below.
        if (type > static_cast<uint8_t>(Attachment::Kind::Marker)) in.Damaged();
        attachment->Type = static_cast<Attachment::Kind>(type);
        attachment->Name = in.Text();
        attachment->PictureName = in.Text();
        attachment->Tint = in.Tint();
        // Written as six plain floats, read as three vectors so that each float is tested: the x
        // axis, the y axis and the position.
        Vec2 x = in.Vector(), y = in.Vector(), at = in.Vector();
        attachment->Place = {x.X, x.Y, y.X, y.Y, at.X, at.Y};
        attachment->Size = in.Vector();
        attachment->Points = in.List<Vec2>();
        attachment->PicturePoints = in.List<Vec2>();
        attachment->PointTints = in.List<uint32_t>();
        attachment->Triangles = in.List<uint16_t>();
        size_t source = in.Number();
        // Numbers start at 1 and i at 0, so this allows just the attachments already read: the
        // third one, with i = 2, may link to 1 or 2. It also keeps links from going round in
        // circles.
        if (source > i) in.Damaged();
        if (source > 0) attachment->MovesLike = data->Attachments[source - 1];
        data->Attachments.push_back(std::move(attachment));
    }
    size_t skins = in.Count();
    for (size_t i = 0; i < skins; ++i) {
        auto skin = std::make_shared<Skin>(in.Text());
        for (size_t left = in.Count(); left > 0; --left) {
            int slot = in.Index();
            std::string key = in.Text();
            size_t number = in.Number();
            // With three attachments 1 to 3 are valid. 0 is no answer here, since a skin entry has
            // to show something. The slot is left to Check.
            if (number < 1 || number > attachments) in.Damaged();
            skin->Set(slot, key, data->Attachments[number - 1]);
        }
        data->Skins.push_back(std::move(skin));
    }
    data->Animations.resize(in.Count());
    for (SkeletonAnimation& animation : data->Animations) {
        animation.Name = in.Text();
        animation.Seconds = in.Float();
        animation.Tracks.resize(in.Count());
        for (BoneTrack& track : animation.Tracks) {
            auto type = in.Plain<uint8_t>();
            if (type > static_cast<uint8_t>(BoneTrack::Kind::Deform)) in.Damaged();
            track.Type = static_cast<BoneTrack::Kind>(type);
            // Capped before the cast, or 65537 would turn into a harmless-looking 1. The cap
            // itself is refused by Check, as there are never more than 1000 bones or 5000 slots.
            track.Target = static_cast<uint16_t>(std::min<size_t>(in.Number(), UINT16_MAX));
            track.Stride = static_cast<uint16_t>(std::min<size_t>(in.Number(), UINT16_MAX));
            track.Attachment = in.Text();
            track.Times = in.List<float>();
            track.Eases = in.List<uint8_t>();
            track.Values = in.List<float>();
        }
        animation.Attachments.resize(in.Count());
        for (AttachmentTrack& track : animation.Attachments) {
            track.Slot = static_cast<uint16_t>(std::min<size_t>(in.Number(), UINT16_MAX));
            track.Times = in.List<float>();
            for (size_t i = 0; i < track.Times.size(); ++i) track.Names.push_back(in.Text());
        }
        animation.Orders.resize(in.Count());
        for (OrderKey& key : animation.Orders) {
            key.Time = in.Float();
            key.Slots = in.List<uint16_t>();
        }
        animation.Events.resize(in.Count());
        for (auto& [time, event] : animation.Events) {
            time = in.Float();
            event.Name = in.Text();
            event.Int = static_cast<int>(in.Signed());
            event.Float = in.Float();
            event.Text = in.Text();
        }
    }
    // Bytes left over mean that reading and writing went out of step somewhere, even if every
    // single value looked right.
    if (!in.IsAtEnd()) in.Damaged();
    data->Check(name);
    // Drawn shapes get their vertices here. Attachments that name a picture stay empty until
    // BindPictures brings it.
    for (const auto& attachment : data->Attachments) attachment->Prepare();
    return data;
}

// Throws at the first thing that doesn't fit and changes nothing. The numbers of bones and slots
// are tested first, since the later tests measure against them.
void SkeletonData::Check(const std::string& name) const {
    if (Bones.empty()) Fail(name, "has no bone");
    if (Bones.size() > 1000 || Slots.size() > 5000) Fail(name, "has more than 1000 bones or 5000 slots");
    for (size_t i = 0; i < Bones.size(); ++i) {
        int parent = Bones[i].Parent;
        // The first bone must have no parent and every other one must have an earlier one: bone 2
        // may hang on 0 or 1. So one pass in list order meets each parent before its children, and
        // there can be no loops.
        if (parent >= static_cast<int>(i) || (parent < 0) != (i == 0))
            Fail(name, "has a bone " + Bones[i].Name + " that does not hang on an earlier one");
    }
    for (const Slot& slot : Slots) {
        if (slot.Bone < 0 || static_cast<size_t>(slot.Bone) >= Bones.size())
            Fail(name, "has a slot " + slot.Name + " without a bone");
    }
    for (const auto& attachment : Attachments) {
        size_t points = attachment->Points.size();
        // Indices have 16 bits and come in threes, each below the number of points. Regions and
        // markers pass with empty lists. A linked mesh takes points and triangles both from its
        // source, so testing each attachment against its own points is enough.
        bool fits = points < 65536 && attachment->Triangles.size() % 3 == 0 &&
                    std::ranges::all_of(attachment->Triangles, [&](uint16_t i) { return i < points; });
        if (!fits) Fail(name, "has a mesh " + attachment->Name + " whose triangles use missing points");
    }
    for (const auto& skin : Skins) {
        for (const auto& [key, attachment] : skin->All()) {
            if (key.Slot < 0 || static_cast<size_t>(key.Slot) >= Slots.size())
                Fail(name, "has a skin " + skin->Name() + " for a slot that isn't there");
        }
    }
    auto isTimeline = [](const std::vector<float>& times) {
        // At least one key, none before 0, and never backwards. Equal times are allowed: 0, 0.5,
        // 0.5 passes, while 0.5, 0 fails.
        return !times.empty() && times.front() >= 0 && std::ranges::is_sorted(times);
    };
    for (const SkeletonAnimation& animation : Animations) {
        // Always leaves by the exception in Fail. The lines below count on that: the drawing order
        // would otherwise write past the end of seen.
        auto broken = [&](const std::string& what) {
            Fail(name, "has an animation " + animation.Name + " with a broken " + what);
        };
        // Written as a negation so that a length that is not a number fails as well.
        if (!(animation.Seconds >= 0)) broken("length");
        for (const BoneTrack& track : animation.Tracks) {
            bool onSlot = track.Type == BoneTrack::Kind::Tint || track.Type == BoneTrack::Kind::Deform;
            if (track.Target >= (onSlot ? Slots.size() : Bones.size())) broken("target");
            // Values per key: one angle for turns, four channels for tints, two coordinates for
            // moves, scales and shears. Deforms bring their own number. A move with 3 keys thus
            // needs 6 values and 3 eases.
            size_t stride = track.Type == BoneTrack::Kind::Turn     ? 1
                            : track.Type == BoneTrack::Kind::Tint   ? 4
                            : track.Type == BoneTrack::Kind::Deform ? track.Stride
                                                                    : 2;
            if (!isTimeline(track.Times) || track.Stride != stride || track.Eases.size() != track.Times.size() ||
                track.Values.size() != track.Times.size() * stride)
                broken("track");
            // BounceInOut has to stay the last Ease for this test to hold. Step is let through by
            // name.
            for (uint8_t ease : track.Eases)
                if (ease > static_cast<uint8_t>(Ease::BounceInOut) && ease != BoneTrack::Step) broken("ease");
        }
        for (const AttachmentTrack& track : animation.Attachments) {
            if (track.Slot >= Slots.size() || !isTimeline(track.Times) || track.Names.size() != track.Times.size())
                broken("change of pictures");
        }
        for (const OrderKey& key : animation.Orders) {
            // Every slot exactly once: none unknown, none twice, and as many as there are. With
            // three slots 2, 0, 1 passes; 2, 0, 0 fails at the second 0, and 2, 0 fails by its
            // length.
            std::vector<bool> seen(Slots.size());
            for (uint16_t slot : key.Slots) {
                if (slot >= Slots.size() || seen[slot]) broken("drawing order");
                seen[slot] = true;
            }
            if (key.Slots.size() != Slots.size()) broken("drawing order");
        }
    }
}

}  // namespace Engine
