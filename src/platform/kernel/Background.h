#pragma once

#include <functional>
#include <memory>

#include "kernel/Callback.h"

namespace poker {

// Runs work that takes long (decoding, packing) beside the loop, and calls back in a turn of its own.
//
// The work runs on another thread: it may use nothing but values of its own. Objects of the kernel belong to
// the loop.
template <class Result>
void inBackground(std::function<Result()> work, Callback<const Result&> done);

namespace detail {
void runInBackground(std::function<void()> work, Callback<> done);
}

template <class Result>
void inBackground(std::function<Result()> work, Callback<const Result&> done) {
    auto result = std::make_shared<Result>();
    detail::runInBackground([work = std::move(work), result] { *result = work(); },
                            unowned([done = std::move(done), result] { done(*result); }));
}

} // namespace poker
