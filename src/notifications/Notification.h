#pragma once

#include "kernel/Any.h"

namespace poker::notifications {

// An item of the player's inbox. It keeps what it was made with, and reads its texts from that.
class Notification : public Object {
public:
    // Whether it has a button that shares it.
    bool shareButtonAvailable = false;
    bool isShareButtonEnabled = true;

    // The language has changed.
    virtual void onUpdate() {}
    // It has left the list.
    virtual void onRemove() {}
    // Whether it is the one that the key stands for; each type has keys of its own.
    virtual bool compareTo(const Any&) const { return false; }
    // Takes in a new item of the same type, which then isn't listed.
    virtual bool merge(const Notification&) { return false; }
};

} // namespace poker::notifications
