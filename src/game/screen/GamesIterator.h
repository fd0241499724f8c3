#pragma once

#include <vector>

namespace poker::game {

// The ring of tables through which a player pages.
class GamesIterator {
public:
    // Throws an Error while the ring is empty.
    int current() const;
    void addGame(int id); // each once
    void clear();
    void next() { step(1); }
    void prev() { step(-1); }
    // Whether the table is one of the ring.
    bool moveTo(int id);

private:
    void step(int way);

    std::vector<int> games_;
    std::size_t position_ = 0;
};

} // namespace poker::game
