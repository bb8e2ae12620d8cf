// Words that depend on a number, in the patterns of Format. The first are for one, the others for any other number, and #
// is the number:
//
//     "{0} {0:guest|guests} left"         1 guest left, 2 guests left
//     "Feed the cat {0:once|# times}"     Feed the cat once, Feed the cat 2 times
#pragma once

namespace Engine::Plural {

// Some languages also count 0 and 1.5 as one: "0 client", "2 clients".
void SetOneBelowTwo(bool isOne);

}  // namespace Engine::Plural
