#include "runtime/Toast.h"

#include <string>

#include "kernel/Trace.h"

namespace poker {

namespace {

class DesktopToast final : public Toast {
public:
    void show(std::string_view text) override { trace("Toast: " + std::string(text)); }
};

} // namespace

Ref<Toast>& Toast::current() {
    static Ref<Toast> toast = make<DesktopToast>();
    return toast;
}

} // namespace poker
