// Small pages for a browser, in place of the store's and the community's own, until settings name those.
#include "GameServer/HttpListener.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

std::string Page(const std::string& title, const std::string& text) {
    return "<!doctype html><meta charset=utf-8><meta name=viewport content='width=device-width'><title>" + title +
           "</title><body style='background:#ffd98a;font-family:Quicksand,sans-serif;color:#7a4522;text-align:center'>"
           "<div style='max-width:32em;margin:15vh auto;padding:2em;background:#fffaf0;border:4px solid #c27a3c;"
           "border-radius:2em'><h1>" +
           title + "</h1><p>" + text + "</p></div>";
}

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

// Where an invitation leads. A phone that came here by ./phone plays on the spot; on a computer, a friend is a second game.
std::string Invitation(Call& call, const std::string& query) {
    const std::string inviter = query.starts_with("label=") ? query.substr(6) : "";
    auto name = call.Data.First<std::string>("SELECT ifnull(DisplayName, '') FROM players WHERE Id = ?", inviter);
    if (!name) return Page("Gastrolume", "This invitation is from nobody we know. Come in anyway!");
    return Page((name->empty() ? "A friend" : Escaped(*name)) + " has kept you a seat",
                "<a id=play hidden style='font-size:2em;color:#2f7d17' href='/?label=" + inviter +
                    "'>Come and cook!</a></p><p id=how>A friend on this computer is a second player:<br><code>./play "
                    "--data FOLDER --setting InstallReferrer=" + inviter +
                    "</code></p><script>if (location.pathname.startsWith('/online/')) "
                    "[play.hidden, how.hidden] = [false, true]</script><p>");
}

REGISTER(Place{"/pages/", [](Call& call, WebRequest& request) -> WebReply {
                   std::string name = request.Path.substr(7);
                   if (name == "store")
                       return {.Body = Page("Gastrolume",
                                            "Five stars for the soup? The store's page will stand here. "
                                            "Thank you for coming by!"),
                               .Type = "text/html; charset=utf-8"};
                   if (name == "community")
                       return {.Body = Page("The kitchen door",
                                            "Here cooks will swap recipes and stories. Nobody is in "
                                            "yet, but the stove is warm."),
                               .Type = "text/html; charset=utf-8"};
                   if (name == "invitation")
                       return {.Body = Invitation(call, request.Query), .Type = "text/html; charset=utf-8"};
                   return {.Code = 404};
               }});

}  // namespace
}  // namespace GameServer
