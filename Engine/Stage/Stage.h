// The stage as a whole: its end, and the news that every component hears.
#pragma once

namespace Engine::Stage {

// True once the application closes. Whoever makes missing things on demand must not do so any more.
bool IsEnding();

// Destroys every object of every scene, kept-alive ones too, with their hooks. The last act of main, and of a test.
void Clear();

// Components hear these through their hooks. The current Device's events do it by themselves.
void TellPause(bool paused);
void TellFocus(bool focused);
void TellQuit();

}  // namespace Engine::Stage
