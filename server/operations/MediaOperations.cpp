#include <cstdio>

#include "Cameras.h"
#include "Operations.h"
#include "foundation/scrambling/Scrambling.h"
#include "kernel/Error.h"
#include "kernel/Number.h"
#include "tables/Dealer.h"

namespace poker::server {

namespace {

Json listOf(const Cameras::Streams& streams) {
    return asJson(video::StreamContractWrapper{streams});
}

Json getStreamByPlayerIndex(const Call& call) {
    return listOf(call.server.cameras->at(dealerOf(call), toInt32(call.request.body["index"].number())));
}
Json getStreamByTableId(const Call& call) {
    return listOf(call.server.cameras->at(dealerOf(call)));
}
Json getAllActiveStreams(const Call& call) {
    return listOf(call.server.cameras->forLobby());
}

Json announceVideoStream(const Call& call) {
    call.server.cameras->announce(signedIn(call));
    return Json::object();
}

// The server's log says where its picture can be looked at.
Json claimVideoUser(const Call& call) {
    const Player& accused = known(call, "accusedId");
    const Text picture = foundation::fromBase64(std::string(call.request.body["screenshot"].text()));
    if (picture.isNone()) throw Error("a complaint without a picture");
    call.server.complaints.push_back(picture);
    std::fprintf(stderr, "[server] %s reports %s for %s: http://127.0.0.1:%d/complaints/%zu.png\n",
                 signedIn(call).nickName().c_str(), accused.nickName().c_str(),
                 call.request.body["reason"].text().c_str(), call.server.httpPort(),
                 call.server.complaints.size());
    return Json::object();
}

} // namespace

const std::vector<OperationRow>& mediaOperations() {
    static const std::vector<OperationRow> rows{
        {"media_provider", "getStreamByPlayerIndex", getStreamByPlayerIndex},
        {"media_provider", "getStreamByTableId", getStreamByTableId},
        {"media_provider", "getAllActiveStreams", getAllActiveStreams},
        {"media_provider", "announceVideoStream", announceVideoStream},
        {"media_provider", "claimVideoUser", claimVideoUser},
    };
    return rows;
}

} // namespace poker::server
