// Puts what a translator has written in one go, `KEY "words"` on each line, below its English texts.
#pragma once

#include <string>
#include <vector>

// Of the sources in this folder. Returns what was wrong, with file and line; nothing is written then.
std::vector<std::string> AddTranslations(const std::string& language, const std::string& file);
