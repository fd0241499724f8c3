#include "foundation/files/FileSaver.h"

#include "foundation/errors/Errors.h"
#include "kernel/Loop.h"
#include "runtime/Files.h"

namespace poker::foundation {

FileSaver::FileSaver() = default;
FileSaver::~FileSaver() = default;

void FileSaver::save(std::filesystem::path file, std::string bytes) {
    if (isDestroyed_) throw Error("not save after destroy");
    endSubscriptions();
    writer_ = nullptr;
    file_ = std::move(file);
    bytes_ = std::move(bytes);
    written_ = 0;
    Loop::current().post(bind(this, &FileSaver::writePiece));
}

void FileSaver::destroy() {
    isDestroyed_ = true;
    endSubscriptions();
    writer_ = nullptr;
    bytes_.clear();
}

void FileSaver::writePiece() {
    constexpr std::size_t PIECE = 256 << 10;
    const bool isWhole = written_ == bytes_.size();
    try {
        if (!writer_) writer_ = std::make_unique<FileWriter>(file_);
        if (isWhole) {
            writer_->finish();
        } else {
            const std::string_view piece = std::string_view(bytes_).substr(written_, PIECE);
            writer_->write(piece);
            written_ += piece.size();
        }
    } catch (const Error& error) {
        writer_ = nullptr;
        raise(ERROR, Ref<Error>(make<DataError>(error.errorID(), nullptr, error.message())));
        return;
    }
    if (isWhole) {
        writer_ = nullptr;
        raise(COMPLETE);
    } else {
        Loop::current().post(bind(this, &FileSaver::writePiece));
        raise(PROGRESS, FileProgress{static_cast<double>(bytes_.size() - written_),
                                     static_cast<double>(bytes_.size())});
    }
}

} // namespace poker::foundation
