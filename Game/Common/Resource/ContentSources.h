// Lets scenes and templates take what they name from the game's content. Once, before the first scene.
//
// A scene's name is that of its file: "MainTown" is Content/Scenes/MainTown.scene.
#pragma once

namespace Game {

void InstallContentSources();

}  // namespace Game
