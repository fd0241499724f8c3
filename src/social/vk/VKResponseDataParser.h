#pragma once

#include "social/api/IApiRequest.h"

namespace poker::social {

struct VKResponseDataParser final : Object, IResponseDataParser {
    static constexpr int OPERATION_DENIED_BY_USER = 10007;
    Json parse(const Json& answer) const override;
};

// The id of a post on the player's wall.
struct VKWallPostResponseDataParser final : Object, IResponseDataParser {
    Json parse(const Json& answer) const override;
};

// The number of an order.
struct VKShowOrderBoxResponseDataParser final : Object, IResponseDataParser {
    Json parse(const Json& answer) const override;
};

} // namespace poker::social
