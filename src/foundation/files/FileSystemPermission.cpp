#include "foundation/files/FileSystemPermission.h"

#include "runtime/Permission.h"

namespace poker::foundation {

namespace {

// The player is asked a moment after the call, so that what led to it can still be drawn.
constexpr double DELAY_BEFORE_ASKING = 100;

class Request final : public Object {
public:
    Request() {
        permission_->answered.addOnce(bind(this, &Request::onAnswer));
        Loop::current().after(DELAY_BEFORE_ASKING, bind(this, &Request::ask));
    }
    const Ref<PromiseSignal<Text>> signal = make<PromiseSignal<Text>>();

private:
    void ask() {
        try {
            permission_->request();
        } catch (...) { // the device won't ask: no answer comes
        }
    }
    void onAnswer();

    Ref<Permission> permission_ = Permission::ofFiles();
};

Ref<Request> pending;

void Request::onAnswer() {
    pending = nullptr; // a listener may ask again
    signal->dispatch(permission_->status());
    signal->removeAll();
}

} // namespace

bool FileSystemPermission::isPermissionGranted() {
    return Permission::ofFiles()->status() == PermissionStatus::GRANTED;
}

Ref<PromiseSignal<Text>> FileSystemPermission::requestPermission() {
    if (!pending) {
        if (isPermissionGranted()) {
            const auto granted = make<PromiseSignal<Text>>();
            granted->dispatch(PermissionStatus::GRANTED);
            return granted;
        }
        pending = make<Request>();
    }
    return pending->signal;
}

void FileSystemPermission::removeRequestPermissionListener(const Callback<Text>& listener) {
    if (pending) pending->signal->remove(listener);
}

} // namespace poker::foundation
