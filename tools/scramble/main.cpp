// Writes the stored form of the configuration values given: scramble LOGIN PASSCODE …
#include <cstdio>

#include "foundation/scrambling/Scrambling.h"

int main(int count, char** values) {
    if (count < 2) return std::fprintf(stderr, "Usage: scramble VALUE…\n"), 2;
    for (int i = 1; i < count; ++i)
        std::puts(poker::foundation::scramble(values[i]).c_str());
}
