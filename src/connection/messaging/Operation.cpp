#include "connection/messaging/Operation.h"

#include <cmath>

#include "foundation/text/StringUtil.h"

namespace poker::connection {

int Operation::ticksOf(double seconds) {
    return seconds >= 1 ? static_cast<int>(std::min(std::floor(seconds), 1e9)) : 0;
}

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

void Listener::onError(const OperationError& error) {
    if (IOperationOwner* provider = owner()) provider->onPushFailed(*this, error);
}

void Listener::onResult(const Any& value) {
    const Ref<Listener> self(this);
    Any result = value;
    if (process(result)) results_.dispatch(result);
}

} // namespace poker::connection
