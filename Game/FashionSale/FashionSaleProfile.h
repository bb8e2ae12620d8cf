// The fashion sale: for some days the clothing shop also sells clothes that the event server has chosen.
#pragma once

#include <vector>

#include "Game/Activity/BaseActivity.h"

namespace Game {

class FashionSaleProfile : public ServerActivity {
public:
    FashionSaleProfile();
    std::vector<int> ClothingIds;  // outfits too

    ActivityStatus GetStatus() const override;
    int QueryRemainTime() const;                          // whole seconds while it is on, else 0
    std::vector<int> QueryMarketableClothingIds() const;  // those whose art is on the device
    // The town announces it once in a run, to whoever lacks something of it.
    bool CheckAutoOpenPreviewWindow() const;
    void SetPreviewWindowIsShowed() {
        _previewWindowIsShowed = true;
        ChangeAutoOpenWindow(false);
    }
    std::vector<Reward> TakeUncollected() override { return {}; }  // it only sells

protected:
    void UpdateLocalData(const InGameEvent& event) override;
    void ClearTempData() override;
    void ClearProfileData() override;

private:
    bool _previewWindowIsShowed = false;

    CLASS(FashionSaleProfile, ServerActivity, ClothingIds)
};

}  // namespace Game
