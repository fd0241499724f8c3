#pragma once

#include "foundation/tracking/IErrorTracker.h"
#include "kernel/Object.h"

namespace poker {
class HostingPage;
}

namespace poker::foundation {

// Reports through functions of the hosting page.
class WebRavenTracker final : public Object, public IErrorTracker {
public:
    // Throws an Error outside a web page.
    WebRavenTracker(std::string environment, std::string release);

    std::string apiKey() const override { return apiKey_; }
    void setApiKey(std::string key) override { apiKey_ = std::move(key); }
    void install() override;
    void setUserValue(std::string_view field, const Json& value) override;
    void log(const std::string& message) override;
    void dispose() override {}

private:
    Ref<HostingPage> page_;
    std::string environment_;
    std::string release_;
    std::string apiKey_;
    Json user_ = Json::object();
};

} // namespace poker::foundation
