#pragma once

#include <cstddef>

namespace poker {
class TestLoop;
}

// How often the program has asked for memory.
std::size_t allocationCount();

// How much of it the program holds. Two things don't count: the log, which grows to four megabytes and no
// further, and what the GPU's driver takes past C++, which comes and goes by tens of megabytes.
std::size_t bytesInUse();
// The same a little later, when answers and time-outs have come to their end.
std::size_t bytesAtRest(poker::TestLoop& loop);
