#include "connection/messaging/Operation.h"

#include <cmath>

#include "foundation/text/StringUtil.h"

namespace poker::connection {

namespace {
// Waits count whole seconds: after a stall of the device an answer has its time still.
int ticksOf(double seconds) {
    return seconds >= 1 ? static_cast<int>(std::min(std::floor(seconds), 1e9)) : 0;
}
} // namespace

void Operation::execute() {
    const int ticks = ticksOf(delaySeconds_);
    if (ticks == 0) return run();
    if (IOperationOwner* provider = owner()) provider->holdDelayed(*this);
    startTimer(delay_, ticks, bind(this, &Operation::run));
}

void Operation::startTimer(Ref<Timer>& timer, int seconds, Callback<> onEnd) {
    if (!timer) timer = make<Timer>(1000);
    timer->reset();
    timer->setRepeatCount(seconds);
    timer->completed.add(std::move(onEnd));
    timer->start();
}

void Operation::run() {
    if (const Ref<IOperationOwner> provider(owner()); provider) provider->executeOperation(*this);
}

void Operation::destroy() {
    if (isDisposed_) return;
    const Ref<Operation> self(this);
    if (IOperationOwner* provider = owner()) provider->release(*this);
    dispose();
}

void Operation::dispose() {
    if (delay_) delay_->stop();
    results_.removeAll();
    errors_.removeAll();
    processor_ = nullptr;
    owner_ = nullptr;
    correlationID_.clear();
    isDisposed_ = true;
}

void Operation::onBody(const Json& headers, std::string_view body) {
    Any value;
    if (foundation::StringUtil::length(body.substr(0, 12)) > 2) {
        Ref<Error> failure;
        try {
            value = resultClass_.read ? resultClass_.read(body) : Any(parseJson(body));
        } catch (...) {
            failure = currentError();
        }
        if (failure) {
            return onError(OperationError(OperationError::FAIL_PARSE_DATA, failure->message(), headers,
                                          std::string(body)));
        }
    }
    onResult(value);
}

void Operation::setResultClass(ResultClass resultClass) {
    if (resultClass_.type && resultClass_.type != resultClass.type)
        throw Error("Result class type already added");
    resultClass_ = resultClass;
}

bool Operation::process(Any& value) {
    if (!processor_) return true;
    Ref<Error> failure;
    try {
        value = processor_(value);
    } catch (...) {
        failure = currentError();
    }
    if (failure) onError(OperationError(OperationError::ERROR_PROCESSOR, failure->message()));
    return !failure;
}

std::string Operation::logForm() const {
    return toJson(Json::object(
        {{"correlationID", correlationID_},
         {"resultClassType", resultClass_.type ? Json(std::string(resultClass_.type->name())) : Json()},
         {"delaySeconds", delaySeconds_}}));
}

void Request::execute() {
    if (isExecuting_) throw Error("Request already execute");
    isExecuting_ = true;
    Operation::execute();
}

void Request::run() {
    startTimer(timer_, std::max(1, ticksOf(timeOutSeconds_)), bind(this, &Request::onTimeOut));
    Operation::run();
}

void Request::stop(bool isAnswered) {
    isExecuting_ = false;
    if (timer_) timer_->reset();
    if (!isAnswered) sentTime_ = totalTime_ = 0;
}

// Handlers find the request out of its provider, unless it is to be sent again.
template <class Tell>
void Request::finish(Tell tell) {
    const Ref<Request> self(this);
    if (isDisposable_ && owner()) owner()->release(*this);
    tell();
    if (isDisposable_ && !isDisposed()) dispose();
}

void Request::onResult(const Any& value) {
    stop(true);
    finish([&] {
        Any result = value;
        if (process(result)) results_.dispatch(result);
    });
}

void Request::onError(const OperationError& error) {
    stop(false);
    finish([&] { errors_.dispatch(error); });
}

void Request::onTimeOut() {
    stop(false);
    finish([&] { timeOuts_.dispatch(); });
}

void Request::dispose() {
    Operation::dispose();
    if (timer_) timer_->stop();
    timeOuts_.removeAll();
    isExecuting_ = false;
}

std::string Request::logForm() const {
    return toJson(Json::object({{"base", Operation::logForm()},
                                {"methodName", headers_.getHeader(SendHeaders::METHOD_NAME)},
                                {"destination", destination_},
                                {"message", message_},
                                {"headers", headers_.getHeaders()},
                                {"timeOutSeconds", timeOutSeconds_},
                                {"disposable", isDisposable_}}));
}

void Listener::onError(const OperationError& error) {
    if (IOperationOwner* provider = owner()) provider->onPushFailed(*this, error);
}

void Listener::onResult(const Any& value) {
    const Ref<Listener> self(this);
    Any result = value;
    if (process(result)) results_.dispatch(result);
}

} // namespace poker::connection
