#pragma once

#include "connection/messaging/Request.h"
#include "kernel/Promise.h"

namespace poker::connection {

// Each provider operation answers with one of these: say who is to hear of it, then execute.
//
//     provider->getMobileVersion()
//         .addResponder<AppVersionContract>({bind(this, &C::onVersion), bind(this, &C::onError)})
//         .timeOut(5)
//         .execute();
class RequestBuilder {
public:
    explicit RequestBuilder(Ref<Request> request) : request_(std::move(request)) {}

    // The answer is read as what the handlers take: all the same class. A processor, if any, comes first.
    template <class T = Json>
    RequestBuilder& addResultHandler(Callback<const T*> handler) {
        return addAnswerHandler(ResultClass::of<T>(), Operation::typed<T>(std::move(handler)));
    }
    // The same for whoever knows the class only at run time.
    RequestBuilder& addAnswerHandler(const ResultClass& answerClass, Callback<const Any&> handler) {
        if (!request_->processor_) request_->setResultClass(answerClass);
        request_->results_.add(std::move(handler));
        return *this;
    }
    RequestBuilder& addErrorHandler(Callback<const OperationError&> handler) {
        request_->errors_.add(std::move(handler));
        return *this;
    }
    RequestBuilder& addTimeOutHandler(Callback<> handler) {
        request_->timeOuts_.add(std::move(handler));
        return *this;
    }
    template <class T = Json>
    RequestBuilder& addResponder(const Responder<T>& responder) {
        if (responder.onResult) addResultHandler<T>(responder.onResult);
        if (responder.onError) addErrorHandler(responder.onError);
        if (responder.onTimeOut) addTimeOutHandler(responder.onTimeOut);
        return *this;
    }
    // Turns the answer into what the handlers get; what it throws fails the request.
    template <class T, class F>
    RequestBuilder& setResultProcessor(F process) {
        request_->resultClass_ = ResultClass::of<T>();
        request_->processor_ = [process](const Any& value) { return Any(process(value.template find<T>())); };
        return *this;
    }

    RequestBuilder& delay(double seconds) {
        request_->delaySeconds_ = seconds;
        return *this;
    }
    RequestBuilder& timeOut(double seconds) {
        request_->timeOutSeconds_ = seconds;
        return *this;
    }
    // A request that isn't disposable can be executed again after it has ended.
    RequestBuilder& isDisposable(bool value) {
        request_->isDisposable_ = value;
        return *this;
    }

    // For a request that its owner executes itself.
    const Ref<Request>& request() const noexcept { return request_; }
    Ref<Request> execute() {
        request_->execute();
        return request_;
    }

private:
    Ref<Request> request_;
};

class ListenerBuilder {
public:
    explicit ListenerBuilder(Ref<Listener> listener) : listener_(std::move(listener)) {}

    // All handlers of a listener take the same class. A method says itself which:
    //
    //     provider->chipsTipListener().addResultHandler(bind(&game, &PokerGameModel::onTipsChipsPlayer))
    //         .execute();
    template <class T = Json>
    ListenerBuilder& addResultHandler(Callback<const T*> handler) {
        if (!listener_->processor_) listener_->setResultClass(ResultClass::of<T>());
        listener_->results_.add(Operation::typed<T>(std::move(handler)));
        return *this;
    }
    template <class T = Json>
    ListenerBuilder& removeResultHandler(Callback<const T*> handler) {
        listener_->results_.remove(Operation::typed<T>(std::move(handler)));
        return *this;
    }
    template <class Owner, class Base, class T>
    ListenerBuilder& addResultHandler(BoundMethod<Owner, void (Base::*)(const T*)> handler) {
        return addResultHandler<T>(Callback<const T*>(handler));
    }
    template <class Owner, class Base, class T>
    ListenerBuilder& removeResultHandler(BoundMethod<Owner, void (Base::*)(const T*)> handler) {
        return removeResultHandler<T>(Callback<const T*>(handler));
    }
    // All who share the listener get what one processor makes: the same function may be set again, no other.
    template <class T, class F>
    ListenerBuilder& setResultProcessor(F process) {
        const void* id = typeId<F>();
        if constexpr (std::is_pointer_v<F>) id = reinterpret_cast<const void*>(process);
        if (listener_->processorId_ == id) return *this;
        if (listener_->processorId_) throw Error("Result processor already added");
        listener_->setResultClass(ResultClass::of<T>());
        listener_->processorId_ = id;
        listener_->processor_ = [process](const Any& value) {
            return Any(process(value.template find<T>()));
        };
        return *this;
    }
    // Hears first of the pushes that came before anybody listened.
    ListenerBuilder& fromCache(bool value = false) {
        listener_->fromCache_ = value;
        return *this;
    }
    ListenerBuilder& delay(double seconds) {
        listener_->delaySeconds_ = seconds;
        return *this;
    }

    Ref<Listener> execute() {
        const Ref<Listener> listener = listener_;
        listener->execute();
        return listener;
    }
    void destroy() { listener_->destroy(); }

private:
    Ref<Listener> listener_;
};

class Provider;

class TopicBuilder {
public:
    using Run = void (Provider::*)(const Ref<TopicOperation>&);
    TopicBuilder(Ref<Provider> provider, Run run, std::string topic)
        : provider_(std::move(provider)), run_(run), operation_(make<TopicOperation>(std::move(topic))) {}

    TopicBuilder& addResultHandler(Callback<const std::string&> handler) {
        operation_->completed.add(std::move(handler));
        return *this;
    }
    TopicBuilder& addErrorHandler(Callback<const OperationError&> handler) {
        operation_->failed.add(std::move(handler));
        return *this;
    }
    void execute();
    // A topic that is subscribed already counts as a success, without its name.
    Promise<Text> executeAsPromise();

private:
    Ref<Provider> provider_;
    Run run_;
    Ref<TopicOperation> operation_;
};

} // namespace poker::connection
