// Skeletons as people write them. Most need a picture and one word for each animation:
//
//     skeleton
//         picture RawSteak
//         animations
//             work,work2 shake
//             done pop seconds=0.5
//             burn tremble simmer
//
// A guest is one line, and knows how to be happy already (Character.cpp lists what can be chosen):
//
//     skeleton
//         character hair=bob hairColor=#6b3e26 top=tomato wears=glasses
//             drawing ribbon on=head z=50          # what stands below the line may have the character's colours:
//                 line -80,120 80,120 width=9 $top*     # a whole shape in one of them, with shade and outline …
//                 ellipse at=0,120 size=14 color=$hair- # … or just a colour; - ~ and = are its darker tones
//
// Everything else, from parts upwards. What stands below a bone moves with it; later parts cover earlier ones, unless z
// says otherwise:
//
//     skeleton scale=0.01
//         bone lid at=0,40 turn=5                  # also scale=, shear=; bones may hold bones
//             picture PotLid at=0,10 size=120x40   # also turn=, scale=, tint=, z=, glow=yes, grid=3x2 to bend it
//         slot mouth shows=smile                   # shows one of several attachments
//             picture smile Mouth_1                # a name and the sprite, if they differ
//             drawing shout                        # ellipse, box, blob and line, painted over one another
//                 ellipse at=0,-20 size=20x26 color=#7c2d2d shade=#5a1c1c mirror=yes  # ring=4 leaves it open
//         skin red                                 # other attachments for the same slots
//             slot mouth
//                 picture smile Mouth_Red
//         animations
//             boil simmer shake:lid strength=0.5   # several motions; one for another bone than "body"
//                 turn lid 0:0 0.4:12:BackOut 1:0  # seconds:value:way to the next key; also move, scale, shear
//                 tint mouth 0:white 0.5:red       # slots
//                 show mouth 0:smile 0.5:shout     # "none" hides
//                 deform PotLid 0:0 0.5:1,0,2,0,…  # an offset for each point of its grid
//                 order 0.5 mouth above=PotLid     # "order 0.8" alone: as written again
//                 event 0.3 sound text=Bubble      # also int=, float=
//             pose sitting                         # how somebody holds himself …
//                 turn leg 0:80
//             posed idle breathe                   # … in each pose: idle_sitting
#pragma once

#include <memory>
#include <optional>

#include "Engine/Animation/SkeletonData.h"
#include "Engine/Data/TextTree.h"

namespace Engine {

// Null when there are mistakes; they are kept with the tree's errors. Pictures are bound by the caller.
std::shared_ptr<SkeletonData> ReadSkeleton(const TextTree& tree);

// The parts that a line "character …" stands for, as text of the same kind, before they are painted.
std::string CharacterText(const TextLine& character);

class CharacterColors {
public:
    explicit CharacterColors(const TextLine& character);
    void Paint(std::vector<TextLine>& lines) const;  // replaces $names

private:
    std::optional<std::string> Find(std::string_view name) const;
    std::pair<std::string_view, Color> _colors[6];
};

}  // namespace Engine
