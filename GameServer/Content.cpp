// Content to download, as it lies beside the program.
#include "Engine/Data/Files.h"
#include "GameServer/HttpListener.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

// Whatever the version and the stage before it, a file's own name tells it apart.
REGISTER(Place{"/content/", [](Call&, WebRequest& request) -> WebReply {
                   std::string name = request.Path.substr(request.Path.rfind('/') + 1);
                   if (request.Method != "GET" || name.empty() || name.starts_with('.')) return {.Code = 404};
                   std::optional<std::string> bytes = Engine::ReadFile(BesideProgram("ContentServer/" + name));
                   if (!bytes) return {.Code = 404};
                   return {.Body = std::move(*bytes), .Type = "application/octet-stream"};
               }});

}  // namespace
}  // namespace GameServer
