#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "kernel/Any.h"
#include "kernel/Trace.h"

namespace poker::foundation {

// Spare objects of one kind, handed out again in the order in which they came back. It resets nothing and has
// no upper bound; who gives an object back asks contains() first.
//
//     Pool<Chip> chips{10};
//     Pool<PromptView> prompts{0, [this] { return makePrompt(); }};
template <class T>
class Pool {
public:
    // Makes the first objects at once.
    explicit Pool(
        std::size_t capacity, std::function<Ref<T>()> create = [] { return make<T>(); })
        : create_(std::move(create)) {
        stored_.reserve(capacity);
        while (stored_.size() < capacity)
            stored_.push_back(create_());
    }

    // The oldest spare object, or else a new one.
    Ref<T> get() {
        if (stored_.empty()) {
            if (debug) trace("[Pool]: create new instance");
            return create_();
        }
        Ref<T> object = std::move(stored_.front());
        stored_.erase(stored_.begin());
        return object;
    }
    void set(Ref<T> object) {
        if (debug) trace("[Pool]: set:" + Any(object).text());
        stored_.push_back(std::move(object));
    }

    std::size_t length() const { return stored_.size(); }
    bool contains(const Ref<T>& object) const {
        return std::find(stored_.begin(), stored_.end(), object) != stored_.end();
    }
    void clear() { stored_.clear(); }

    bool debug = false; // tells the debug output what comes and what is made

private:
    std::function<Ref<T>()> create_;
    std::vector<Ref<T>> stored_;
};

} // namespace poker::foundation
