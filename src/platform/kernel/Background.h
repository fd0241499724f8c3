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

// The same for streams: one piece after the other, as they were given, and nothing else comes between them.
template <class Result>
void inOrder(std::function<Result()> work, Callback<const Result&> done);

namespace detail {
enum class Lane { ANY, STREAMS };
void runInBackground(Lane lane, std::function<void()> work, Callback<> done);

template <class Result>
void runInBackground(Lane lane, std::function<Result()> work, Callback<const Result&> done) {
    auto result = std::make_shared<Result>();
    runInBackground(
        lane, [work = std::move(work), result] { *result = work(); },
        unowned([done = std::move(done), result] { done(*result); }));
}
} // namespace detail

template <class Result>
void inBackground(std::function<Result()> work, Callback<const Result&> done) {
    detail::runInBackground(detail::Lane::ANY, std::move(work), std::move(done));
}

template <class Result>
void inOrder(std::function<Result()> work, Callback<const Result&> done) {
    detail::runInBackground(detail::Lane::STREAMS, std::move(work), std::move(done));
}

} // namespace poker
