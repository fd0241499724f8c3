/*
 * Replaces the global new and delete so that two shared atomic counters follow them: one counts
 * successful allocations and never falls, the other holds the usable bytes taken at the moment.
 * The functions above the operators read these counters, and one of them first runs the loop
 * through 15 seconds of its own time.
 */
#include "AllocationCount.h"

#include <malloc.h>

#include <atomic>
#include <cstdlib>
#include <new>

#include "foundation/logging/LocaleLogManager.h"
#include "support/TestLoop.h"

namespace {
std::atomic<std::size_t> count = 0;
std::atomic<std::size_t> bytes = 0;
} // namespace

std::size_t allocationCount() {
    return count;
}
std::size_t bytesInUse() {
    return bytes - poker::foundation::LocaleLogManager::getInstance()->localeCache().capacity();
}
std::size_t bytesAtRest(poker::TestLoop& loop) {
    constexpr int SECONDS = 15;
    // 150 steps of 100 ms make up the 15 seconds.
    for (int i = 0; i < 10 * SECONDS; ++i) {
        loop.advance(100);
        loop.waitFor([rounds = 0]() mutable { return ++rounds > 2; }); // the server answers in real time
    }
    return bytesInUse();
}

#ifndef __SANITIZE_ADDRESS__ // the sanitizer has operators of its own, and nothing is measured then
void* operator new(std::size_t size) {
    void* memory = std::malloc(size);
    if (!memory) throw std::bad_alloc();
    count.fetch_add(1, std::memory_order_relaxed);
    bytes.fetch_add(malloc_usable_size(memory), std::memory_order_relaxed);
    return memory;
}
void operator delete(void* memory) noexcept {
    // The size must be read before the block is freed.
    if (memory) bytes.fetch_sub(malloc_usable_size(memory), std::memory_order_relaxed);
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
    operator delete(memory);
}
#endif
