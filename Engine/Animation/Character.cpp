// The guests, cooks and animals of the game, drawn from smooth shapes. They are built like any skeleton, from the text
// below; a line "character" chooses colours, hair and what is worn.
#include "Engine/Animation/SkeletonText.h"
#include "Engine/Data/Colors.h"

namespace Engine {
namespace {

// $names are replaced by colours; a name with a minus sign is the darker tone of it. One with a star paints a
// whole part: from light to shade, with the line around it that all our pictures have.
constexpr std::string_view Body = R"(
drawing shadow on=root z=-100
    ellipse at=0,2 size=160x28 color=#3a20102e shade=#3a201014
bone legL at=-23,72
    drawing legL z=-20
        line 0,4 0,-56 width=32x27 $bottom*
        box at=-4,-62 size=42x22 radius=10 $shoes*
bone legR at=23,72
    drawing legR z=-20
        line 0,4 0,-56 width=32x27 $bottom*
        box at=4,-62 size=42x22 radius=10 $shoes*
bone torso at=0,62
    drawing torso
        blob -40,-4 -50,36 -38,88 -16,102 16,102 38,88 50,36 40,-4 0,-12 $top*
        ellipse at=0,99 size=44x22 color=$skin- shade=$skin-
        blob 30,88 38,84 49,36 40,-3 4,-10 32,6 41,40 color=#5a184028
drawing chin on=torso z=9
    ellipse at=3,86 size=80x34 color=#5a184078 shade=#5a184000
)";

constexpr std::string_view Arms = R"(
bone armL at=-38,148
    drawing armL z=10
        line 2,-2 -14,-28 -17,-54 width=27x22 $top*
        ellipse at=-17,-64 size=26x27 $skin*
bone armR at=38,148
    drawing armR z=10
        line -2,-2 14,-28 17,-54 width=27x22 $top*
        ellipse at=17,-64 size=26x27 $skin*
)";

constexpr std::string_view Head = R"(
    drawing head z=20
        blob -90,84 -80,30 -46,-2 0,-12 46,-2 80,30 90,84 72,142 0,168 -72,142 color=$skin shade=$skin~ outline=$skin= edge=2.8
        blob 88,100 90,84 80,30 46,-2 0,-12 -40,-3 4,2 46,12 71,40 82,84 color=#b0304c1c
        blob 89,96 90,84 80,30 46,-2 0,-12 -20,-8 8,-3 48,5 75,36 85,84 color=#b0304c22
    bone face at=0,64
        drawing cheeks z=21
            ellipse at=58,-22 size=36x22 color=#ff6f6f50 mirror=yes
        slot blush z=20.5 shows=none
            drawing angry
                ellipse at=0,-16 size=166x112 color=#ff2a1a00 shade=#ff2a1a8c
            drawing sad
                ellipse at=0,34 size=160x96 color=#5a8cff70 shade=#5a8cff00
        slot mouth z=22
            drawing calm
                line -16,-25 0,-33 16,-25 width=6 color=#8c4038
            drawing happy
                blob -22,-22 0,-25 22,-22 14,-42 0,-48 -14,-42 color=#8c3a38 shade=#702a30
                ellipse at=0,-41 size=20x11 color=#ff8d88
            drawing joyful
                blob -29,-17 0,-21 29,-17 20,-44 0,-54 -20,-44 color=#8c3a38 shade=#702a30
                ellipse at=0,-45 size=27x14 color=#ff8d88
                box at=0,-22 size=38x6 radius=3 color=white
            drawing sad
                line -19,-42 -8,-32 8,-32 19,-42 width=7.5 color=#8c4038
            drawing angry
                blob -24,-46 -16,-28 16,-28 24,-46 0,-41 color=#7c2630 shade=#5f1a26
                box at=0,-33 size=32x7 radius=3 color=white
            drawing surprised
                ellipse at=0,-35 size=20x25 color=#8c3a38 shade=#702a30
        drawing nose z=22
            ellipse at=0,-11 size=13x8 color=$skin- shade=$skin-
        bone eyes at=0,4
            slot eyes z=22
                drawing calm
                    ellipse at=36,0 size=25x34 color=#4a2f2a shade=#2c1a1a mirror=yes
                    ellipse at=-32,8 size=10x11 color=white
                    ellipse at=40,8 size=10x11 color=white
                    ellipse at=-40,-8 size=5 color=#ffffffb0
                    ellipse at=32,-8 size=5 color=#ffffffb0
                drawing joyful
                    line 22,-4 36,9 50,-4 width=7 color=#3c2624 mirror=yes
                drawing sad
                    ellipse at=36,-2 size=24x29 color=#4a2f2a shade=#2c1a1a mirror=yes
                    ellipse at=-33,4 size=11x12 color=white
                    ellipse at=39,4 size=11x12 color=white
                    ellipse at=-40,-9 size=7 color=#ffffffc0
                    ellipse at=32,-9 size=7 color=#ffffffc0
                drawing angry
                    ellipse at=36,-2 size=22x26 color=#4a2f2a shade=#2c1a1a mirror=yes
                    ellipse at=-33,3 size=7 color=white
                    ellipse at=39,3 size=7 color=white
                drawing closed
                    line 22,2 36,-7 50,2 width=6 color=#3c2624 mirror=yes
        slot brows z=23
            drawing calm
                line 25,35 37,40 49,36 width=6x5 color=$hair- mirror=yes
            drawing joyful
                line 24,35 37,42 50,36 width=6x5 color=$hair- mirror=yes
            drawing sad
                line 20,43 36,38 52,27 width=8x6 color=$hair- mirror=yes
            drawing angry
                line 13,17 32,29 53,40 width=12x8 color=$hair- mirror=yes
        slot mark z=60 shows=none
            drawing angry
                line 72,102 87,101 88,117 width=8 color=#e5282e
                line 104,117 105,101 120,102 width=8 color=#e5282e
                line 120,84 105,85 104,69 width=8 color=#e5282e
                line 88,69 87,85 72,84 width=8 color=#e5282e
            drawing sad
                blob -88,62 -104,32 -90,14 -74,32 color=#b4e8ff shade=#4fb0ee outline=#2f78b8 edge=2.8
                ellipse at=-93,30 size=7x10 color=#ffffffd0
            drawing joyful
                blob 94,88 74,110 80,128 94,120 108,128 114,110 color=#ff8fab shade=#f5527f outline=#a8285a edge=2.8
                ellipse at=86,115 size=8x7 color=#ffffffc0
)";

// What hair and hats throw onto the forehead.
constexpr std::string_view HairShadow = R"(
    drawing hairShadow z=20.2
        ellipse at=3,126 size=150x62 color=#8a285070 shade=#8a285000
)";

struct Style {
    std::string_view Name, Text;
};

// All below the bone "head"; its middle is at 0,78 and the head is about 180 wide.
constexpr Style Hair[] = {
    {"none", ""},
    {"short", R"(
    drawing hairBack z=-5
        ellipse at=0,92 size=196x170 $hair*
    drawing hairFront z=30
        blob -95,66 -100,118 -70,168 0,190 70,168 100,118 95,66 84,104 58,128 26,118 -10,136 -44,120 -80,112 $hair*
        line -48,160 -20,172 12,172 width=3x8 color=#ffffff30
)"},
    {"bob", R"(
    drawing hairBack z=-5
        blob -100,110 -112,50 -98,-2 -60,-14 0,-4 60,-14 98,-2 112,50 100,110 60,172 -60,172 $hair*
    drawing hairFront z=30
        blob -98,50 -104,116 -70,170 0,190 70,170 104,116 98,50 86,64 80,108 40,126 0,122 -40,126 -80,108 -86,64 $hair*
        line -52,158 -20,172 14,172 width=3x8 color=#ffffff30
)"},
    {"long", R"(
    bone hairTail at=0,100
        drawing hairBack z=-30
            blob -100,10 -116,-60 -108,-150 -70,-172 -30,-160 30,-160 70,-172 108,-150 116,-60 100,10 60,72 -60,72 $hair*
    drawing hairFront z=30
        blob -100,34 -104,116 -70,170 0,190 70,170 104,116 100,34 88,60 74,112 30,140 4,152 -30,138 -74,112 -88,60 $hair*
        line -56,154 -24,172 8,176 width=3x8 color=#ffffff30
)"},
    {"bun", R"(
    drawing hairBack z=-5
        ellipse at=0,206 size=84x74 $hair*
        ellipse at=0,92 size=194x168 $hair*
    drawing hairFront z=30
        blob -96,70 -102,118 -70,168 0,190 70,168 102,118 96,70 82,112 44,142 0,148 -44,142 -82,112 $hair*
        line -26,222 -8,230 10,228 width=3x7 color=#ffffff30
)"},
    {"ponytail", R"(
    bone hairTail at=78,132
        drawing hairBack z=-30
            blob -20,24 30,34 66,4 74,-60 52,-116 44,-60 14,-16 -20,-10 $hair*
    drawing hairCap z=-5
        ellipse at=0,92 size=194x168 $hair*
    drawing hairFront z=30
        blob -97,60 -102,118 -70,168 0,190 70,168 102,118 97,70 80,116 30,132 -30,146 -76,104 $hair*
        ellipse at=84,140 size=26 $top*
)"},
    {"curly", R"(
    drawing hairBack z=-5
        ellipse at=84,44 size=66 color=$hair- mirror=yes
        ellipse at=96,88 size=70 $hair* mirror=yes
        ellipse at=0,100 size=190x160 color=$hair-
    drawing hairFront z=30
        ellipse at=80,126 size=66 $hair* mirror=yes
        ellipse at=46,156 size=70 $hair* mirror=yes
        ellipse at=0,166 size=78x70 $hair*
        ellipse at=26,136 size=46x40 $hair* mirror=yes
)"},
    {"spiky", R"(
    drawing hairBack z=-5
        ellipse at=0,92 size=194x168 $hair*
    drawing hairFront z=30
        blob -96,66 -112,112 -96,124 -104,168 -70,160 -58,206 -22,184 8,216 32,186 74,200 76,162 110,164 98,120 110,102 96,66 80,112 56,100 40,132 12,108 -14,136 -46,106 -64,126 $hair* sharp=yes
)"},
};

constexpr Style Ears[] = {
    {"human", R"(
    drawing ears z=19
        ellipse at=89,70 size=32x40 $skin* mirror=yes
        ellipse at=90,70 size=16x22 color=$skin- mirror=yes
)"},
    {"cat", R"(
    drawing ears z=19
        blob 34,150 62,206 72,212 84,200 92,112 $skin* mirror=yes
        blob 52,156 68,192 76,186 80,132 color=#ffb3ae mirror=yes
)"},
    {"bear", R"(
    drawing ears z=19
        ellipse at=68,150 size=66 $skin* mirror=yes
        ellipse at=70,152 size=38 color=$skin~ shade=#ffc9a8 mirror=yes
)"},
    {"dog", R"(
    drawing ears z=22
        blob 44,158 78,160 112,122 124,62 104,30 82,52 76,106 54,132 color=$skin- shade=$skin- outline=$skin= edge=2.8 mirror=yes
)"},
    {"rabbit", R"(
    drawing ears z=19
        line 40,146 50,200 56,262 width=40x32 $skin* mirror=yes
        line 43,164 50,206 55,256 width=18x14 color=#ffb3ae mirror=yes
)"},
};

constexpr std::string_view Muzzle = R"(
    drawing muzzle z=21
        ellipse at=0,34 size=76x52 color=#ffffffb0 shade=#ffffff70
        ellipse at=0,54 size=22x15 color=#5a3a36 shade=#3d2522
        line 70,40 104,46 width=3x2 color=#00000030 mirror=yes
        line 70,30 104,28 width=3x2 color=#00000030 mirror=yes
)";

constexpr Style Worn[] = {
    {"glasses", R"(
    drawing glasses z=40
        line -10,71 0,74 10,71 width=4 color=#5b4a58
        ellipse at=36,68 size=52x50 color=#ffffff38 mirror=yes
        ellipse at=36,68 size=54x52 color=#5b4a58 ring=4.5 mirror=yes
)"},
    {"beard", R"(
    drawing beard z=21
        blob -88,74 -84,20 -50,-24 0,-36 50,-24 84,20 88,74 70,44 42,50 0,53 -42,50 -70,44 $hair*
        ellipse at=0,33 size=54x28 color=$skin shade=$skin-
)"},
    {"moustache", R"(
    drawing moustache z=24
        blob 0,46 18,54 44,42 58,46 44,28 16,32 0,38 $hair* mirror=yes
)"},
    {"chefhat", R"(
    drawing hat z=50
        ellipse at=56,216 size=84x78 color=white shade=#e6e2ea outline=#8d7a8c edge=2.8 mirror=yes
        ellipse at=0,232 size=104x94 color=white shade=#ece8ef outline=#8d7a8c edge=2.8
        box at=0,172 size=150x52 radius=12 color=#fbf9fc shade=#dcd6e2 outline=#8d7a8c edge=2.8
)"},
    {"cap", R"(
    drawing hat z=50
        blob -92,116 -84,168 0,200 84,168 92,116 0,130 $hat*
        blob -70,122 0,134 70,122 84,104 0,112 -84,104 color=$hat- shade=$hat-
        ellipse at=0,196 size=20x12 color=$hat-
)"},
    {"beret", R"(
    drawing hat z=50
        blob -98,140 -70,190 20,208 104,176 90,138 0,150 $hat*
        line 10,204 16,220 width=8 color=$hat-
)"},
    {"bow", R"(
    drawing bow z=50
        blob 58,168 16,192 14,146 $hat*
        blob 62,168 104,192 106,146 $hat*
        ellipse at=60,168 size=22 color=$hat- shade=$hat-
)"},
};

// These stand on the body, not on the head.
constexpr Style Clothes[] = {
    {"apron", R"(
drawing apron on=torso z=5
    blob -26,78 -30,50 -42,40 -40,0 0,-10 40,0 42,40 30,50 26,78 0,72 color=white shade=#e9e4ee outline=#8d7a8c edge=2.8
    box at=0,22 size=44x24 radius=8 $hat*
)"},
    {"buttons", R"(
drawing buttons on=torso z=5
    ellipse at=0,70 size=8 color=#ffffffd0
    ellipse at=0,46 size=8 color=#ffffffd0
    ellipse at=0,22 size=8 color=#ffffffd0
)"},
    {"tie", R"(
drawing tie on=torso z=5
    blob -8,88 8,88 11,36 0,22 -11,36 $hat*
    box at=0,88 size=20x14 radius=5 color=$hat-
)"},
    {"scarf", R"(
drawing scarf on=torso z=15
    line -34,92 0,84 34,92 width=24 $hat*
    line 20,86 26,50 width=22x26 $hat*
)"},
};

constexpr std::string_view Animations = R"(
animations
    idle,Idle,Standby,Default,neutral,thinking breathe blink seconds=4.8
    walk,Walk,Enter walk
    Happy,happy,shy breathe nod face:happy
    Veryhappy,GameWin,laughing cheer face:joyful
    Unhappy,GameFail,depressed,sad droop blink face:sad
    Angry,angry stomp face:angry
    wave wave breathe face:happy
    jump,interact jump face:joyful
    food nod breathe face:happy
    surprised wobble face:surprised
)";

template <size_t Count>
const Style* Find(const Style (&styles)[Count], std::string_view name) {
    for (const Style& style : styles)
        if (style.Name == name) return &style;
    return nullptr;
}

template <size_t Count>
std::string Names(const Style (&styles)[Count]) {
    std::string names;
    for (const Style& style : styles) names += (names.empty() ? "" : ", ") + std::string(style.Name);
    return names;
}

// Shadows lean towards a warm violet, as painters do it; plain darker colours look dirty.
Color Darker(Color color, float by) {
    Color shadow{0.42f, 0.16f, 0.32f, color.A};
    return Lerp(color, color * shadow * 1.5f, by).WithAlpha(color.A);
}

std::string Tone(Color color, char tone) {
    if (tone == '=') return ColorText(Color{color.R * 0.6f, color.G * 0.38f, color.B * 0.4f, color.A});
    return ColorText(Darker(color, tone == '-' ? 0.34f : tone == '~' ? 0.12f : 0));
}

}  // namespace

CharacterColors::CharacterColors(const TextLine& line)
    : _colors{
          {"skin", line["skin"].AsColor(Color::Bytes(255, 214, 176))},
          {"hair", line["hairColor"].AsColor(Color::Bytes(112, 70, 46))},
          {"top", line["top"].AsColor(Color::Bytes(239, 108, 77))},
          {"bottom", line["bottom"].AsColor(Color::Bytes(78, 96, 150))},
          {"shoes", line["shoes"].AsColor(Color::Bytes(122, 78, 62))},
          {"hat", line["accent"].AsColor(Color::Bytes(255, 183, 60))},
      } {}

std::optional<std::string> CharacterColors::Find(std::string_view name) const {
    char tone = name.empty() ? ' ' : name.back();
    if (std::string_view("-~=").find(tone) == std::string_view::npos)
        tone = ' ';
    else
        name.remove_suffix(1);
    for (const auto& [known, color] : _colors)
        if (name == known) return Tone(color, tone);
    return std::nullopt;
}

void CharacterColors::Paint(std::vector<TextLine>& lines) const {
    auto replace = [this](const TextLine& line, std::string_view name) {
        std::optional<std::string> color = Find(name);
        if (!color) line.Report("a character has no colour $" + std::string(name));
        return color.value_or("white");
    };
    for (TextLine& line : lines) {
        for (TextLine::Pair& pair : line.Pairs)
            if (pair.Value.starts_with('$')) pair.Value = replace(line, std::string_view(pair.Value).substr(1));
        if (line.Words.size() > 1 && line.Words.back().starts_with('$')) {
            std::string name = line.Words.back().substr(1);
            line.Words.pop_back();
            if (name.ends_with('*')) name.pop_back();
            line.Pairs.push_back({"color", replace(line, name)});
            line.Pairs.push_back({"shade", replace(line, name + "-")});
            line.Pairs.push_back({"outline", replace(line, name + "=")});
            line.Pairs.push_back({"edge", "2.8"});
        }
        Paint(line.Children);
    }
}

std::string CharacterText(const TextLine& line) {
    std::string text(Body), head = "bone head at=0,158 scale=" + line["head"].AsText("1") + "\n" + std::string(Head);

    std::string hair = line["hair"].AsText(line.Has("ears") ? "none" : "short");
    if (const Style* style = Find(Hair, hair))
        head += std::string(hair == "none" ? "" : HairShadow) + std::string(style->Text);
    else
        line.Report("there is no hair \"" + hair + "\"; there are " + Names(Hair));
    std::string ears = line["ears"].AsText("human");
    if (const Style* style = Find(Ears, ears))
        head += style->Text;
    else
        line.Report("there are no ears \"" + ears + "\"; there are " + Names(Ears));
    if (ears != "human") head += Muzzle;
    std::string clothes;
    for (const std::string& worn : line["wears"].AsTexts()) {
        if (const Style* style = Find(Worn, worn))
            head += style->Text;
        else if (const Style* other = Find(Clothes, worn))
            clothes += other->Text;
        else
            line.Report("nobody can wear \"" + worn + "\"; there are " + Names(Worn) + ", " + Names(Clothes));
    }
    text += clothes;
    text += Arms;
    text += head;
    text += Animations;

    return text;
}

}  // namespace Engine
