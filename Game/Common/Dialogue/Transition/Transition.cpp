/*
 * Turns the name of a transition into what the shader is given: parameters and a keyword.
 * Parameters prefers explicit values and otherwise asks the table in GetDefaultParams, while
 * EnableKeyword puts the result of ToShaderKeyword into a material's list. Upper and lower case
 * make no difference, so "wave" and "Wave" lead to the same look.
 */
#include "Game/Common/Dialogue/Transition/Transition.h"

#include <algorithm>
#include <cctype>

#include "Engine/Data/Utf8.h"

namespace Game {

// Both builds the keywords and recognises them for removal, so no unrelated keyword may begin with
// it.
static constexpr std::string_view KeywordPrefix = "DIALOGUE_TRANSITION_";

Vec4 Transition::Parameters() const {
    return ExplicitParameters.value_or(TransitionUtils::GetDefaultParams(Name));
}

Vec4 TransitionUtils::GetDefaultParams(std::string_view transitionName) {
    // All others have none.
    static constexpr std::pair<std::string_view, Vec4> known[] = {{"BandedSwirl", {5, 10}},
                                                                  {"Blinds", {6}},
                                                                  {"CircleReveal", {0.25f}},
                                                                  {"Dissolve", {99999}},
                                                                  {"LineReveal", {0.025f, 0.5f, 0.5f}},
                                                                  {"Ripple", {20, 10, 0.05f}},
                                                                  {"Shrink", {200}},
                                                                  {"SlideIn", {1}},
                                                                  {"SwirlGrid", {15, 10}},
                                                                  {"Swirl", {15}},
                                                                  {"Wave", {0.1f, 14, 20}}};
    for (const auto& [name, parameters] : known)
        if (SameIgnoringCase(name, transitionName)) return parameters;
    return {};
}

std::string TransitionUtils::ToShaderKeyword(std::string_view transitionName) {
    std::string keyword(KeywordPrefix);
    // std::toupper is undefined for negative values other than EOF, which a plain char may hold.
    for (char letter : transitionName) keyword += static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    return keyword;
}

void TransitionUtils::EnableKeyword(std::vector<std::string>& keywords, std::string_view transitionName) {
    // At most one transition stays in the list. "Wave" leaves DIALOGUE_TRANSITION_WAVE; the
    // default leaves none at all.
    std::erase_if(keywords, [](const std::string& keyword) { return keyword.starts_with(KeywordPrefix); });
    if (!SameIgnoringCase(transitionName, DefaultTransition)) keywords.push_back(ToShaderKeyword(transitionName));
}

}  // namespace Game
