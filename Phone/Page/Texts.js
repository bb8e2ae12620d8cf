// What the page says while the game can't speak for itself. The texts stand with the game's, as PAGE_...; `pack` puts them in.
const Texts = {}
export const language = /^zh.*(tw|hk|mo|hant)/i.test(navigator.language) ? 'zh-TW' : navigator.language.slice(0, 2)
const say = name => Texts[language]?.[`PAGE_${name}`] ?? Texts.en[`PAGE_${name}`]
export const texts = {
    again: say('AGAIN'),
    play: say('PLAY'),
    goodbye: say('GOODBYE'),
    trouble: say('TROUBLE'),
    weakNetwork: say('WEAK_NETWORK'),
    noNetwork: say('NO_NETWORK'),
    // By the error's name
    Outdated: say('OUTDATED'),
    NoModificationAllowedError: say('OTHER_WINDOW'),
    QuotaExceededError: say('FULL'),
    SecurityError: say('PRIVATE'),
}
