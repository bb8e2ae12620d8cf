// Who this installation is to the servers. One wrong character in its file would make the player somebody else, so the
// id stands in it twice, and so it does in a copy beside it.
#pragma once

#include <string>

namespace Engine {

std::string InstallationId(const std::string& folder);  // made at the first start

}  // namespace Engine
