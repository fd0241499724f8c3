#pragma once

#include <functional>
#include <memory>

#include "kernel/Callback.h"
#include "kernel/Error.h"

namespace poker {

// Runs work that takes long (decoding, packing) beside the loop, and calls back in a turn of its own.
//
// The work runs on another thread: it may use nothing but values of its own. Objects of the kernel belong to
// the loop. What the work throws goes to `failed`; without one, the loop reports the error as uncaught.
template <class Result>
void inBackground(std::function<Result()> work, Callback<const Result&> done,
                  Callback<const Ref<Error>&> failed = {});

// The same for streams: one piece after the other, as they were given, and nothing else comes between them.
template <class Result>
void inOrder(std::function<Result()> work, Callback<const Result&> done);

namespace detail {
enum class Lane { ANY, STREAMS };
void runInBackground(Lane lane, std::function<void()> work, Callback<> done,
                     Callback<const Ref<Error>&> failed);

template <class Result>
void runInBackground(Lane lane, std::function<Result()> work, Callback<const Result&> done,
                     Callback<const Ref<Error>&> failed) {
    auto result = std::make_shared<Result>();
    runInBackground(
        lane, [work = std::move(work), result] { *result = work(); },
        unowned([done = std::move(done), result] { done(*result); }), std::move(failed));
}
} // namespace detail

template <class Result>
void inBackground(std::function<Result()> work, Callback<const Result&> done,
                  Callback<const Ref<Error>&> failed) {
    detail::runInBackground(detail::Lane::ANY, std::move(work), std::move(done), std::move(failed));
}

template <class Result>
void inOrder(std::function<Result()> work, Callback<const Result&> done) {
    detail::runInBackground(detail::Lane::STREAMS, std::move(work), std::move(done), {});
}

} // namespace poker
