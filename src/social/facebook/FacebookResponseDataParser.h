#pragma once

#include "social/api/IApiRequest.h"

namespace poker::social {

// Answers of the web address.
struct FacebookResponseDataParser final : Object, IResponseDataParser {
    Json parse(const Json& answer) const override;
};

// The id of a post, or none.
struct FacebookShareDialogResponseDataParser final : Object, IResponseDataParser {
    static constexpr int OPERATION_DENIED_BY_USER = 4201;
    Json parse(const Json& answer) const override;
};

// What Facebook has signed of an order: not for logs.
struct FacebookPayDialogResponseDataParser final : Object, IResponseDataParser {
    static constexpr int USER_CANCELED_THE_ORDER = 1383010;
    Json parse(const Json& answer) const override;
};

} // namespace poker::social
