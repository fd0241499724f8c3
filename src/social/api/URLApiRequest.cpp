#include "social/api/URLApiRequest.h"

namespace poker::social {

URLApiRequest::URLApiRequest(std::string destination, const std::string& method,
                             std::vector<HttpField> variables)
    : request_{.url = std::move(destination)} {
    if (method == "POST") {
        request_.headers = {{"Content-Type", "application/x-www-form-urlencoded"}};
        request_.body = formOf(variables);
    } else {
        request_.query = std::move(variables);
    }
}

void URLApiRequest::execute() {
    if (call_) throw Error("URLApiRequest already execute");
    call_ = http_->send(request_, bind(this, &URLApiRequest::onAnswer), bind(this, &URLApiRequest::onError));
}

Promise<Json> URLApiRequest::executeWithPromise() {
    execute();
    return outcome_->promise();
}

void URLApiRequest::onAnswer(const HttpResponse& response) {
    settle(response.body);
    onEnd_();
}

void URLApiRequest::onError(const Ref<Error>& error) {
    outcome_->reject(
        reworded(*error, "data: " + std::to_string(error->errorID()) + ", text: " + error->what()));
    onEnd_();
}

Ref<URLApiRequest> APIManager::appendRequest(Ref<URLApiRequest> request) {
    request->http_ = http_;
    request->onEnd_ = bind(this, [this, request = request.get()] {
        std::erase_if(requests_, [=](const auto& other) { return other.get() == request; });
    });
    requests_.push_back(request);
    return request;
}

} // namespace poker::social
