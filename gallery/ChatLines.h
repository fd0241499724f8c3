#pragma once

#include "Program.h"
#include "chat/ChatMessageModel.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "foundation/time/TimeUtil.h"
#include "player/user/UserApplicationModel.h"

namespace poker::gallery {

inline constexpr const char* ME = "Me";

// On which the player reads what has been said.
inline void beginEvening() {
    foundation::CurrentDateTimeUtil::setServerUTCDateTime(
        foundation::TimeUtil::parseDateFromISO8601("2026-05-17T20:16:00Z"));
    Program::get().to.get<player::UserApplicationModel>()->setGlobalUserId(ME);
}

// As the server would push it. Each third line is of the day before.
inline Ref<chat::ChatMessageModel> said(const Text& who, const Text& text, const Text& toWhom = {}) {
    static int count = 0;
    chat::ChatMessageContract line{
        .id = std::to_string(++count),
        .message = text,
        .timestamp = count % 3 == 0 ? "2026-05-16T21:15:00Z" : "2026-05-17T20:15:00Z",
        .sender = player::UserBasicContract{who, who}};
    if (!toWhom.empty()) line.receiver = player::UserBasicContract{toWhom, toWhom};
    return make<chat::ChatMessageModel>(line);
}

} // namespace poker::gallery
