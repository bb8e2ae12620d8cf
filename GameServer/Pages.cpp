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

REGISTER(Place{"/pages/", [](Call&, WebRequest& request) -> WebReply {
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
                   return {.Code = 404};
               }});

}  // namespace
}  // namespace GameServer
