#pragma once

#include "display/GpuStage.h"
#include "runtime/Toast.h"

namespace poker {
class Label;
}

namespace poker::application {

// Where the system has no toasts: a line at the lower edge of the stage, one at a time.
class ScreenToast final : public Toast {
public:
    explicit ScreenToast(GpuStage& stage) : stage_(&stage) {}
    void show(std::string_view text) override;

private:
    Weak<GpuStage> stage_;
    Weak<Label> shown_;
};

} // namespace poker::application
