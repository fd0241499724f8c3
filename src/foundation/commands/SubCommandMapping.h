#pragma once

#include "foundation/commands/AsyncCommand.h"
#include "mvc/Guard.h"
#include "mvc/Payload.h"

namespace poker::foundation {

using SubCommandPayload = Payload;

// One step of a macro, and how it is to be run.
class SubCommandMapping : public Object {
public:
    using Hook = std::function<void(Injector&)>;

    // A step for a class or interface: the command is made, or taken from its mapping, when its turn comes.
    template <class C>
    static Ref<SubCommandMapping> of() {
        auto step = make<SubCommandMapping>();
        step->commandClass_ = typeId<C>();
        step->obtain_ = [](Injector& injector) { return asCommand(injector.getOrCreate<C>()); };
        step->offer_ = [](Injector&, const Ref<Command>& command) { return payload(command.as<C>()); };
        return step;
    }
    // A step for a command that exists; its dependencies are filled again on every run.
    template <class C>
    static Ref<SubCommandMapping> ofInstance(const Ref<C>& command) {
        auto step = of<C>();
        step->obtain_ = [command](Injector& injector) {
            injector.injectInto(*command);
            return asCommand(command);
        };
        return step;
    }

    // Guard classes, or functions that answer yes or no.
    template <class... Guards>
    SubCommandMapping& withGuards() {
        (guards_.push_back(guardOf<Guards>()), ...);
        return *this;
    }
    template <class... Functions>
        requires(std::is_invocable_r_v<bool, Functions> && ...)
    SubCommandMapping& withGuards(Functions... functions) {
        (guards_.push_back([functions](Injector&) { return functions(); }), ...);
        return *this;
    }
    // Classes with one operation, hook(), which may have the command injected.
    template <class... Hooks>
    SubCommandMapping& withHooks() {
        (hooks_.push_back([](Injector& injector) { injector.create<Hooks>()->hook(); }), ...);
        return *this;
    }
    template <class... Values>
    SubCommandMapping& withPayloads(Values&&... values) {
        (payloads_.push_back(payload(std::forward<Values>(values))), ...);
        return *this;
    }
    // The operation to run instead of execute(); none: the command is only made.
    template <class C>
    SubCommandMapping& withExecuteMethod(void (C::*method)()) {
        executeMethod_ = [method](Command& command) { command.runBy(method); };
        return *this;
    }
    SubCommandMapping& withExecuteMethod(std::nullptr_t) {
        executeMethod_ = nullptr;
        return *this;
    }
    // Called after the macro has reacted to the step's end, and so after the next step has started.
    SubCommandMapping& withCompleteHandler(CompleteCallback handler) {
        handler.letGoOf(macro_);
        onComplete_ = std::move(handler);
        return *this;
    }

    TypeId commandClass() const noexcept { return commandClass_; }
    void cancel() noexcept;

private:
    friend class AbstractMacro;

    template <class C>
    static Ref<Command> asCommand(const Ref<C>& object) {
        Ref<Command> command = object.template as<Command>();
        if (!command) throw Error(std::string(typeId<C>()->name()) + " is no command");
        return command;
    }

    const Object* macro_ = nullptr; // whose step it is
    TypeId commandClass_ = nullptr;
    std::function<Ref<Command>(Injector&)> obtain_;
    Payload (*offer_)(Injector&, const Ref<Command>&) = nullptr;
    std::function<void(Command&)> executeMethod_ = [](Command& command) { command.run(); };
    Ref<Command> command_; // the one obtained last, for cancelling
    std::vector<Guard> guards_;
    std::vector<Hook> hooks_;
    std::vector<Payload> payloads_;
    CompleteCallback onComplete_;
};

} // namespace poker::foundation
