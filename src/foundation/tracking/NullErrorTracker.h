#pragma once

#include "foundation/tracking/IErrorTracker.h"
#include "kernel/Object.h"

namespace poker::foundation {

// Reports to nobody; the debug output shows what would have been sent.
class NullErrorTracker final : public Object, public IErrorTracker {
public:
    std::string apiKey() const override { return ""; }
    void setApiKey(std::string) override {}
    void install() override;
    void setUserValue(std::string_view field, const Json& value) override;
    void log(const std::string& message) override;
    void dispose() override;
};

} // namespace poker::foundation
