#pragma once

#include "foundation/commands/AbstractMacro.h"

namespace poker::foundation {

// Runs its steps one after another.
//
//     void prepare() override {
//         setAtomic(false);
//         add<DestroySngGameTableCommand>().withPayloads(game).withGuards<HasRegistrationGuard>();
//         add<CreateLobbyCommand>();
//     }
//
// Atomic (the default): every step runs, and the macro succeeds if all did. Otherwise it ends at the first
// failure, with that step's data.
class SequenceMacro : public AbstractMacro {
public:
    bool atomic() const noexcept { return isAtomic_; }
    void setAtomic(bool atomic) noexcept {
        if (!isRunning_) isAtomic_ = atomic;
    }

    void dispatchComplete(bool success, const Any& data = {}) override;
    void cancel() override;

protected:
    // What there is to do before the first step.
    void execute() override {}
    void proceed() override;
    void commandCompleteHandler(bool success, const Any& data) override;

private:
    void executeNext(const Any& data);
    void reset();

    Steps run_;
    std::size_t next_ = 0;
    bool isSuccessful_ = true;
    bool isRunning_ = false;
    bool isAtomic_ = true;
};

} // namespace poker::foundation
