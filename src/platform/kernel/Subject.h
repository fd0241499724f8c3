#pragma once

#include "kernel/Callback.h"

namespace poker {

// What its owner shows or steers for a while: a seat's player, a row's record, a page.
//
//     Subject player_{this};
//
//     player_.renew(); // whoever sat here before is silent, and so is his avatar's answer
//     player_.listen(*player, PokerPlayerEvent::UPDATE_BET, [=, this] { view->showBet(player->bet()); });
//     player->avatar().then(player_.bind([this](const Picture& avatar) { show(avatar); }));
//
// It is a member: its callbacks go quiet with the next renew(), and when those of its owner do.
class Subject final : public Object {
public:
    template <class T>
    explicit Subject(T* owner) : owner_(objectOf(owner)), livesWhileWaiting_(detail::LivesWhileWaiting<T>) {}

    void renew() noexcept { endSubscriptions(); }

    // For timers, promises and requests.
    template <class F>
        requires(!std::is_member_function_pointer_v<F>)
    BoundFunction<F> bind(F function) {
        return {Binding(owner_, livesWhileWaiting_, this), std::move(function)};
    }
    template <class T, class R, class... Params>
    auto bind(R (T::*method)(Params...)) {
        return bind(std::bind_front(method, &dynamic_cast<T&>(*owner_)));
    }

    template <class Dispatcher, class Name, class Handler>
    auto listen(Dispatcher& dispatcher, const Name& name, Handler handler, int priority = 0) {
        return dispatcher.listen(name, bind(std::move(handler)), priority);
    }
    template <class Signal, class Handler>
    auto listen(Signal& signal, Handler handler) {
        return signal.add(bind(std::move(handler)));
    }

private:
    Object* owner_;
    bool livesWhileWaiting_;
};

} // namespace poker
