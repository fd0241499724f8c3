#pragma once

#include "connection/messaging/Provider.h"

namespace poker::connection {

// The video streams at the tables, complaints about them, and bans.
class MediaProvider final : public Provider {
public:
    static constexpr const char* NAME = "MediaProvider";

    MediaProvider() : Provider(NAME, "media_provider") {}

    RequestBuilder getStreamByPlayerIndex(int placeNumber, int gameTableId) {
        return send("getStreamByPlayerIndex", {{"index", placeNumber}, {"gameTableId", gameTableId}});
    }
    RequestBuilder getStreamByTableId(int gameTableId) {
        return send("getStreamByTableId", {{"gameTableId", gameTableId}});
    }
    RequestBuilder getAllActiveStreams() { return send("getAllActiveStreams"); }
    RequestBuilder announceVideoStream(const Json& stream) {
        return send("announceVideoStream", {{"stream", stream}});
    }
    RequestBuilder claimVideoUser(const Text& accusedId, int boardId, const Text& reason,
                                  const Text& screenshot) {
        return send(
            "claimVideoUser",
            {{"accusedId", accusedId}, {"boardId", boardId}, {"reason", reason}, {"screenshot", screenshot}});
    }
    RequestBuilder smallBanUserAtVideoBoards(const Text& globalUserId) {
        return send("smallBanUserAtVideoBoards", {{"targetUserId", globalUserId}});
    }
    RequestBuilder forcingPlaceLeaveWithWarning(const Text& globalUserId) {
        return send("forcingPlaceLeaveWithWarning", {{"targetUserId", globalUserId}});
    }
    RequestBuilder getRandomStreamsByTables(const std::vector<int>& boards) {
        return send("getRandomStreamsByTables", {{"tables", boards}});
    }
    RequestBuilder getRandomStreamsByGameType(const Text& pokerType, const Text& gameType) {
        return send("getRandomStreamsByGameType", {{"pokerType", pokerType}, {"gameType", gameType}});
    }
    ListenerBuilder videoStreamCreatedListener() { return getListener(VIDEO_STREAM_CREATED); }
    ListenerBuilder onPlayerVideoBanned() { return getListener(PLAYER_VIDEO_BANNED); }
    ListenerBuilder bannedForVideoBoard() { return getListener(FORCE_LEAVE_PLACE); }
    ListenerBuilder cancelVideoBan() { return getListener(CANCEL_VIDEO_BAN); }
    ListenerBuilder leaveGameVideoListener() { return getListener(LEAVE_GAME_VIDEO); }
    TopicBuilder subscribeOnVideoTopic() { return subscribe("video"); }
    TopicBuilder unSubscribeOnVideoTopic() { return unSubscribe("video"); }

private:
    // What the server calls its pushes.
    enum Push {
        VIDEO_STREAM_CREATED = 1,
        PLAYER_VIDEO_BANNED = 2,
        FORCE_LEAVE_PLACE = 3,
        CANCEL_VIDEO_BAN = 4,
        LEAVE_GAME_VIDEO = 5
    };
};

} // namespace poker::connection
