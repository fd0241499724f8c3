#pragma once

#include <cstddef>

namespace poker::connection {

// How fast the server has answered lately.
class IKeepAliveService {
public:
    virtual ~IKeepAliveService() = default;
    // The mean of the last round trips in milliseconds; NaN before the first answer.
    virtual double getLastAverageData(std::size_t max) const = 0;
};

} // namespace poker::connection
