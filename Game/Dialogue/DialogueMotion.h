// How the parts of the story window fade, grow and slide: from where they are, so that whatever comes later simply
// takes over. Kill the older motion of the same kind first.
#pragma once

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIObject.h"
#include "Game/Engine.h"

namespace Game {

inline Tween FadeTo(Handle<UIObject> part, float alpha, float seconds) {
    return Tween::To<float>(
        part.Life(), [part] { return part->Alpha(); }, [part](float a) { part->SetAlpha(a); }, alpha, seconds);
}
inline Tween ScaleTo(Handle<UIObject> part, float scale, float seconds) {
    return Tween::To<float>(
        part.Life(), [part] { return part->Scale().X; }, [part](float s) { part->SetScale(s); }, scale, seconds);
}
inline Tween SlideToX(Handle<UIObject> part, float x, float seconds) {
    return Tween::To<float>(
        part.Life(), [part] { return part->X(); }, [part](float to) { part->SetX(to); }, x, seconds);
}

}  // namespace Game
