#include "GameServer/Words.h"

#include "Engine/Data/TextTree.h"
#include "Game/Common/BWF/BWFObjectManager.h"
#include "GameServer/Service.h"

namespace GameServer {

static BadWords& Words() {
    static auto& words = *new BadWords;
    return words;
}

void LoadWords() {
    if (!Words().Words.empty()) return;
    Engine::TextTree tree = Engine::TextTree::Load(BesideProgram("BadWords.txt"));
    for (const Engine::TextLine& line : tree.Lines()) Engine::FromText(line, 1, Words());
    tree.LogErrors();
}
void RefuseBadWords(const std::string& text) {
    if (Words().Mask(text) != text) throw Refusal(ServerErrorCodes::RequirementNotMet, "others would not like to read that");
}

}  // namespace GameServer
