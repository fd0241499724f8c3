#pragma once

#include "social/api/IApiRequest.h"

namespace poker::social {

// Calls a function of the hosting page's script, which answers later.
class ExternalApiRequest final : public IApiRequest {
public:
    explicit ExternalApiRequest(std::string requestMethod, std::vector<Json> args = {})
        : requestMethod_(std::move(requestMethod)), args_(std::move(args)) {}

    // Both throw an Error when the page can't be reached.
    void execute() override;
    Promise<Json> executeWithPromise() override;

private:
    std::string requestMethod_;
    std::vector<Json> args_;
};

} // namespace poker::social
