// What the town itself writes to players, in the languages that have a file of their own: Translations.French.txt has a
// heading for each of the server's text files and below it a line for each text, as it stands there.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "Engine/Data/TextTree.h"

namespace GameServer {

// By the language's code, as games send it: "FR". The words of a line begin with the text's name.
using Words = std::map<std::string, Engine::TextLine>;
Words TranslationsOf(const std::string& heading, const std::string& name);

// With those that stand below the text's own line, a line for each language. Everything is written in English, too.
Words ReadWords(const Engine::TextLine& line, const char* heading);
std::map<std::string, Words> ReadAllWords(const char* heading);  // of that text file beside the program, by name
const Engine::TextLine& In(const std::string& language, const Words& words);

// Of the languages that a browser asks for ("de-AT,de;q=0.9,en;q=0.8") the first that the words have.
std::string LanguageFor(std::string_view wanted, const Words& words);

}  // namespace GameServer
