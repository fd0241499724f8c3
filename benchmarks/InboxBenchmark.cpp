#include <benchmark/benchmark.h>

#include "assets/AssetUtil.h"
#include "display/Animator.h"
#include "display/GpuContext.h"
#include "display/Painter.h"
#include "display/text/Fonts.h"
#include "inbox/NotificationsView.h"
#include "player/respects/RespectNotification.h"
#include "player/user/UserNotifications.h"
#include "player/user/UserProfileModel.h"
#include "player/user/UserService.h"
#include "support/TestPlayer.h"

namespace poker {
namespace {

// 1,000 items of the player's inbox on their way, per frame. Faces and amounts are among them.
void scrollingInbox(benchmark::State& state) {
    TestPlayer player;
    const auto animator = make<Animator>();
    HiddenGpu gpu;
    Painter painter;
    Fonts::get().add("benchmark", "/usr/share/fonts/truetype/open-sans/OpenSans-Semibold.ttf");
    for (const char* name : {"loading_bar", "chip_currency", "app_icon"})
        assets::AssetUtil::getInstance()->addTexture(name, Texture::fromBitmap(Bitmap(40, 40)));
    const auto service = player.get<notifications::NotificationService>();
    const auto users = player.get<player::UserService>();
    for (int i = 0; i < 500; ++i) {
        const auto user = users->getOrCreateUserBaseModel("user" + std::to_string(i));
        user->profile().nickName.set("Player number " + std::to_string(i));
        service->addNotification<player::NotificationRespectReceived>(user);
        service->addNotification<player::NotificationVisitBonus>(make<player::Currency>(0, 1000.0 * i));
    }
    const auto stage = make<GpuStage>(683, 384);
    const auto page = make<inbox::NotificationsView>();
    page->setItems(player.get<inbox::InboxItems>());
    page->addNotifications(service->notifications());
    page->setSize(444, 270);
    stage->addChild(page);
    ValidationQueue::get().validateAll();
    controls::CustomList& list = page->list();
    double position = 0;
    for (auto _ : state) {
        position = std::fmod(position + 5, list.maxVerticalScrollPosition());
        list.scrollTo(0, position);
        ValidationQueue::get().validateAll();
        painter.collect(*stage);
    }
    state.counters["way"] = list.maxVerticalScrollPosition();
    stage->removeChildren();
}
BENCHMARK(scrollingInbox);

} // namespace
} // namespace poker
