// Letters beyond those of the registered fonts. Each font is loaded when a text first needs it.
#pragma once

#include <functional>
#include <memory>

namespace Engine {
class Font;
}

namespace Engine::SpareLetters {

using Load = std::function<std::shared_ptr<Font>()>;

// Before all fallbacks: what a letter looks like may depend on the reader's language.
void SetOfLanguage(Load load);
// For names, when neither the fonts nor the device have a letter.
void SetOfNames(Load load);

}  // namespace Engine::SpareLetters
