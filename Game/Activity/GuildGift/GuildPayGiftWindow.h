// The three guild packs side by side: what the buyer gets, and what his guild gets with it.
#pragma once

#include "Game/Common/UI/UIWindowView.h"
#include "Game/Engine.h"

namespace Game {

struct GuildPack;
struct Reward;

class GuildPayGiftWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(GuildPayGiftWindow)

private:
    void ShowTimeLeft();
};

class GuildGiftCard : public UIComponent {
public:
    void Initialize(const GuildPack& pack, Callback bought);

private:
    void ShowGifts(std::string_view side, int bundleId);
    void RefreshRemainPurchasableNumber();
    Task<> BuyPack();

    const GuildPack* _pack = nullptr;
    Callback _bought;
    bool _isBuying = false;
};

}  // namespace Game
