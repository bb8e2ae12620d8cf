/*
 * Registers the merchant as an activity along with his two windows, and fills both with the same
 * figure and words through ShowMerchant. The pack window hands its order, discount and end to
 * PackWindow, which does the rest; once paid, it also hides the merchant in the town. The preview
 * counts down by itself with SecondsLeft.
 */
#include "Game/Activity/MysteryMerchant/MysteryMerchantWindow.h"

#include <algorithm>

#include "Engine/Animation/Skeleton.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/EventWindow.h"
#include "Game/Activity/MysteryMerchant/MysteryMerchantProfile.h"
#include "Game/Activity/MysteryMerchant/MysteryMerchantRole.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MainTown/TownPopups.h"

namespace Game {

UI_CLASS(MysteryMerchantWindow);
UI_CLASS(MysteryMerchantPreviewWindow);

REGISTER(GameActivity{[] { return Handle<IActivity>(&MysteryMerchantProfile::Instance()); }});
REGISTER(EventWindow::Named(MysteryMerchantProfile::Name, OpenWindowOnline<MysteryMerchantWindow>));
REGISTER(TownPopup::When<MysteryMerchantPreviewWindow>(
    [] { return MysteryMerchantProfile::Instance().CanAutoOpenWindow(); }, 14));

static Task<> ShowMerchant(Handle<UIComponent> window) {
    // Asked once, before the loading, so that words and figure agree even if the week changes
    // meanwhile. "Tuba" gives the key MERCHANT_TUBA.
    const std::string thing = MysteryMerchantProfile::Thing(TimeKit::GetLocalTime());
    window->Need("Words")->SetText(StringUtils::GetLocalizedString(Format("MERCHANT_{0}", ToUpper(thing))));
    Handle<SceneObject> merchant = co_await UIHolder::Put("Assets/Game/MysteryMerchant/Prefabs/Figure.prefab",
                                                          window->Need("Merchant"), Vec3{1.6f, 1.6f, 1});
    if (merchant) merchant->Get<Skeleton>()->Player().SetAttachment("thing", thing);
}

static double SecondsLeft() {
    const DateTime now = TimeKit::GetLocalTime();
    // If he isn't here, the end falls back to now and gives 0. In his last minute the end may
    // already lie behind: at 22:00:30 an end of 22:00 gives -30, which is raised to 0.
    return std::max(0.0, MysteryMerchantProfile::Instance().EndDateTime(now).value_or(now) - now);
}

Task<> MysteryMerchantWindow::Initialize() {
    // Not awaited, so the window's own setup doesn't wait for the figure.
    ShowMerchant(Content()->Need<UIComponent>("RootNode")).Detach();
    return PackWindow::Initialize();
}

OfferedPack MysteryMerchantWindow::Pack() const {
    // His hours go by the device's clock, while the end is given in server time. Only the
    // remaining seconds are carried over, so a difference between the clocks doesn't change the
    // time left.
    return {.Order = MysteryMerchantProfile::Instance().Order(),
            .Discount = MysteryMerchantProfile::DisCount,
            .End = TimeKit::GetServerTimeUtc().AddSeconds(SecondsLeft())};
}

void MysteryMerchantWindow::OnPaid() {
    MysteryMerchantRole::HideAfterSale();
    PackWindow::OnPaid();
}

Task<> MysteryMerchantPreviewWindow::Initialize() {
    auto root = Content()->Need<UIComponent>("RootNode");
    ShowMerchant(root).Detach();
    ShowTimeLeft();
    Timer::Register(1, [this] { ShowTimeLeft(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    root->Need("BtnOk")->OnClick.Set(this, [this] { Close(); });
    CloseWith(root->Need<UIButton>("BtnClose"));
    // Marked on opening rather than on closing, so it doesn't return this week, however the player
    // leaves it.
    MysteryMerchantProfile::Instance().SetPreviewOpened();
    return {};
}

void MysteryMerchantPreviewWindow::ShowTimeLeft() {
    Content()->Need("RootNode/TimerText")->SetText(TimeKit::GetLeftTimeText(static_cast<int64_t>(SecondsLeft())));
}

}  // namespace Game
