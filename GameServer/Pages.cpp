// Small pages for a browser, in place of the store's and the community's own, until settings name those.
#include "Engine/Data/Format.h"
#include "Engine/Data/TextTree.h"
#include "GameServer/HttpListener.h"
#include "GameServer/Service.h"
#include "GameServer/Translations.h"

namespace GameServer {
namespace {

// Writes the five characters that mean something in HTML as their numbers, so "<" becomes "&#60;".
// This serves text between tags as well as quoted attributes.
std::string Escaped(const std::string& text) {
    std::string safe;
    for (char c : text) {
        if (std::string_view("<>&\"'").find(c) == std::string_view::npos)
            safe += c;
        else
            safe += "&#" + std::to_string(c) + ";";
    }
    return safe;
}

// The pages' words, in the language that the browser prefers.
struct PageTexts {
    std::string Language;
    // Only a reference: what it points to has to outlive this struct. TextsOf takes it from a map
    // that lives as long as the program.
    const Engine::TextLine& Words;
};
PageTexts TextsOf(const std::string& page, const WebRequest& request) {
    // Read when the first page is asked for, then kept. A page that the map lacks makes at()
    // throw, so Store, Community, Stranger and Invitation all need their words.
    static const std::map<std::string, Words> pages = ReadAllWords("Pages");
    const Words& words = pages.at(page);
    const std::string language = LanguageFor(request.Languages, words);
    return {language, In(language, words)};
}

// Puts title and text in as they stand, which lets Invitation pass markup of its own. Whoever
// calls it escapes the words first.
WebReply Page(const std::string& language, const std::string& title, const std::string& text) {
    return {.Body = "<!doctype html><html lang=" + language +
                    "><meta charset=utf-8><meta name=viewport content='width=device-width'><title>" + title +
                    "</title><body style='background:#ffd98a;font-family:Quicksand,sans-serif;color:#7a4522;text-align:center'>"
                    "<div style='max-width:32em;margin:15vh auto;padding:2em;background:#fffaf0;border:4px solid #c27a3c;"
                    "border-radius:2em'><h1>" +
                    title + "</h1><p>" + text + "</p></div>",
            .Type = "text/html; charset=utf-8"};
}
WebReply Page(const std::string& name, const WebRequest& request) {
    const auto [language, words] = TextsOf(name, request);
    return Page(language, Escaped(words.Word(1)), Escaped(words.Word(2)));
}

// Where an invitation leads. A phone that came here by ./phone plays on the spot; on a computer, a friend is a second game.
WebReply Invitation(Call& call, const WebRequest& request) {
    const std::string inviter = request.Query.starts_with("label=") ? request.Query.substr(6) : "";
    // Three outcomes: no such player gives no value and leads to the Stranger page; a player
    // without a name gives an empty string and the heading without one; otherwise the name goes
    // into the heading.
    auto name = call.Data.First<std::string>("SELECT ifnull(DisplayName, '') FROM players WHERE Id = ?", inviter);
    if (!name) return Page("Stranger", request);
    const auto [language, words] = TextsOf("Invitation", request);
    // The name is filled in before escaping, so that its characters are escaped too. The text
    // closes the paragraph that Page opened and ends by opening another, which keeps the tags
    // paired. The link begins hidden; under /online/ the script shows it and hides the
    // instructions instead.
    return Page(language, Escaped(name->empty() ? words.Word(2) : Engine::Format(words.Word(1), *name)),
                "<a id=play hidden style='font-size:2em;color:#2f7d17' href='/?label=" + inviter + "'>" +
                    Escaped(words.Word(3)) + "</a></p><p id=how>" + Escaped(words.Word(4)) +
                    "<br><code>./play --data FOLDER --setting InstallReferrer=" + inviter +
                    "</code></p><script>if (location.pathname.startsWith('/online/')) "
                    "[play.hidden, how.hidden] = [false, true]</script><p>");
}

REGISTER(Place{"/pages/", [](Call& call, WebRequest& request) -> WebReply {
                   // Seven is the length of "/pages/".
                   std::string name = request.Path.substr(7);
                   if (name == "store") return Page("Store", request);
                   if (name == "community") return Page("Community", request);
                   if (name == "invitation") return Invitation(call, request);
                   return {.Code = 404};
               }});

}  // namespace
}  // namespace GameServer
