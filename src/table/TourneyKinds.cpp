#include "table/TourneyKinds.h"

#include "kernel/Error.h"

namespace poker::table {

namespace {

constexpr struct {
    const char* type;
    const char* icon;
} TYPES[] = {
    {TourneyType::HEADS_UP, "notificationTourney_icon_HeadsUp"},
    {TourneyType::KNOCKOUT, "notificationTourney_icon_Knockout"},
    {TourneyType::CLASSIC, "notificationTourney_icon_Classic"},
    {TourneyType::TIME_LIMIT, "notificationTourney_icon_TimeLimit"},
    {TourneyType::DOUBLE, "notificationTourney_icon_Double"},
};

const char* findIcon(const Text& tourneyType) {
    for (const auto& [type, icon] : TYPES) {
        if (tourneyType == type) return icon;
    }
    return nullptr;
}

} // namespace

bool TourneyType::isValid(const Text& value) {
    return findIcon(value) != nullptr;
}

const char* TourneyIconTextureName::getByType(const Text& tourneyType) {
    if (const char* icon = findIcon(tourneyType)) return icon;
    throw Error("Invalid tourney type: " + tourneyType);
}

} // namespace poker::table
