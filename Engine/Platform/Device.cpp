#include "Engine/Platform/Device.h"

#include <map>

namespace Engine {

Language LanguageOf(const std::string& culture) {
    using enum Language;
    static const std::map<std::string, Language> languages = {
        {"af", Afrikaans},     {"ar", Arabic},        {"eu", Basque},        {"be", Belarusian},    {"bg", Bulgarian},
        {"ca", Catalan},       {"zh", Chinese},       {"cs", Czech},         {"da", Danish},        {"nl", Dutch},
        {"en", English},       {"et", Estonian},      {"fo", Faroese},       {"fi", Finnish},       {"fr", French},
        {"de", German},        {"el", Greek},         {"he", Hebrew},        {"iw", Hebrew},        {"hu", Hungarian},
        {"is", Icelandic},     {"id", Indonesian},    {"in", Indonesian},    {"it", Italian},       {"ja", Japanese},
        {"ko", Korean},        {"lv", Latvian},       {"lt", Lithuanian},    {"no", Norwegian},     {"nb", Norwegian},
        {"nn", Norwegian},     {"pl", Polish},        {"pt", Portuguese},    {"ro", Romanian},      {"ru", Russian},
        {"sr", SerboCroatian}, {"hr", SerboCroatian}, {"bs", SerboCroatian}, {"sh", SerboCroatian}, {"sk", Slovak},
        {"sl", Slovenian},     {"es", Spanish},       {"sv", Swedish},       {"th", Thai},          {"tr", Turkish},
        {"uk", Ukrainian},     {"vi", Vietnamese}};
    size_t dash = culture.find_first_of("-_");
    auto found = languages.find(culture.substr(0, dash));
    if (found == languages.end()) return Unknown;
    if (found->second != Chinese || dash == std::string::npos) return found->second;
    std::string region = culture.substr(dash + 1);
    if (region == "TW" || region == "HK" || region == "MO" || region.starts_with("Hant")) return ChineseTraditional;
    return ChineseSimplified;
}

}  // namespace Engine
