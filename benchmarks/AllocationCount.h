#pragma once

#include <cstddef>

// How often the program has asked for memory.
std::size_t allocationCount();

// What it holds of it, in bytes. A driver without a GPU has its textures and last frames in memory, too: they
// come and go by tens of megabytes, and aren't counted here.
std::size_t heldMemory();
