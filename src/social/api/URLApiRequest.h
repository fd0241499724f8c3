#pragma once

#include "runtime/HttpClient.h"
#include "social/api/IApiRequest.h"

namespace poker::social {

// Asks a web address. It belongs to the manager that it is appended to, and ends with it.
class URLApiRequest final : public IApiRequest {
public:
    // The method is "GET" or "POST".
    URLApiRequest(std::string destination, const std::string& method, std::vector<HttpField> variables);

    void execute() override;
    Promise<Json> executeWithPromise() override;

private:
    friend class APIManager;
    void onAnswer(const HttpResponse& response);
    void onError(const Ref<Error>& error);

    HttpRequest request_;
    Ref<HttpClient> http_;
    Ref<HttpCall> call_;
    Callback<> onEnd_;
};

// The web requests of one sign-in: those that are still open end with it.
class APIManager final : public Object {
public:
    explicit APIManager(Ref<HttpClient> http) : http_(std::move(http)) {}
    Ref<URLApiRequest> appendRequest(Ref<URLApiRequest> request);

private:
    Ref<HttpClient> http_;
    std::vector<Ref<URLApiRequest>> requests_;
};

} // namespace poker::social
