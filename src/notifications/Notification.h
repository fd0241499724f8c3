#pragma once

#include "kernel/Any.h"
#include "kernel/Signal.h"

namespace poker::notifications {

// An item of the player's inbox. It keeps what it was made with; what it says and does, the inbox knows by
// its type (src/inbox/InboxItems.cpp).
class Notification : public Object {
public:
    // Whether it may have a button that shares it.
    bool shareButtonAvailable = false;
    // While it is being shared, the button gives way to a loading bar.
    bool isShareButtonEnabled() const noexcept { return isShareButtonEnabled_; }
    void setShareButtonEnabled(bool isEnabled) {
        isShareButtonEnabled_ = isEnabled;
        changed.dispatch();
    }

    // Something that it shows has changed: views read it again.
    Signal<> changed;

    // It has left the list.
    virtual void onRemove() {}
    // Whether it is the one that the key stands for; each type has keys of its own.
    virtual bool compareTo(const Any&) const { return false; }
    // Takes in a new item of the same type, which then isn't listed.
    virtual bool merge(const Notification&) { return false; }

private:
    bool isShareButtonEnabled_ = true;
};

// One that tells how often it has happened.
class CountedNotification : public Notification {
public:
    int count() const noexcept { return count_; }

    bool merge(const Notification& next) override {
        if (!isSameAs(next)) return false;
        ++count_;
        changed.dispatch();
        return true;
    }

protected:
    virtual bool isSameAs(const Notification& next) const = 0;

private:
    int count_ = 1;
};

} // namespace poker::notifications
