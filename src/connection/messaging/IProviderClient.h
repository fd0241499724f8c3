#pragma once

#include "connection/messaging/Request.h"

namespace poker::connection {

// What a provider needs of the transport. Each opening of the connection brings a new one.
class IProviderClient {
public:
    virtual ~IProviderClient() = default;

    // Publishes the request, or holds it until the reply queue is being consumed.
    virtual void send(const Ref<Request>& request) = 0;
    // Binds the reply queue to the topic, and tells the operation how it went.
    virtual void subscribe(const Ref<TopicOperation>& subscribe) = 0;
    virtual void unSubscribe(const Ref<TopicOperation>& unSubscribe) = 0;
    virtual void close() = 0;
    virtual bool isConnected() const = 0;
    // A copy of the headers that all requests share.
    virtual SendHeaders sendHeaders() const = 0;
};

} // namespace poker::connection
