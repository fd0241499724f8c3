#pragma once

#include "mvc/Command.h"
#include "mvc/Payload.h"

namespace poker {

// Makes a command and runs it at once.
//
//     commands->run<LoadFriendsCommand>(deferred, payload(userId).withName("userId"));
//     commands->runBy(&InitApplicationCommandSequence::executeAfterLogout);
class DirectCommandMap : public Object {
public:
    template <class C, class... Payloads>
    Ref<C> run(Payloads&&... payloads) {
        return runBy<C>(&C::execute, std::forward<Payloads>(payloads)...);
    }
    // By another operation than execute().
    template <class C, class... Payloads>
    Ref<C> runBy(void (C::*operation)(), Payloads&&... payloads) {
        Ref<C> command;
        {
            const PayloadScope scope(*injector_, {payload(std::forward<Payloads>(payloads))...});
            command = injector_->create<C>();
        }
        (command.get()->*operation)();
        return command;
    }

private:
    Inject<Injector> injector_;
};

} // namespace poker
