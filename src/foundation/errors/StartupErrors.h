#pragma once

#include "foundation/errors/Errors.h"

namespace poker::foundation {

// What ended the start-up. The id chooses how the program reacts.
class ServerError : public ErrorKind<ServerError, foundation::DataError> {
public:
    static constexpr int SERVER_CONNECT = 1;
    static constexpr int TECHNICAL_WORK = 2;
    static constexpr int USER_GAME_BANNED = 3;
    static constexpr int INVALID_SESSION_ID = 4;
    static constexpr int REGISTER = 5;
    static constexpr int KEEP_ALIVE = 6;
    static constexpr int TIME_SHIFT = 7;
    static constexpr int VERSION_OUTDATED = 8;
    static constexpr int GET_MY_USER_INFO = 9;
    static constexpr int GET_CONFIG = 10;
    static constexpr int PLAYER_REFUSED = 11; // an answer says that his own data can't be had
    using ErrorKind::ErrorKind;
};

class SocialError : public ErrorKind<SocialError, foundation::DataError> {
public:
    static constexpr int USER_AUTH = 1;
    static constexpr int GET_MY_USER_SOCIAL = 2;
    using ErrorKind::ErrorKind;
};

class AssetsError : public ErrorKind<AssetsError, foundation::DataError> {
public:
    static constexpr int PREPARE_ASSETS_DIR = 1;
    static constexpr int CHECK_SPACE_AVAILABLE = 2;
    static constexpr int ASSETS_LOAD_ERROR = 3;
    using ErrorKind::ErrorKind;
};

} // namespace poker::foundation
