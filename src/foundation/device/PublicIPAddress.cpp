#include "foundation/device/PublicIPAddress.h"

#include "runtime/HttpClient.h"

namespace poker::foundation {

void PublicIPAddress::getIP(const std::string& serviceUrl, Callback<const Text&> onComplete) {
    ip_ = {};
    lookup_ = http_->send({.url = serviceUrl, .maxBytes = 1000},
                          bind(this,
                               [this, onComplete](HttpResponse& response) {
                                   ip_ = response.body;
                                   onComplete(ip_);
                               }),
                          bind(this, [onComplete] { onComplete({}); }));
}

} // namespace poker::foundation
