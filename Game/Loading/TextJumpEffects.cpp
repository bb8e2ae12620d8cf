#include "Game/Loading/TextJumpEffects.h"

#include "Engine/Core/Frame.h"
#include "Engine/Data/Utf8.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

REGISTER_CLASS(TextJumpEffects);

void TextJumpEffects::OnStart() {
    Handle<CanvasText> text = GetObject().Get<CanvasText>();
    text->Text = StringUtils::GetLocalizedString(LanguageKey.empty() ? "LOADING" : LanguageKey);
    _charCount = std::max<size_t>(CharacterCount(text->Text), 1);
}

void TextJumpEffects::OnUpdate() {
    _curTime += static_cast<float>(Clock::DeltaTime());
    if (_curTime < EachCharTime) return;
    _curTime = 0;
    _curJumpCharIndex = (_curJumpCharIndex + 1) % _charCount;
}

// Slow at both ends, fast between them.
float TextJumpEffects::Height() const {
    float ratio = 2 * _curTime / EachCharTime;
    if (ratio > 1) ratio = 2 - ratio;
    return JumpHeight * (ratio <= 0.5f ? 2 * ratio * ratio : 1 - 2 * (1 - ratio) * (1 - ratio));
}

void TextJumpEffects::Change(std::span<Vertex> corners, size_t glyph) {
    if (glyph != _curJumpCharIndex) return;
    for (Vertex& corner : corners) corner.Position += Vec2{FixPosX, Height()};
}

}  // namespace Game
