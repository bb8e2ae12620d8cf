// What the game offers one player at a fitting moment. He finds the moment; the server only says what is in the pack.
#include "Game/Server/DataModels/Campaign.h"

#include <map>

#include "Engine/Data/TextTree.h"
#include "GameServer/Server.h"
#include "GameServer/Service.h"

namespace GameServer {

static const std::map<std::string, GetCampaignProductResult>& Campaigns() {
    static const auto campaigns = [] {
        std::map<std::string, GetCampaignProductResult> read;
        Engine::TextTree tree = Engine::TextTree::Load(BesideProgram("Campaigns.txt"));
        for (const Engine::TextLine& line : tree.Lines())
            Engine::FromText(line, 1, static_cast<CampaignConfig&>(read[line.Words.front()]));
        tree.LogErrors();
        return read;
    }();
    return campaigns;
}

REGISTER(Answers(ServerHttpApi::GetCampaignProduct, [](Call&, const GetCampaignProductRequest& request) {
    auto campaign = Campaigns().find(request.CampaignName);
    if (campaign == Campaigns().end()) throw Refusal(ServerErrorCodes::EventNotExistOrInactive, "no such campaign");
    return campaign->second;
}));

}  // namespace GameServer
