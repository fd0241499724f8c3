#pragma once

#include <limits>
#include <map>
#include <string>
#include <vector>

#include "Listener.h"

namespace poker::server {

struct HttpRequest {
    std::string path;
    std::map<std::string, std::string> query; // and the fields of a form
    std::map<std::string, std::string> cookies;
    bool isPost = false;

    std::string value(const std::string& key, const std::string& otherwise = "") const {
        const auto found = query.find(key);
        return found == query.end() ? otherwise : found->second;
    }
    // These throw an Error when it is missing, or no number.
    std::string needed(const std::string& key) const;
    double number(const std::string& key, const std::string& otherwise = "") const;
};

struct HttpResponse {
    int status = 200;
    std::string contentType = "text/plain; charset=utf-8";
    std::string body;
    std::vector<std::string> headers; // "Location: /there"

    double delay = 0;   // milliseconds; NEVER: until release()
    bool isCut = false; // the line breaks off in the middle
    static constexpr double NEVER = std::numeric_limits<double>::infinity();
};

// Answers GET requests and forms of this machine.
class HttpServer : public Object {
public:
    using Handler = std::function<HttpResponse(const HttpRequest&)>;

    // Port 0: any free one.
    HttpServer(int port, Handler handler);
    ~HttpServer() override;
    int port() const noexcept { return listener_->port(); }
    // Until then, requests wait at the door.
    void open() { listener_->open(); }
    // Sends what waits.
    void release();
    std::size_t numConnections() const noexcept { return connections_.size(); }

private:
    struct Connection;

    Handler handler_;
    Ref<Listener> listener_;
    std::map<int, Ref<Connection>> connections_; // by socket
};

} // namespace poker::server
