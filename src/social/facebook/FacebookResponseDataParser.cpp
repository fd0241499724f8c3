#include "social/facebook/FacebookResponseDataParser.h"

#include "foundation/errors/Errors.h"
#include "kernel/Number.h"

namespace poker::social {

namespace {

void throwErrorOf(const Json& answer, int codeOfRefusal) {
    if (answer.isNone()) throw Error("Data is null");
    if (!answer.has("error_code")) return;
    const int code = toInt32(answer["error_code"].number());
    const Text message = answer["error_message"].text();
    if (code == codeOfRefusal) throw foundation::CancelError(code, message);
    throw Error(message, code);
}

} // namespace

Json FacebookResponseDataParser::parse(const Json& answer) const {
    const Json data = parseJson(answer.text());
    if (data.isNone()) throw Error("Invalid data");
    if (data.has("error")) throw Error(data["error"]["message"].text());
    return data;
}

Json FacebookShareDialogResponseDataParser::parse(const Json& answer) const {
    if (!answer.has("post_id")) throwErrorOf(answer, OPERATION_DENIED_BY_USER);
    return answer["post_id"];
}

Json FacebookPayDialogResponseDataParser::parse(const Json& answer) const {
    if (!answer.has("status")) throwErrorOf(answer, USER_CANCELED_THE_ORDER);
    if (answer["status"].text() == "completed" && answer.has("signed_request"))
        return answer["signed_request"];
    throw Error(answer.has("status") ? "Invalid response" : "Invalid data");
}

} // namespace poker::social
