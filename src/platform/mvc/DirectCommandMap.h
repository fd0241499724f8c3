#pragma once

#include "mvc/Command.h"
#include "mvc/Payload.h"

namespace poker {

// Makes a command and runs it at once.
//
//     commands->run<ReturnToLobbyCommand>(payload(tableId).withName("failedTableId"));
//     commands->runBy(&InitApplicationCommandSequence::executeAfterLogout);
class DirectCommandMap : public Object {
public:
    template <class C, class... Payloads>
    Ref<C> run(Payloads&&... payloads) {
        const Ref<C> command = create<C>(std::forward<Payloads>(payloads)...);
        static_cast<Command&>(*command).run();
        return command;
    }
    // By another operation than execute().
    template <class C, class... Payloads>
    Ref<C> runBy(void (C::*operation)(), Payloads&&... payloads) {
        const Ref<C> command = create<C>(std::forward<Payloads>(payloads)...);
        command->runBy(operation);
        return command;
    }

private:
    template <class C, class... Payloads>
    Ref<C> create(Payloads&&... payloads) {
        const PayloadScope scope(*injector_, {payload(std::forward<Payloads>(payloads))...});
        return injector_->create<C>();
    }

    Inject<Injector> injector_;
};

} // namespace poker
