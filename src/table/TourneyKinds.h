#pragma once

#include "kernel/Text.h"

// The words that the server has for tourneys.
namespace poker::table {

struct TourneyStatus {
    static constexpr const char* REGISTRATION = "REGISTRATION";
    static constexpr const char* REGISTRATION_FINISH = "REGISTRATION_FINISH"; // play starts 2 minutes later
    static constexpr const char* TOURNEY_STARTED = "TOURNEY_STARTED";

    static bool isValid(const Text& value) {
        return value == REGISTRATION || value == REGISTRATION_FINISH || value == TOURNEY_STARTED;
    }
};

struct TourneyType {
    static constexpr const char* HEADS_UP = "HEADS_UP";
    static constexpr const char* KNOCKOUT = "KNOCKOUT";
    static constexpr const char* CLASSIC = "CLASSIC";
    static constexpr const char* TIME_LIMIT = "TIME_LIMIT";
    static constexpr const char* DOUBLE = "DOUBLE";

    static bool isValid(const Text& value);
};

struct TourneyIconTextureName {
    // Throws an Error when it is no TourneyType.
    static const char* getByType(const Text& tourneyType);
};

// How a registration ended: all but the first are refusals.
struct TourneyRegisterStatus {
    static constexpr const char* OK_STATUS = "OK";
    static constexpr const char* ERROR_TOURNEY_STARTED = "TOURNEY_STARTED";
    static constexpr const char* ERROR_REGISTRATION_FINISH = "REGISTRATION_FINISH";
    static constexpr const char* ERROR_ALREADY_REGISTER = "ALREADY_REGISTER";
};

} // namespace poker::table
