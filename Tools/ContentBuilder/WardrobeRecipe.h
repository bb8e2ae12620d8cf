// Clothes, hair and faces, piece by piece, drawn where they lie on the figure that wears them: Tops.wardrobe.
//
//     figure ../MainCharacter.skeleton
//     shapes ../Cloth.art
//     wear top_{3..5} cloth={#e5484d,#f2ad58,#3fae9c}     # three tops, skin numbers 3 to 5
//         piece 1                                         # lies in the figure's slot top_1
//             blob -60,700 … color=$cloth
//
// Points are the figure's own, as it stands when nothing moves: 0,0 is between its feet. A piece becomes the sprite
// top/skin_3/texture_1/top_skin_3_texture_1_1.png; another look of the same skin has texture=2. What the game colours
// is drawn in white and greys; icon= then says which colour its icon has. The figure names the texts that dress it,
// each in a line "wardrobe CharacterSkins/Tops.wardrobe" above its skeleton.
#pragma once

#include <optional>
#include <string>

#include "Engine/Animation/SkeletonData.h"
#include "Engine/Data/TextTree.h"
#include "Tools/ContentBuilder/Recipe.h"

// Reads a figure's text, with a skin for each thing that it can wear. Its lines about wardrobes are known here only.
std::shared_ptr<Engine::SkeletonData> ReadFigure(Cooking& cooking, const std::string& text, const std::string& name,
                                                 const std::string& folder);

// The wearable item of a table's row as one picture: "worn/13020135@150", or somebody of the stories from the hips up:
// "Dialogue/Prefabs/Roles/Rosa.person/bust", or his "head". Styling clients are named by their row: "client/59001/head".
// Nothing for any other path.
std::optional<std::string> ReadWornPicture(Cooking& cooking, const std::string& path);
