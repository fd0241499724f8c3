#include "game/screen/GamesIterator.h"

#include <algorithm>

#include "kernel/Error.h"

namespace poker::game {

int GamesIterator::current() const {
    if (games_.empty()) throw Error("Empty ids");
    return games_[position_];
}

void GamesIterator::addGame(int id) {
    if (std::find(games_.begin(), games_.end(), id) == games_.end()) games_.push_back(id);
}

void GamesIterator::clear() {
    games_.clear();
    position_ = 0;
}

bool GamesIterator::moveTo(int id) {
    const auto game = std::find(games_.begin(), games_.end(), id);
    if (game == games_.end()) return false;
    position_ = static_cast<std::size_t>(game - games_.begin());
    return true;
}

void GamesIterator::step(int way) {
    const std::size_t count = games_.size();
    if (count > 0) position_ = (position_ + (way > 0 ? 1 : count - 1)) % count;
}

} // namespace poker::game
