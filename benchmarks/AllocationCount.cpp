#include "AllocationCount.h"

#include <malloc.h>

#include <atomic>
#include <cstdlib>
#include <new>

namespace {
std::size_t count = 0;
std::atomic<std::size_t> held = 0; // other threads let go of what they were given
} // namespace

std::size_t allocationCount() {
    return count;
}
std::size_t heldMemory() {
    return held;
}

void* operator new(std::size_t size) {
    ++count;
    void* memory = std::malloc(size);
    if (!memory) throw std::bad_alloc();
    held.fetch_add(malloc_usable_size(memory), std::memory_order_relaxed);
    return memory;
}
void operator delete(void* memory) noexcept {
    held.fetch_sub(malloc_usable_size(memory), std::memory_order_relaxed);
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
    operator delete(memory);
}
