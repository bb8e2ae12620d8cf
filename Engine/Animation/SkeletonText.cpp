#include "Engine/Animation/SkeletonText.h"

#include "Engine/Animation/Drawing.h"
#include "Engine/Animation/Motions.h"
#include "Engine/Data/Numbers.h"

namespace Engine {
namespace {

Affine PlaceOf(const TextLine& line) {
    return Affine::From(line["at"].AsVec2({}), line["turn"].AsFloat(0), line["scale"].AsVec2({1, 1}));
}

class SkeletonReader {
public:
    explicit SkeletonReader(SkeletonData& data) : _data(data) {
        // These two are always there, and their numbers are relied on: 0 is what FindBone falls
        // back to, 1 is the parent of the file's parts and the bone that motions move by default.
        _data.Bones = {{"root", -1, {}}, {"body", 0, {}}};
        // Skin 0 is the ordinary look. Throughout the reader, skin 0 is the one that may make
        // slots and set what they show.
        _skins = {"default"};
    }

    // Calls itself through bones, skins and characters; the parent and the skin are handed down,
    // so a part needs to name neither.
    void ReadParts(const std::vector<TextLine>& lines, int parent, size_t skin) {
        for (const TextLine& line : lines) {
            const std::string& kind = line.Word(0);
            // Only a bone that has been read already can be named here.
            int bone = line.Has("on") ? FindBone(line, line["on"].AsText()) : parent;
            if (kind == "bone")
                ReadBone(line, bone, skin);
            else if (kind == "slot")
                ReadSlot(line, bone, skin);
            else if (kind == "picture" || kind == "drawing" || kind == "marker")
                ReadSimpleSlot(line, bone, skin);
            else if (kind == "skin")
                ReadSkin(line, bone);
            else if (kind == "character")
                ReadCharacter(line, bone);
            else if (kind == "animations")
                _animations.push_back(&line);
            else
                line.Report("\"" + kind +
                            "\" is no part of a skeleton; there are bone, slot, picture, drawing, marker, "
                            "skin, character and animations");
            line.ReportUnused();
        }
    }

    void Finish() {
        // Comes before all else, since skins and animations store slot numbers that must be the
        // final ones.
        OrderSlots();
        // Made in the order of the names, so that the skin number noted in each piece is also its
        // index here.
        for (const std::string& name : _skins) _data.Skins.push_back(std::make_shared<Skin>(name));
        for (auto& [skin, slot, attachment] : _attachments) {
            // The slot number was noted as written and is translated to its place in drawing
            // order. The skin gets the attachment first, because the next line moves it away.
            _data.Skins[skin]->Set(_places[slot], attachment->Name, attachment);
            _data.Attachments.push_back(std::move(attachment));
        }
        for (const TextLine* block : _animations) {
            // Poses hold for their own block and only for lines below them. With sitting and lying
            // above it, one posed line makes two animations.
            std::vector<const TextLine*> poses;
            for (const TextLine& line : block->Children) {
                if (line.Is("pose"))
                    poses.push_back(&line);
                else if (line.Is("posed"))
                    for (const TextLine* pose : poses) ReadAnimation(InPose(line, *pose));
                else
                    ReadAnimation(line);
            }
        }
    }

private:
    // An attachment waiting for Finish; its slot is numbered as written, before the sorting.
    struct Piece {
        size_t Skin, Slot;
        std::shared_ptr<Attachment> Content;
    };

    int FindBone(const TextLine& line, std::string_view name) {
        int bone = _data.FindBone(name);
        if (bone < 0) line.Report("there is no bone \"" + std::string(name) + "\" above this line");
        // The root stands in for an unknown bone, so the index can be used and later lines are
        // still read.
        return std::max(bone, 0);
    }

    void ReadBone(const TextLine& line, int parent, size_t skin) {
        SkeletonData::Bone bone{line[1].AsText(), parent, {}};
        // A second bone of the same name is still added, so its children have a parent to hang
        // from.
        if (_data.FindBone(bone.Name) >= 0) line.Report("there is a bone \"" + bone.Name + "\" already");
        bone.Setup.Position = line["at"].AsVec2({});
        bone.Setup.Turn = line["turn"].AsFloat(0);
        bone.Setup.Scale = line["scale"].AsVec2({1, 1});
        bone.Setup.Shear = line["shear"].AsVec2({});
        // The index is kept and not a reference, because reading the children makes the vector
        // grow. As the bone is added before them, a parent always has the lower number, which
        // posing in one pass needs.
        int index = static_cast<int>(_data.Bones.size());
        _data.Bones.push_back(std::move(bone));
        ReadParts(line.Children, index, skin);
    }

    // Answers a slot that is there already as it is: its bone, tint, glow and depth are not read
    // again. A new one is made even after the report, so the index is valid.
    size_t SlotFor(const TextLine& line, const std::string& name, int bone, size_t skin) {
        int found = _data.FindSlot(name);
        if (found >= 0) return static_cast<size_t>(found);
        if (skin != 0) line.Report("a skin can only fill slots that are there; \"" + name + "\" is not");
        SkeletonData::Slot slot{name, bone, line["tint"].AsColor(White), {}, line["glow"].AsBool(false)};
        _data.Slots.push_back(std::move(slot));
        // Added together with the slot; the two lists must stay equally long until the sorting.
        _depths.push_back(line["z"].AsFloat(0));
        return _data.Slots.size() - 1;
    }

    void ReadSlot(const TextLine& line, int bone, size_t skin) {
        size_t slot = SlotFor(line, line[1].AsText(), bone, skin);
        std::string first;
        for (const TextLine& child : line.Children) {
            std::string name = ReadAttachment(child, slot, skin);
            // Without a word on what it shows, the slot starts with its first named attachment.
            if (first.empty()) first = name;
            child.ReportUnused();
        }
        if (skin == 0) _data.Slots[slot].Attachment = line["shows"].AsText(first);
        // An empty name is how a slot shows nothing, so the written word must not remain.
        if (_data.Slots[slot].Attachment == "none") _data.Slots[slot].Attachment.clear();
    }

    void ReadSimpleSlot(const TextLine& line, int bone, size_t skin) {
        std::string slotName = line[1].AsText();
        // Two wheels may show the same picture; the second one's slot is "Wheel2".
        for (int i = 2; skin == 0 && _data.FindSlot(slotName) >= 0; ++i) slotName = line.Word(1) + std::to_string(i);
        size_t slot = SlotFor(line, slotName, bone, skin);
        std::string name = ReadAttachment(line, slot, skin);
        if (skin == 0) _data.Slots[slot].Attachment = name;
    }

    std::string ReadAttachment(const TextLine& line, size_t slot, size_t skin) {
        auto piece = std::make_shared<Attachment>();
        piece->Name = line[1].AsText();
        if (line.Is("picture")) {
            // A third word names the picture when it differs from the attachment's name.
            piece->PictureName = line.Words.size() > 2 ? line.Word(2) : piece->Name;
            piece->Place = PlaceOf(line);
            piece->Size = line["size"].AsVec2({});
            // A slot of its own takes the tint; among several attachments each has its own.
            if (!_data.Slots[slot].Attachment.empty() || skin != 0) piece->Tint = line["tint"].AsColor(White);
            if (line.Has("grid")) MakeGrid(line, *piece);
        } else if (line.Is("drawing")) {
            piece->Type = Attachment::Kind::Mesh;
            for (const TextLine& child : line.Children) {
                DrawShape(child, *piece);
                child.ReportUnused();
            }
            Affine place = PlaceOf(line);
            // Done after all shapes, so the place moves the drawing as a whole and is contained in
            // its points.
            for (Vec2& point : piece->Points) point = place * point;
        } else if (line.Is("marker")) {
            piece->Type = Attachment::Kind::Marker;
            piece->Place = PlaceOf(line);
        } else {
            line.Report("\"" + line.Word(0) + "\" can't be in a slot; there are picture, drawing and marker");
        }
        // Comes after points, triangles and place are complete.
        piece->Prepare();
        // Copied before the piece is moved into the list.
        std::string name = piece->Name;
        _attachments.push_back({skin, slot, std::move(piece)});
        return name;
    }

    // Cuts a picture into cells so that its points can be deformed. A grid of 2x1 gives six points
    // in two rows and four triangles.
    void MakeGrid(const TextLine& line, Attachment& piece) {
        Vec2 cells = line["grid"].AsVec2();
        // At most 33 by 33 points, 1089 in all, so every corner fits into 16 bits.
        int columns = std::clamp(TowardZero(cells.X), 1, 32), rows = std::clamp(TowardZero(cells.Y), 1, 32);
        if (piece.Size.X <= 0 || piece.Size.Y <= 0) line.Report("a grid needs the picture's size, such as size=200x80");
        piece.Type = Attachment::Kind::Mesh;
        for (int row = 0; row <= rows; ++row) {
            for (int column = 0; column <= columns; ++column) {
                Vec2 at{static_cast<float>(column) / static_cast<float>(columns),
                        static_cast<float>(row) / static_cast<float>(rows)};
                piece.PicturePoints.push_back(at);
                // Picture points run from 0 to 1 downwards, while the skeleton's y runs upwards
                // from the middle: in a picture of 200x80 the first point lies at -100, 40 before
                // it is placed.
                piece.Points.push_back(piece.Place * (Vec2{at.X - 0.5f, 0.5f - at.Y} * piece.Size));
                // The last row and column only close the cells before them and begin none.
                if (row == rows || column == columns) continue;
                // The cell's upper left corner and the one below it. With two columns, the second
                // cell of the first row has 1 and 4, and its triangles are 1, 2, 5 and 1, 5, 4.
                int a = row * (columns + 1) + column, c = a + columns + 1;
                for (int corner : {a, a + 1, c + 1, a, c + 1, c})
                    piece.Triangles.push_back(static_cast<uint16_t>(corner));
            }
        }
    }

    void DrawShape(const TextLine& line, Attachment& piece) {
        Paint paint;
        paint.Top = line["color"].AsColor(White);
        // Each colour falls back to the one before, so a single colour gives a plain shape with an
        // edge to match.
        paint.Bottom = line["shade"].AsColor(paint.Top);
        paint.Outline = line["outline"].AsColor(paint.Bottom);
        paint.OutlineWidth = line["edge"].AsFloat(0);
        auto [outline, points, width] = ReadShape(line);
        float ring = line["ring"].AsFloat(0);
        // Fewer than three points enclose nothing.
        if (outline.size() < 3) return;
        // A ring goes before the kind of shape, so even a line with a ring is drawn as one round
        // its outline.
        auto draw = [&] {
            if (ring > 0)
                DrawRing(piece, outline, ring, paint.Top);
            else if (line.Is("line"))
                FillLine(piece, points, width.X, width.Y, paint);
            else
                Fill(piece, outline, paint);
        };
        auto mirror = [&] {
            for (auto* shape : {&outline, &points})
                for (Vec2& point : *shape) point.X = -point.X;
        };
        // The mirrored twin is added first. Turning over a second time restores the points
        // exactly, since only signs change.
        if (line["mirror"].AsBool(false)) {
            mirror();
            draw();
            mirror();
        }
        draw();
    }

    void ReadSkin(const TextLine& line, int bone) {
        std::string name = line[1].AsText();
        auto found = std::ranges::find(_skins, name);
        // Taken before the name is added: for a new name it equals the old size, which is just
        // where the name will stand. A skin named a second time gets more parts under its old
        // number.
        auto index = static_cast<size_t>(found - _skins.begin());
        if (found == _skins.end()) _skins.push_back(name);
        ReadParts(line.Children, bone, index);
    }

    // Writes a character out as skeleton text and reads that like parts of the file, always into
    // the ordinary look.
    void ReadCharacter(const TextLine& line, int bone) {
        TextTree tree = TextTree::Parse(CharacterText(line), line.Place() + " (character)");
        // Held by pointer, so the lines stay where they are while the list of characters grows;
        // noted animation blocks point at them.
        auto parts = std::make_unique<std::vector<TextLine>>(tree.Lines());
        // The file's own lines come after the made ones, so they can name the character's bones
        // and slots.
        parts->insert(parts->end(), line.Children.begin(), line.Children.end());
        CharacterColors(line).Paint(*parts);
        ReadParts(*parts, bone, 0);
        for (const std::string& error : tree.Errors()) line.Report(error);
        _characters.push_back(std::move(parts));
        line["keeps"].AsText("");  // for whoever gives the same person other looks
        // Round and thin people.
        float width = line["width"].AsFloat(1);
        // Needs the bones to be read. The torso is stretched, while arms and legs only shift: at a
        // width of 1.2 an arm at x 10 moves to 12.
        for (SkeletonData::Bone& part : _data.Bones) {
            if (part.Name == "torso") part.Setup.Scale.X *= width;
            if (part.Name.starts_with("arm") || part.Name.starts_with("leg")) part.Setup.Position.X *= width;
        }
    }

    // Slots in the order in which they are drawn, and where each one went.
    void OrderSlots() {
        std::vector<size_t> order(_data.Slots.size());
        for (size_t i = 0; i < order.size(); ++i) order[i] = i;
        // The sort does not keep equals in order by itself, so the index decides between equal
        // depths and the later line is drawn on top. Depths 0, 5, -1 give the order 2, 0, 1.
        std::ranges::sort(order, {}, [&](size_t i) { return std::pair(_depths[i], i); });
        _places.resize(order.size());
        std::vector<SkeletonData::Slot> slots;
        for (size_t i = 0; i < order.size(); ++i) {
            // The way back from old to new: in the same example the places are 1, 2, 0.
            _places[order[i]] = static_cast<int>(i);
            slots.push_back(std::move(_data.Slots[order[i]]));
        }
        _data.Slots = std::move(slots);
    }

    // "posed idle breathe" in the pose "sitting" is "idle_sitting breathe", with what the pose holds besides. A limb
    // that the animation moves itself is not held.
    static TextLine InPose(TextLine line, const TextLine& pose) {
        // Drops the leading word, so the line reads like an ordinary animation, names first.
        line.Words.erase(line.Words.begin());
        std::string names;
        for (std::string_view name : SplitAt(line.Word(0), ','))
            names += (names.empty() ? "" : ",") + std::string(name) + "_" + pose.Word(1);
        line.Words[0] = names;
        // A copy, so held lines are compared with the animation's own keys only, and not with
        // those added from the pose in this loop.
        const std::vector<TextLine> own = line.Children;
        for (const TextLine& held : pose.Children)
            if (std::ranges::none_of(own, [&](const TextLine& key) {
                    // Both the kind of key and its target must match: an own turn of an arm still
                    // leaves a held move of that arm in force.
                    return key.Word(0) == held.Word(0) && key.Word(1) == held.Word(1);
                }))
                line.Children.push_back(held);
        return line;
    }

    // The first word holds the names, split by commas; the others are motions, each with a bone
    // after a colon if it is not the usual one. Child lines are keys.
    void ReadAnimation(const TextLine& line) {
        SkeletonAnimation animation;
        float natural = 0, strength = line["strength"].AsFloat(1);
        std::string face;
        std::vector<std::pair<std::string, int>> motions;
        int usual = line.Has("on") ? FindBone(line, line["on"].AsText()) : 1;
        for (size_t i = 1; i < line.Words.size(); ++i) {
            std::vector<std::string_view> parts = SplitAt(line.Word(i), ':');
            std::string motion(parts[0]);
            if (motion == "face" && parts.size() == 2) {
                ShowFace(line, parts[1], animation);
                continue;
            }
            if (MotionSeconds(motion) <= 0) {
                std::string known;
                for (const std::string& name : MotionNames()) known += (known.empty() ? "" : ", ") + name;
                line.Report("\"" + motion + "\" is no motion; there are " + known + " and face:…");
                continue;
            }
            natural = std::max(natural, MotionSeconds(motion));
            motions.emplace_back(motion, parts.size() > 1 ? FindBone(line, parts[1]) : usual);
        }
        // ReadKeys raises it while the children are read, so it must start anew for each
        // animation.
        _lastKey = 0;
        for (const TextLine& child : line.Children) {
            ReadKeys(child, animation);
            child.ReportUnused();
        }
        // The longest motion sets the length, even if keys reach further; without motions it is
        // the last key, and without keys 1 second. A written length overrides all of them.
        float seconds = natural > 0 ? natural : _lastKey > 0 ? _lastKey : 1;
        animation.Seconds = line["seconds"].AsFloat(seconds);
        if (animation.Seconds <= 0 || animation.Seconds > 600) {
            line.Report("an animation lasts more than 0 and at most 600 seconds");
            return;
        }
        // Waits for the length to be settled, because the motion is added to an animation that
        // already carries it.
        for (const auto& [motion, bone] : motions) AddMotion(motion, _data, animation, bone, strength);

        for (std::string_view name : SplitAt(line.Word(0), ',')) {
            animation.Name = name;
            // A later animation takes the place of an earlier one with the same name, so the file
            // can replace what a character brings.
            auto same = std::ranges::find(_data.Animations, name, &SkeletonAnimation::Name);
            if (same == _data.Animations.end())
                _data.Animations.push_back(animation);
            else
                *same = animation;
        }
        line.ReportUnused();
    }

    // Asks all skins, so an animation may show what only some of them have.
    bool HasAttachment(size_t slot, std::string_view name) const {
        return std::ranges::any_of(
            _data.Skins, [&](const auto& skin) { return skin->Get(static_cast<int>(slot), name) != nullptr; });
    }

    void ShowFace(const TextLine& line, std::string_view name, SkeletonAnimation& animation) {
        for (size_t slot = 0; slot < _data.Slots.size(); ++slot) {
            // A single key at time 0 holds for the whole animation, in each slot that knows the
            // face.
            if (HasAttachment(slot, name))
                animation.Attachments.push_back({static_cast<uint16_t>(slot), {0}, {std::string(name)}});
        }
        if (animation.Attachments.empty()) line.Report("no slot has a face \"" + std::string(name) + "\"");
    }

    void ReadKeys(const TextLine& line, SkeletonAnimation& animation) {
        using Kind = BoneTrack::Kind;
        static constexpr std::pair<std::string_view, Kind> kinds[] = {{"turn", Kind::Turn},   {"move", Kind::Move},
                                                                      {"scale", Kind::Scale}, {"shear", Kind::Shear},
                                                                      {"tint", Kind::Tint},   {"deform", Kind::Deform}};
        if (line.Is("event")) {
            SkeletonEvent event{line[2].AsText(), line["int"].AsInt(0), line["float"].AsFloat(0),
                                line["text"].AsText("")};
            float time = TimeOf(line, line.Word(1));
            // Events may be written in any order and are sorted in here; those with equal times
            // keep the order of their lines.
            auto later = std::ranges::upper_bound(animation.Events, time, {}, [](const auto& e) { return e.first; });
            animation.Events.insert(later, {time, std::move(event)});
            return;
        }
        if (line.Is("order")) return ReadOrder(line, animation);
        std::string target = line[1].AsText();
        if (line.Is("show")) {
            AttachmentTrack track{static_cast<uint16_t>(FindSlot(line, target)), {}, {}};
            for (size_t i = 2; i < line.Words.size(); ++i) {
                std::vector<std::string_view> parts = SplitAt(line.Word(i), ':');
                AddTime(line, parts[0], track.Times);
                // A time without a name hides the slot from then on, as the word none does.
                std::string name(parts.size() > 1 ? parts[1] : "none");
                if (name != "none" && !HasAttachment(track.Slot, name))
                    line.Report("the slot \"" + target + "\" has no attachment \"" + name + "\"");
                track.Names.push_back(name == "none" ? "" : name);
            }
            // Times and names grow together, one of each per word, so one index serves both.
            if (!track.Times.empty()) animation.Attachments.push_back(std::move(track));
            return;
        }
        for (auto [word, kind] : kinds) {
            if (line.Is(word)) return ReadTrack(line, kind, target, animation);
        }
        line.Report("\"" + line.Word(0) +
                    "\" can't be animated; there are turn, move, scale, shear, tint, deform, show, "
                    "order and event");
    }

    void ReadTrack(const TextLine& line, BoneTrack::Kind kind, const std::string& target,
                   SkeletonAnimation& animation) {
        using Kind = BoneTrack::Kind;
        BoneTrack track;
        track.Type = kind;
        bool onSlot = kind == Kind::Tint || kind == Kind::Deform;
        track.Target = static_cast<uint16_t>(onSlot ? FindSlot(line, target) : FindBone(line, target));
        // Floats per key: one for a turn, four for a tint, two for the others. A deformation
        // replaces this below with two for each point, so a mesh of six points takes twelve.
        track.Stride = kind == Kind::Turn ? 1 : kind == Kind::Tint ? 4 : 2;
        if (kind == Kind::Deform) {
            // An unknown slot is answered as 0, which is out of range when there are no slots at
            // all.
            if (track.Target >= _data.Slots.size()) return;
            // The track is tied to what the slot shows by default, as found in the ordinary look;
            // the player applies it only where that name fits.
            track.Attachment = _data.Slots[track.Target].Attachment;
            AttachmentRef mesh = _data.Skins[0]->Get(track.Target, track.Attachment);
            if (!mesh || mesh->Points.empty()) return line.Report("only pictures with a grid can be deformed");
            track.Stride = static_cast<uint16_t>(mesh->Points.size() * 2);
        }
        for (size_t i = 2; i < line.Words.size(); ++i) {
            std::string problem = track.Add(line.Word(i), kind == Kind::Tint);
            // One bad key drops the whole track.
            if (!problem.empty()) return line.Report(problem);
        }
        if (track.Times.empty()) return;
        _lastKey = std::max(_lastKey, track.Times.back());
        animation.Tracks.push_back(std::move(track));
    }

    float TimeOf(const TextLine& line, std::string_view text) {
        std::optional<float> time = ReadFloat(text);
        if (!time || *time < 0) line.Report("\"" + std::string(text) + "\" is no time in seconds");
        _lastKey = std::max(_lastKey, time.value_or(0));
        // A time that can't be used counts as 0 after the report.
        return std::max(time.value_or(0), 0.0f);
    }
    void AddTime(const TextLine& line, std::string_view text, std::vector<float>& times) {
        float time = TimeOf(line, text);
        // Times must rise strictly, because the player finds the present key by a binary search.
        if (!times.empty() && time <= times.back()) line.Report("the keys must stand in the order of their times");
        times.push_back(time);
    }

    size_t FindSlot(const TextLine& line, std::string_view name) {
        int slot = _data.FindSlot(name);
        if (slot < 0) line.Report("there is no slot \"" + std::string(name) + "\"");
        return static_cast<size_t>(std::max(slot, 0));
    }

    // Each key stores the full order, not just the change, so the player needs only one of them at
    // any time.
    void ReadOrder(const TextLine& line, SkeletonAnimation& animation) {
        OrderKey key{TimeOf(line, line.Word(1)), {}};
        if (!animation.Orders.empty() && key.Time <= animation.Orders.back().Time)
            line.Report("the keys must stand in the order of their times");
        for (size_t i = 0; i < _data.Slots.size(); ++i) key.Slots.push_back(static_cast<uint16_t>(i));
        if (line.Words.size() > 2) {
            // Moves build on the key before. A key that names no slot goes back to the plain
            // order.
            if (!animation.Orders.empty()) key.Slots = animation.Orders.back().Slots;
            auto moved = static_cast<uint16_t>(FindSlot(line, line.Word(2)));
            auto below = static_cast<uint16_t>(FindSlot(line, line["above"].AsText()));
            // Without this the slot would be erased and then not found as its own neighbour, and
            // the insertion would go past the end.
            if (moved == below) return;
            std::erase(key.Slots, moved);
            // Right behind means drawn just above: moving 0 above 2 in 0, 1, 2, 3 gives 1, 2, 0,
            // 3.
            key.Slots.insert(std::ranges::find(key.Slots, below) + 1, moved);
        }
        animation.Orders.push_back(std::move(key));
    }

    SkeletonData& _data;
    std::vector<float> _depths;  // of the slots, as written
    std::vector<int> _places;
    std::vector<std::string> _skins;
    std::vector<Piece> _attachments;
    // These point into the tree's lines or those of a character, so both must stay unchanged until
    // Finish.
    std::vector<const TextLine*> _animations;
    std::vector<std::unique_ptr<std::vector<TextLine>>> _characters;  // animations are read at the end
    float _lastKey = 0;
};

}  // namespace

std::shared_ptr<SkeletonData> ReadSkeleton(const TextTree& tree) {
    auto data = std::make_shared<SkeletonData>();
    data->Address = tree.Name();
    SkeletonReader reader(*data);
    for (const TextLine& line : tree.Lines()) {
        if (!line.Is("skeleton")) {
            line.Report("a skeleton's file begins with the word skeleton; its parts stand below, indented");
            continue;
        }
        data->Scale = line["scale"].AsFloat(0.01f);
        line.ReportUnused();
        // Parts hang from the body, bone 1, and belong to skin 0.
        reader.ReadParts(line.Children, 1, 0);
    }
    // Finish would index by what was read, so it is not tried on a broken tree. It reports
    // mistakes in animations itself, hence the second look after it.
    if (tree.HasErrors()) return nullptr;
    reader.Finish();
    if (tree.HasErrors()) return nullptr;
    data->Check(tree.Name());
    return data;
}

}  // namespace Engine
