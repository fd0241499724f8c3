#include "runtime/SaveDialog.h"

#include "runtime/Process.h"

namespace poker {

SaveDialog::SaveDialog(const std::filesystem::path& proposal, Callback<const std::filesystem::path&> onAnswer)
    : onAnswer_(std::move(onAnswer)) {
    window_ = Process::start(
        {"zenity", "--file-selection", "--save", "--confirm-overwrite", "--filename=" + proposal.string()});
    if (!window_) window_ = Process::start({"kdialog", "--getsavefilename", proposal.string()});
    if (!window_) {
        Loop::current().post(bind(this, [this, proposal] { onAnswer_(proposal); }));
        return;
    }
    window_->received.add(bind(this, [this](std::string_view bytes) { text_ += bytes; }));
    window_->ended.add(bind(this, [this] {
        if (text_.ends_with('\n')) text_.pop_back();
        onAnswer_(text_);
    }));
}

SaveDialog::~SaveDialog() = default;

} // namespace poker
