#pragma once

#include "connection/messaging/Builders.h"
#include "connection/messaging/RequestCommand.h"
#include "foundation/events/ApplicationEvent.h"
#include "kernel/EventDispatcher.h"
#include "kernel/Loop.h"
#include "kernel/Subject.h"

namespace poker::connection {

// A paid request whose answer may be lost. Before the command fails, the server is asked whether the request
// has been carried out: after a silence at once, after a lost connection in the next session. A new start of
// the program, as after a logout, cancels the command.
template <class T, class Found>
class CheckedRequestCommand : public RequestCommand<T> {
protected:
    // The question whose answer shows the outcome. The caller sets the time-out.
    virtual RequestBuilder lookUp() = 0;
    // Completes the command if the request has been carried out; returns false otherwise.
    virtual bool onFound(const Found& found) = 0;

    bool isPaid() const override { return true; }

    void dispatchUnclear() override {
        if (lookUps_ == PATIENT_TRIES) return this->dispatchComplete(false, this->failure());
        ++lookUps_;
        const Callback<const Found*> onAnswer = bind(this, [this](const Found* found) {
            this->tryAnswer([&] {
                if (!found || !onFound(*found)) lookUpLater();
            });
        });
        lookUp()
            .template addResponder<Found>({onAnswer, this->errorHandler(), this->timeOutHandler()})
            .timeOut(PATIENT_TIME_OUT)
            .execute();
    }

    void onError(const OperationError& error) override {
        if (!error.isConnectionError() && lookUps_ == 0) return RequestCommand<T>::onError(error);
        this->logger->warn("The outcome is not known yet: {0}", error.text());
        error.isConnectionError() ? awaitSession() : lookUpLater();
    }

private:
    // A slow server may still carry out the request.
    void lookUpLater() {
        if (lookUps_ == PATIENT_TRIES) return dispatchUnclear();
        awaitSession();
        Loop::current().after(1000 * PATIENT_TIME_OUT, session_.bind([this] {
            session_.renew();
            dispatchUnclear();
        }));
    }

    void awaitSession() {
        using foundation::ApplicationEvent;
        session_.listen(*bus, ApplicationEvent::RECONNECT_COMPLETE, [this] {
            session_.renew();
            lookUps_ = 0;
            dispatchUnclear();
        });
        // The next player may be another one.
        session_.listen(*bus, ApplicationEvent::CREATE_PRELOADER, [this] { this->cancel(); });
    }

    Inject<EventDispatcher> bus;
    Subject session_{this}; // what ends the wait for the next look-up
    int lookUps_ = 0;       // in this session
};

} // namespace poker::connection
