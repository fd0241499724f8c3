#pragma once

#include "kernel/Object.h"

namespace poker {

// A member that an injector fills. It knows its neighbours, so that an object can be filled again and
// emptied.
class InjectionPoint {
public:
    InjectionPoint(const InjectionPoint&) = delete;
    InjectionPoint& operator=(const InjectionPoint&) = delete;

protected:
    InjectionPoint() noexcept;
    virtual ~InjectionPoint() = default;

    // Fills the point at once when an injector is making the object: its constructor may use it.
    void fillNow();

private:
    friend class Injector;
    virtual void fill(Injector& injector, TypeId requester) = 0;
    virtual void empty() noexcept = 0;

    InjectionPoint* next_;
};

} // namespace poker
