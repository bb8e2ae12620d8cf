/*
 * Turns a one-word name into keyed tracks on a skeleton animation. AddMotion looks the word up in
 * a table and calls the entry's function with a Mover, which carries the animation's length, the
 * bone and the strength. The entries describe movement in shares of that length. Swing and Repeat
 * unroll a short pattern into a whole number of rounds and pass it to Keys, which scales the
 * values and appends a track; Fade appends its opacity tracks directly. Since the length is read
 * when the Mover is made, it has to be set before AddMotion is called.
 */
#include "Engine/Animation/Motions.h"

namespace Engine {
namespace {

using Kind = BoneTrack::Kind;

// One key: the share of the animation's length, the value, and the way to the next key.
struct Key {
    // From 0 to 1. With a length of 2 seconds, 0.3 becomes a key at 0.6 seconds.
    float At;
    // A turn reads X alone, in degrees. A scale holds the change from normal size, so {} means "as
    // it was" for each kind that Keys takes.
    Vec2 Value;
    // Belongs to the stretch that begins at this key, so on the last key of a track it has nothing
    // left to shape.
    Ease To = Ease::SineInOut;
};

// Writes tracks for one motion on one bone. It holds references to the skeleton data and the
// animation, so it must not outlive the call that made it.
class Mover {
public:
    Mover(const SkeletonData& data, SkeletonAnimation& animation, int bone, float strength)
        : Bone(bone), Length(animation.Seconds), _data(data), _animation(animation), _strength(strength) {}

    // Negative when the skeleton has no such bone. The result can go straight into Keys, Swing or
    // Repeat, which then add nothing.
    int Limb(std::string_view name) const { return _data.FindBone(name); }

    // Values are meant at full strength; scales are told as their difference from 1.
    void Keys(Kind kind, int bone, const std::vector<Key>& keys) {
        // This is what makes limbs optional: a motion may name arms or legs without asking first
        // whether they exist.
        if (bone < 0) return;
        BoneTrack track;
        track.Type = kind;
        track.Target = static_cast<uint16_t>(bone);
        // The number of floats for one key. It has to agree with the pushes below, since Times and
        // Values are separate lists and are matched by this step.
        track.Stride = kind == Kind::Turn ? 1 : 2;
        for (const Key& key : keys) {
            track.Times.push_back(key.At * Length);
            track.Eases.push_back(static_cast<uint8_t>(key.To));
            Vec2 value = key.Value * _strength;
            // The 1 is added after the strength, so that a weaker motion stays nearer to normal
            // size. A key of -0.16 gives 0.84 at full strength and 0.92 at half; adding it before
            // would shrink the whole bone.
            if (kind == Kind::Scale) value = value + Vec2{1, 1};
            track.Values.push_back(value.X);
            if (track.Stride == 2) track.Values.push_back(value.Y);
        }
        _animation.Tracks.push_back(std::move(track));
    }

    // An even swing to both sides, about as often as asked. The quarter says where in the swing it begins: 0 in the
    // middle on its way to the value, 1 there, 2 in the middle on its way back.
    void Swing(Kind kind, int bone, Vec2 value, float period, int quarter = 0) {
        // Four steps to a swing. A length of 2.4 with a period of 0.7 gives 3.43, rounded to 3
        // swings, 12 steps and 13 keys. A length far below the period still gets one swing.
        int count = std::max(1, static_cast<int>(std::lround(Length / period))) * 4;
        std::vector<Key> keys;
        for (int i = 0; i <= count; ++i) {
            // The count is a multiple of 4, so the last key has the same phase as the first and
            // the loop closes. A quarter of 3 begins at the opposite of the value.
            int phase = (i + quarter) % 4;
            float side = phase == 1 ? 1.0f : phase == 3 ? -1.0f : 0.0f;
            // Leaves the middle fast and slows towards the side, then leaves the side slowly and
            // speeds up towards the middle. Together the quarters make a smooth wave without a
            // stop in the middle.
            keys.push_back({static_cast<float>(i) / static_cast<float>(count), value * side,
                            phase % 2 == 0 ? Ease::SineOut : Ease::SineIn});
        }
        Keys(kind, bone, keys);
    }

    // Repeats keys, about as often as asked.
    void Repeat(Kind kind, int bone, const std::vector<Key>& keys, float period) {
        // Rounded to whole rounds, as in Swing, so the real period is the length divided by this
        // count.
        int count = std::max(1, static_cast<int>(std::lround(Length / period)));
        std::vector<Key> all;
        for (int i = 0; i < count; ++i) {
            for (Key key : keys) {
                // The key at 1 of the round before already stands at this time. The pattern should
                // therefore start at 0, end at 1 and have equal values at both ends. A full spin
                // ends at -360 instead, and so it asks for a period of the whole length, which
                // gives one round.
                if (i > 0 && key.At == 0) continue;
                // With 3 rounds, the key at 0.5 of the second one lands at (1 + 0.5) / 3 = 0.5 of
                // the animation.
                key.At = (static_cast<float>(i) + key.At) / static_cast<float>(count);
                all.push_back(key);
            }
        }
        Keys(kind, bone, all);
    }

    // The opacity of everything that hangs on the bone.
    void Fade(float from, float to) {
        for (size_t slot = 0; slot < _data.Slots.size(); ++slot) {
            // Climbs from the slot's bone towards the root and stops at or below the wanted
            // number. This relies on parents having smaller numbers than their children. For bone
            // 2, a slot on bone 5 with parent 2 matches; one on bone 4 with parent 1 passes by and
            // is skipped.
            int bone = _data.Slots[slot].Bone;
            while (bone > Bone) bone = _data.Bones[static_cast<size_t>(bone)].Parent;
            if (bone != Bone) continue;
            BoneTrack track;
            track.Type = Kind::Tint;
            track.Target = static_cast<uint16_t>(slot);
            track.Stride = 4;
            track.Times = {0, Length};
            track.Eases = {static_cast<uint8_t>(Ease::SineInOut), 0};
            // Two keys of four values: the colour stays at 1 and the fourth value carries the
            // opacity. The strength plays no part here.
            track.Values = {1, 1, 1, from, 1, 1, 1, to};
            _animation.Tracks.push_back(std::move(track));
        }
    }

    const int Bone;
    const float Length;

private:
    const SkeletonData& _data;
    SkeletonAnimation& _animation;
    float _strength;
};

// A table entry. Add is a plain function pointer, so a lambda in the table can't capture anything
// and takes what it needs from the Mover. Seconds is a suggestion for the caller; adding a motion
// uses the animation's own length.
struct Motion {
    std::string_view Name;
    float Seconds;
    void (*Add)(Mover&);
};

void Breathe(Mover& m) {
    m.Swing(Kind::Scale, m.Bone, {-0.012f, 0.022f}, 2.4f);
    // The quarter of 3 lets head and arms trail the body by a quarter of a swing, about 0.6
    // seconds at the normal length.
    m.Swing(Kind::Turn, m.Limb("head"), {1.6f, 0}, 2.4f, 3);
    m.Swing(Kind::Turn, m.Limb("armL"), {2.5f, 0}, 2.4f, 3);
    m.Swing(Kind::Turn, m.Limb("armR"), {-2.5f, 0}, 2.4f, 3);
}

void Blink(Mover& m) {
    // A figure without separate eyes squeezes the whole bone instead.
    int eyes = m.Limb("eyes") >= 0 ? m.Limb("eyes") : m.Bone;
    float lid = 0.07f / m.Length;  // a blink is equally quick in a long animation
    // At 3 seconds the lids start to close at 0.577, are shut at 0.6 and open again by 0.63, so
    // closing takes 0.07 seconds and opening 0.091. Shut means a height of 0.08 at full strength,
    // not 0.
    m.Keys(Kind::Scale, eyes, {{0, {}}, {0.6f - lid, {}}, {0.6f, {0.05f, -0.92f}}, {0.6f + lid * 1.3f, {}}});
}

void Jump(Mover& m) {
    // Crouches until 0.16, stretches on the way up, is normal near the top and squashes at 0.8,
    // just after the landing in the Move track below. Change the times of the two together.
    m.Keys(Kind::Scale, m.Bone,
           {{0, {}},
            {0.16f, {0.12f, -0.16f}, Ease::QuadOut},
            {0.3f, {-0.08f, 0.12f}},
            {0.5f, {}},
            {0.72f, {-0.04f, 0.07f}, Ease::QuadIn},
            {0.8f, {0.12f, -0.14f}},
            {0.92f, {-0.02f, 0.03f}},
            {1, {}}});
    // Stays on the ground until 0.18, while the crouch lasts. QuadOut going up and QuadIn coming
    // down slow it near the top, as gravity would.
    m.Keys(Kind::Move, m.Bone,
           {{0, {}}, {0.18f, {}, Ease::QuadOut}, {0.48f, {0, 70}, Ease::QuadIn}, {0.76f, {}}, {1, {}}});
    // The arms mirror each other, so one set of keys serves both: 110 * side lifts armL to -110
    // and armR to 110.
    for (auto [arm, side] : {std::pair("armL", -1.0f), std::pair("armR", 1.0f)}) {
        m.Keys(Kind::Turn, m.Limb(arm),
               {{0, {}}, {0.16f, {-12 * side, 0}}, {0.45f, {110 * side, 0}}, {0.8f, {10 * side, 0}}, {1, {}}});
    }
}

void Walk(Mover& m) {
    // Asks about one leg alone. Should just the other be absent, its tracks are dropped in Keys.
    if (m.Limb("legL") < 0) {  // waddles
        m.Swing(Kind::Turn, m.Bone, {6, 0}, 0.7f, 1);
        m.Repeat(Kind::Move, m.Bone, {{0, {}, Ease::SineOut}, {0.5f, {0, 12}, Ease::SineIn}, {1, {}}}, 0.35f);
        return;
    }
    m.Swing(Kind::Turn, m.Limb("legL"), {9, 0}, 0.7f, 1);
    m.Swing(Kind::Turn, m.Limb("legR"), {9, 0}, 0.7f, 1);
    // The feet lift in turn: this one is up at the start and the end of a round, the other in the
    // middle.
    m.Repeat(Kind::Move, m.Limb("legL"), {{0, {0, 16}}, {0.5f, {}}, {1, {0, 16}}}, 0.7f);
    m.Repeat(Kind::Move, m.Limb("legR"), {{0, {}}, {0.5f, {0, 16}}, {1, {}}}, 0.7f);
    m.Swing(Kind::Turn, m.Limb("armL"), {-24, 0}, 0.7f, 1);
    m.Swing(Kind::Turn, m.Limb("armR"), {-24, 0}, 0.7f, 1);
    m.Swing(Kind::Turn, m.Bone, {2.5f, 0}, 0.7f, 1);
    // Half the period of the legs, so that the body rises once for each foot: at 0.7 seconds, two
    // rises to one swing.
    m.Repeat(Kind::Move, m.Bone, {{0, {}, Ease::SineOut}, {0.5f, {0, 9}, Ease::SineIn}, {1, {}}}, 0.35f);
}

void Cheer(Mover& m) {
    m.Repeat(Kind::Move, m.Bone, {{0, {}, Ease::SineOut}, {0.5f, {0, 26}, Ease::SineIn}, {1, {}}}, 0.4f);
    // Shares the period of the hop above: squashed on the ground at 0 and 1, stretched at the top
    // at 0.5.
    m.Repeat(Kind::Scale, m.Bone, {{0, {0.05f, -0.06f}}, {0.5f, {-0.03f, 0.05f}}, {1, {0.05f, -0.06f}}}, 0.4f);
    m.Repeat(Kind::Turn, m.Limb("armL"), {{0, {-82, 0}}, {0.5f, {-110, 0}}, {1, {-82, 0}}}, 0.4f);
    m.Repeat(Kind::Turn, m.Limb("armR"), {{0, {82, 0}}, {0.5f, {110, 0}}, {1, {82, 0}}}, 0.4f);
    m.Swing(Kind::Turn, m.Limb("head"), {5, 0}, 0.8f);
}

// In the order in which a person might look for one.
constexpr Motion Motions[] = {
    {"still", 1, [](Mover&) {}},
    // Calm, for loops.
    {"breathe", 2.4f, Breathe},
    {"blink", 3, Blink},
    {"sway", 2.8f, [](Mover& m) { m.Swing(Kind::Turn, m.Bone, {3.5f, 0}, 2.8f); }},
    {"swing", 1.6f, [](Mover& m) { m.Swing(Kind::Turn, m.Bone, {12, 0}, 1.6f); }},
    {"float", 2.4f, [](Mover& m) { m.Swing(Kind::Move, m.Bone, {0, 9}, 2.4f); }},
    {"pulse", 1,
     [](Mover& m) { m.Repeat(Kind::Scale, m.Bone, {{0, {}}, {0.25f, {0.09f, 0.09f}}, {0.6f, {}}, {1, {}}}, 1); }},
    {"glow", 1.2f, [](Mover& m) { m.Repeat(Kind::Scale, m.Bone, {{0, {}}, {0.5f, {0.15f, 0.15f}}, {1, {}}}, 1.2f); }},
    {"spin", 2, [](Mover& m) { m.Repeat(Kind::Turn, m.Bone, {{0, {}, Ease::Linear}, {1, {-360, 0}}}, m.Length); }},
    // Busy, for loops.
    {"shake", 1,
     [](Mover& m) {
         // At 1 second these make 5 turns, 4 swings sideways and 8 small lifts. The unequal counts
         // keep it from looking like one plain swing, and as whole numbers they still close the
         // loop.
         m.Swing(Kind::Turn, m.Bone, {2.2f, 0}, 0.2f);
         m.Swing(Kind::Move, m.Bone, {3, 0}, 0.25f, 1);
         m.Repeat(Kind::Move, m.Bone, {{0, {}}, {0.5f, {0, 4}}, {1, {}}}, 0.125f);
     }},
    {"simmer", 1,
     [](Mover& m) {
         m.Swing(Kind::Scale, m.Bone, {0.025f, -0.03f}, 0.34f);
         m.Swing(Kind::Turn, m.Bone, {1, 0}, 0.5f, 1);
     }},
    {"tremble", 1, [](Mover& m) { m.Swing(Kind::Move, m.Bone, {2.5f, 0}, 0.09f); }},
    {"bounce", 1,
     [](Mover& m) {
         m.Repeat(Kind::Move, m.Bone, {{0, {}, Ease::QuadOut}, {0.5f, {0, 22}, Ease::QuadIn}, {1, {}}}, 0.5f);
         // Tied to the height above by the same period: squashed on the ground, stretched in
         // mid-flight at 0.25 and 0.75, normal at the top.
         m.Repeat(Kind::Scale, m.Bone,
                  {{0, {0.08f, -0.09f}, Ease::QuadOut},
                   {0.25f, {-0.03f, 0.04f}},
                   {0.5f, {}},
                   {0.75f, {-0.03f, 0.04f}, Ease::QuadIn},
                   {1, {0.08f, -0.09f}}},
                  0.5f);
     }},
    {"walk", 0.7f, Walk},
    {"cheer", 0.8f, Cheer},
    {"wave", 1.2f,
     [](Mover& m) {
         m.Repeat(Kind::Turn, m.Limb("armR") >= 0 ? m.Limb("armR") : m.Bone,
                  {{0, {80, 0}}, {0.5f, {112, 0}}, {1, {80, 0}}}, 0.4f);
         m.Swing(Kind::Turn, m.Limb("head"), {4, 0}, 1.2f);
     }},
    {"nod", 1,
     [](Mover& m) {
         int head = m.Limb("head") >= 0 ? m.Limb("head") : m.Bone;
         m.Repeat(Kind::Move, head, {{0, {}}, {0.4f, {0, -8}}, {1, {}}}, 0.5f);
     }},
    {"droop", 2.4f,
     [](Mover& m) {
         // Keys rather than Repeat: one slow sag over the whole length, however long that is. The
         // ends are equal, so it loops, and they aren't 0, so the head hangs throughout.
         m.Keys(Kind::Turn, m.Limb("head"), {{0, {-7, 0}}, {0.5f, {-9, 0}}, {1, {-7, 0}}});
         m.Keys(Kind::Move, m.Limb("head"), {{0, {0, -9}}, {0.5f, {0, -12}}, {1, {0, -9}}});
         m.Keys(Kind::Scale, m.Bone, {{0, {0.01f, -0.03f}}, {0.5f, {0.02f, -0.045f}}, {1, {0.01f, -0.03f}}});
     }},
    {"stomp", 0.8f,
     [](Mover& m) {
         m.Swing(Kind::Move, m.Bone, {2, 0}, 0.1f);
         m.Swing(Kind::Turn, m.Bone, {3, 0}, 0.8f);
         m.Repeat(Kind::Turn, m.Limb("armL"), {{0, {-26, 0}}, {0.5f, {-40, 0}}, {1, {-26, 0}}}, 0.4f);
         m.Repeat(Kind::Turn, m.Limb("armR"), {{0, {26, 0}}, {0.5f, {40, 0}}, {1, {26, 0}}}, 0.4f);
     }},
    // Once: to come, to go, to be noticed.
    {"pop", 0.45f,
     [](Mover& m) {
         // A change of -1 is size 0 at full strength. From there it grows past its goal to 1.16,
         // falls back to 0.95 and settles at 1. At half strength it begins at half size.
         m.Keys(Kind::Scale, m.Bone,
                {{0, {-1, -1}, Ease::QuadOut}, {0.55f, {0.16f, 0.16f}}, {0.8f, {-0.05f, -0.05f}}, {1, {}}});
     }},
    {"shrink", 0.3f,
     [](Mover& m) { m.Keys(Kind::Scale, m.Bone, {{0, {}}, {0.3f, {0.1f, 0.1f}, Ease::QuadIn}, {1, {-1, -1}}}); }},
    {"appear", 0.4f, [](Mover& m) { m.Fade(0, 1); }},
    {"vanish", 0.4f, [](Mover& m) { m.Fade(1, 0); }},
    {"gone", 0.1f, [](Mover& m) { m.Fade(0, 0); }},
    {"drop", 0.8f,
     [](Mover& m) {
         // BounceOut puts the rebounds inside this one stretch, so there are no keys for them. It
         // rests from 0.85 on.
         m.Keys(Kind::Move, m.Bone, {{0, {0, 400}, Ease::BounceOut}, {0.85f, {}}, {1, {}}});
         m.Keys(Kind::Scale, m.Bone, {{0, {-0.05f, 0.08f}}, {0.3f, {0.1f, -0.12f}}, {0.5f, {}}, {1, {}}});
     }},
    {"jump", 0.8f, Jump},
    {"wobble", 0.8f,
     [](Mover& m) {
         // Width and height change against each other, which roughly keeps the area: 1.14 * 0.86
         // is about 0.98. The swings shrink from 0.14 to 0.03 and then end.
         m.Keys(Kind::Scale, m.Bone,
                {{0, {}},
                 {0.14f, {0.14f, -0.14f}},
                 {0.34f, {-0.1f, 0.1f}},
                 {0.56f, {0.06f, -0.06f}},
                 {0.78f, {-0.03f, 0.03f}},
                 {1, {}}});
     }},
};

// Exact match, null for an unknown name. The result points into the constant table, so it stays
// valid.
const Motion* Find(std::string_view name) {
    for (const Motion& motion : Motions)
        if (motion.Name == name) return &motion;
    return nullptr;
}

}  // namespace

float MotionSeconds(std::string_view motion) {
    const Motion* found = Find(motion);
    return found ? found->Seconds : 0;
}

std::vector<std::string> MotionNames() {
    std::vector<std::string> names;
    for (const Motion& motion : Motions) names.emplace_back(motion.Name);
    return names;
}

// Appends to the tracks that are there, so several motions can be put on one animation. An unknown
// name leaves the animation as it was.
void AddMotion(std::string_view motion, const SkeletonData& data, SkeletonAnimation& animation, int bone,
               float strength) {
    Mover mover(data, animation, bone, strength);
    if (const Motion* found = Find(motion)) found->Add(mover);
}

}  // namespace Engine
