/*
 * Looks the device's language up in a fixed table and gives its two-letter code in capitals, or
 * "EN" for a language that the table lacks.
 */
#include "Game/Common/Utilities/LocaleUtils.h"

#include "Engine/Platform/Device.h"

namespace Game {

std::string LocaleUtils::Get2LetterIsoCodeFromSystemLanguage() {
    using enum Language;
    // All three kinds of Chinese give "ZH", so the code doesn't tell simplified from traditional
    // script; Localization::CodeOf does, with "ZH-TW".
    static constexpr std::pair<Language, const char*> Codes[] = {
        {Afrikaans, "AF"},
        {Arabic, "AR"},
        {Basque, "EU"},
        {Belarusian, "BY"},
        {Bulgarian, "BG"},
        {Catalan, "CA"},
        {Chinese, "ZH"},
        {Czech, "CS"},
        {Danish, "DA"},
        {Dutch, "NL"},
        {English, "EN"},
        {Estonian, "ET"},
        {Faroese, "FO"},
        {Finnish, "FI"},
        {French, "FR"},
        {German, "DE"},
        {Greek, "EL"},
        {Hebrew, "IW"},
        {Hungarian, "HU"},
        {Icelandic, "IS"},
        {Indonesian, "IN"},
        {Italian, "IT"},
        {Japanese, "JA"},
        {Korean, "KO"},
        {Latvian, "LV"},
        {Lithuanian, "LT"},
        {Norwegian, "NO"},
        {Polish, "PL"},
        {Portuguese, "PT"},
        {Romanian, "RO"},
        {Russian, "RU"},
        {SerboCroatian, "SH"},
        {Slovak, "SK"},
        {Slovenian, "SL"},
        {Spanish, "ES"},
        {Swedish, "SV"},
        {Thai, "TH"},
        {Turkish, "TR"},
        {Ukrainian, "UK"},
        {Vietnamese, "VI"},
        {ChineseSimplified, "ZH"},
        {ChineseTraditional, "ZH"},
    };
    // The first matching row wins, so a second row for the same language would have no effect.
    for (const auto& [language, code] : Codes)
        if (language == Device::Current().Language) return code;
    // Reached by any language without a row, so callers never get an empty code.
    return "EN";
}

}  // namespace Game
