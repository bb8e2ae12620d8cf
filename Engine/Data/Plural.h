// Words that depend on a number, in the patterns of Format: "{0} {0:guest|guests} left" has one for a single guest and
// one for any other number.
#pragma once

namespace Engine::Plural {

// Some languages also count 0 and 1.5 as one: "0 client", "2 clients".
void SetOneBelowTwo(bool isOne);

}  // namespace Engine::Plural
