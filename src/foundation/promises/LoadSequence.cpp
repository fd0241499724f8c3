#include "foundation/promises/LoadSequence.h"

namespace poker::foundation {

Promise<> LoadSequence::run() {
    next();
    return end_->promise();
}

void LoadSequence::next() {
    try {
        while (!life_.isEnded()) {
            if (position_ == steps_.size()) return end_->resolve();
            if (Promise<> load = steps_[position_++]()) {
                const Ref<LoadSequence> self(this);
                load.then(unowned([self] { self->next(); }),
                          unowned([self](const Ref<Error>& error) { self->end_->reject(error); }));
                return;
            }
        }
    } catch (...) {
        end_->reject(currentError());
    }
}

} // namespace poker::foundation
