#include "Operations.h"

namespace poker::server {

namespace {

// No phone is reached from here; it is enough that the client has told its token.
Json updateToken(const Call& call) {
    signedIn(call);
    return Json::object();
}

} // namespace

const std::vector<OperationRow>& pushOperations() {
    static const std::vector<OperationRow> rows{{"poker_user_provider", "updateToken", updateToken}};
    return rows;
}

} // namespace poker::server
