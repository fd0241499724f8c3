#pragma once

#include "player/user/UserService.h"
#include "support/TestFlows.h"
#include "support/TestWindows.h"

namespace poker {

// The same player before his screen, and all that stands behind it.
struct TestFlowWindows : TestFlows, WindowScreen {
    TestFlowWindows() : WindowScreen(session) { addPlainPictures(); }

    Ref<player::UserBaseModel> modelOf(const server::Player& player) {
        return session.get<player::UserService>()->getOrCreateUserBaseModel(player.globalUserId);
    }
};

} // namespace poker
