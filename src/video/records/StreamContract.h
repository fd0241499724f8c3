#pragma once

#include "foundation/text/OneLine.h"
#include "kernel/Number.h"

namespace poker::video {

// A media stream that a player publishes.
struct StreamContract {
    Text url; // of the media server
    Text name;
    Text token;
    Text guid; // who publishes it
    double tableId = NaN;
    int index = 0; // the publisher's seat
    Text tableName;
    Text nickname;
    Text pokerType;
    Text gameType;
    double tableMinBlind = NaN;
    bool isMobile = false;
    RECORD_FIELDS(StreamContract, url, name, token, guid, tableId, index, tableName,
                  foundation::personName("nickname", nickname), pokerType, gameType, tableMinBlind, isMobile)
};

struct StreamContractWrapper {
    List<StreamContract> streams;
    RECORD_FIELDS(StreamContractWrapper, streams)
};

} // namespace poker::video
