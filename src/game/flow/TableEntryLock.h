#pragma once

#include "mvc/Injector.h"

namespace poker::game {

// Keeps the player from entering two tables at once. Whoever enters, leaves or restores one closes it until
// his end, and a logout until the next player is in. What is asked for meanwhile is dropped.
class TableEntryLock final : public Object {
public:
    void close() noexcept { isOpen_ = false; }
    void open() noexcept { isOpen_ = true; }
    bool isOpen() const noexcept { return isOpen_; }

private:
    bool isOpen_ = true;
};

// Comes before all other guards: they may tell the player why he can't go.
class TableEntryIsOpenGuard final : public Object {
public:
    bool approve() const { return lock->isOpen(); }

private:
    Inject<TableEntryLock> lock;
};

} // namespace poker::game
