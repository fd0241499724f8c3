#include "social/vk/VKResponseDataParser.h"

#include "foundation/errors/Errors.h"
#include "kernel/Number.h"

namespace poker::social {

using foundation::CancelError;

namespace {

Json responseOf(const Json& answer) {
    if (answer.has("response")) return answer["response"];
    if (!answer.has("error")) throw Error("Invalid data");
    const Json& error = answer["error"];
    const int code = toInt32(error["error_code"].number());
    if (code == VKResponseDataParser::OPERATION_DENIED_BY_USER)
        throw CancelError(code, error["error_msg"].text());
    throw Error(error["error_msg"].text(), code);
}

} // namespace

Json VKResponseDataParser::parse(const Json& answer) const {
    return responseOf(answer.isText() ? parseJson(answer.text()) : answer);
}

Json VKWallPostResponseDataParser::parse(const Json& answer) const {
    return responseOf(answer)["post_id"];
}

Json VKShowOrderBoxResponseDataParser::parse(const Json& answer) const {
    const Text event = answer["eventName"].text();
    if (event == "onOrderSuccess") {
        if (!answer.has("data")) throw Error("Invalid order id");
        return toInt32(answer["data"].number());
    }
    if (event == "onOrderCancel") throw CancelError();
    if (event == "onOrderFail") throw Error("Request fail", toInt32(answer["data"].number()));
    throw Error(event.isNone() ? "EventName not found" : "Invalid event name");
}

} // namespace poker::social
