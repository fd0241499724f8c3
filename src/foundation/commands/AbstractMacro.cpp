#include "foundation/commands/AbstractMacro.h"

#include "kernel/Trace.h"

namespace poker::foundation {

void SubCommandMapping::cancel() noexcept {
    try {
        if (const Ref<IAsyncCommand> running = command_.as<IAsyncCommand>()) running->cancel();
    } catch (...) {
        // the steps after it are cancelled all the same
    }
}

void AbstractMacro::postConstruct() {
    if (injector) return; // a step made by hand is injected on every run
    injector = maker_->createChild();
    prepare();
}

SubCommandMapping& AbstractMacro::append(Ref<SubCommandMapping> step) {
    step->macro_ = this;
    return *steps_.emplace_back(std::move(step));
}

void AbstractMacro::removeStepsOf(TypeId commandClass) {
    const auto count = std::erase_if(
        steps_, [&](const Ref<SubCommandMapping>& step) { return step->commandClass() == commandClass; });
    if (count > 0) trace("[Commands] deleteMapping " + std::string(commandClass->name()));
}

void AbstractMacro::cancel() {
    AsyncCommand::cancel();
    while (!steps_.empty())
        removeStepsOf(steps_.back()->commandClass());
}

void AbstractMacro::executeCommand(SubCommandMapping& step) {
    const Ref<AbstractMacro> self(this);
    const Ref<SubCommandMapping> kept(&step);
    Ref<Command> command;
    {
        const PayloadScope offered(*injector, step.payloads_);
        if (guardsApprove(step.guards_, *injector)) {
            step.command_ = command = step.obtain_(*injector);
            if (!step.hooks_.empty()) {
                const PayloadScope hooked(*injector, {step.offer_(*injector, command)});
                for (const SubCommandMapping::Hook& hook : step.hooks_)
                    hook(*injector);
            }
        }
    }
    if (!command || !step.executeMethod_) {
        commandCompleteHandler(true, {});
        return;
    }
    if (const Ref<IAsyncCommand> later = command.as<IAsyncCommand>()) {
        later->registerCompleteCallback(step.onComplete_);
        later->registerCompleteCallback(bind(this, &AbstractMacro::commandCompleteHandler));
        step.executeMethod_(*command);
    } else {
        step.executeMethod_(*command);
        commandCompleteHandler(true, {});
        step.onComplete_(true, {});
    }
}

} // namespace poker::foundation
