// What the town itself writes to players, in the languages that have a file of their own: Translations.French.txt has a
// heading for each of the server's text files and below it a line for each text, as it stands there.
#pragma once

#include <map>
#include <string>

#include "Engine/Data/TextTree.h"

namespace GameServer {

// By the language's code, as games send it: "FR". The words of a line begin with the text's name.
std::map<std::string, Engine::TextLine> TranslationsOf(const std::string& heading, const std::string& name);

}  // namespace GameServer
