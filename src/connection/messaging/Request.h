#pragma once

#include "connection/messaging/Operation.h"

namespace poker::connection {

// One call of a server method. It ends with an answer, a failure or a time-out.
class Request final : public Operation {
public:
    static constexpr double DEFAULT_TIME_OUT = 30;

    Request(IOperationOwner& owner, std::string correlationID, std::string destination, SendHeaders headers,
            Json message)
        : Operation(owner, std::move(correlationID)),
          destination_(std::move(destination)),
          headers_(std::move(headers)),
          message_(std::move(message)) {}

    void execute() override;
    void dispose() override;
    void onResult(const Any& value) override;
    void onError(const OperationError& error) override;

    bool isExecuting() const noexcept { return isExecuting_; }
    const std::string& destination() const noexcept { return destination_; }
    const SendHeaders& headers() const noexcept { return headers_; }
    const Json& message() const noexcept { return message_; }
    void setDelay(double seconds) noexcept { delaySeconds_ = seconds; }

    // Milliseconds between the sending and the answer; 0 after a failure.
    double totalTime() const noexcept { return totalTime_; }
    void onSent() { sentTime_ = Loop::current().time(); }
    void onAnswered() { totalTime_ = Loop::current().time() - sentTime_; }

    std::string logForm() const override;

private:
    friend class RequestBuilder;

    void run() override;
    void onTimeOut();
    void stop(bool isAnswered);
    template <class Tell>
    void finish(Tell tell);

    std::string destination_;
    SendHeaders headers_;
    Json message_;
    Signal<> timeOuts_;
    double timeOutSeconds_ = DEFAULT_TIME_OUT;
    Ref<Timer> timer_;
    bool isDisposable_ = true;
    bool isExecuting_ = false;
    double sentTime_ = 0;
    double totalTime_ = 0;
};

} // namespace poker::connection
