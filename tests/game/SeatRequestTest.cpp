#include "game/flow/SeatRequest.h"

#include <gtest/gtest.h>

#include "connection/IKeepAliveService.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "game/PokerGameModel.h"
#include "game/flow/SeatEvents.h"
#include "support/TestPlayer.h"
#include "table/GameEvent.h"
#include "video/CameraService.h"

namespace poker::game {
namespace {

struct Camera final : video::CameraService {
    bool isCameraExists() const override { return exists; }
    bool permissionStatusGranted() const override { return isAllowed; }
    Promise<bool> requestPermission() override {
        isAllowed = isAnsweredYes;
        return CameraService::requestPermission();
    }
    bool exists = true, isAllowed = true, isAnsweredYes = false;
};

struct Line final : Object, connection::IKeepAliveService {
    double getLastAverageData(std::size_t) const override { return milliseconds; }
    double milliseconds = NaN;
};

TEST(SeatRequest, AtATableWithWebCamsWantsACameraGoodMannersAndAQuickLine) {
    struct Case {
        bool hasCamera, isAllowed, isAnsweredYes, isBanned;
        double milliseconds;
        const char* said; // none: the seat is asked for
    };
    for (const Case& row : {Case{true, true, false, false, NaN, ""},
                            {true, true, false, false, 1000, ""},
                            {true, true, false, false, 1001, "prompt.videoConnectionSitWarning"},
                            {true, true, false, true, 1001, "prompt.videoBan.reasonBannedForVideoBoard"},
                            {true, false, true, false, NaN, ""},
                            {true, false, true, false, 1001, "prompt.videoConnectionSitWarning"},
                            {true, false, false, false, NaN, "Errors.errorCameraPermission"},
                            {false, true, false, true, 1001, "Errors.errorMsgNoWebCamera"}}) {
        SCOPED_TRACE(row.said);
        foundation::LocaleUtil::getInstance()->setStringByTag(row.said, row.said);
        TestPlayer test;
        const auto camera = make<Camera>();
        camera->exists = row.hasCamera;
        camera->isAllowed = row.isAllowed;
        camera->isAnsweredYes = row.isAnsweredYes;
        const auto line = make<Line>();
        line->milliseconds = row.milliseconds;
        test.injector().map<video::CameraService>().toValue(camera);
        test.injector().map<connection::IKeepAliveService>().toValue(line);
        if (row.isBanned)
            test.user->videoBan.set(foundation::CurrentDateTimeUtil::getServerDateTime() + 1e6, "rude");

        const auto table = make<table::TableModel>();
        table->init({.id = 5, .pokerType = "HOLDEM", .gameType = "REGULAR", .video = true, .placesCount = 5});
        const auto game = test.injector().create<PokerGameModel>();
        game->initGame(table);
        std::vector<int> asked;
        test.bus().listen(table::GameEvent::ON_TAKE_PLACE,
                          unowned([&](const TakePlace& place) { asked.push_back(place.placeIndex); }));
        test.get<SeatRequest>()->sitDown(game, 3);
        test.loop.settle();
        const std::string said = test.prompts->shown.empty() ? "" : test.prompts->shown[0];
        EXPECT_EQ(said, row.said);
        EXPECT_EQ(asked, said.empty() ? std::vector{3} : std::vector<int>());
        game->destroy();
    }
}

} // namespace
} // namespace poker::game
