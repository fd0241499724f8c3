#pragma once

#include "foundation/commands/SubCommandMapping.h"

namespace poker::foundation {

// A command made of steps. Subclasses add them in prepare(), which runs when the command is made; once it is
// run, execute() comes before the first step. What a step or its guard throws is reported, and fails it.
class AbstractMacro : public AsyncCommand {
public:
    // Called once for every step that finished while the macro goes on.
    void registerProgressCallback(Callback<> callback) {
        callback.letGoOf(this);
        onProgress_ = std::move(callback);
    }

    template <class C>
    SubCommandMapping& add() {
        return append(SubCommandMapping::of<C>());
    }
    template <class C>
    SubCommandMapping& addInstance(const Ref<C>& command) {
        return append(SubCommandMapping::ofInstance(command));
    }
    template <class C>
    void remove() {
        removeStepsOf(typeId<C>());
    }
    std::size_t commandsCount() const noexcept { return steps_.size(); }

    virtual void prepare() {}
    void cancel() override;

    void postConstruct();

protected:
    using Steps = std::vector<Ref<SubCommandMapping>>;

    // A child of the injector that made the macro: what steps are offered stays in here.
    Ref<Injector> injector;

    void executeCommand(SubCommandMapping& step);
    virtual void commandCompleteHandler(bool success, const Any& data) = 0;
    const Steps& steps() const noexcept { return steps_; }
    void reportProgress() { onProgress_(); }

private:
    Ref<Command> obtain(SubCommandMapping& step);
    void finish(const SubCommandMapping& step, const Ref<Error>& fault);
    SubCommandMapping& append(Ref<SubCommandMapping> step);
    void removeStepsOf(TypeId commandClass);

    Inject<Injector> maker_;
    Callback<> onProgress_;
    Steps steps_;
};

} // namespace poker::foundation
