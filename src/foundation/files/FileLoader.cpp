#include "foundation/files/FileLoader.h"

#include "kernel/Loop.h"
#include "runtime/Files.h"

namespace poker::foundation {

FileLoader::FileLoader() = default;
FileLoader::~FileLoader() = default;

void FileLoader::load(const std::filesystem::path& file, Callback<std::string&> onComplete,
                      Callback<const Ref<Error>&> onError) {
    destroy();
    std::error_code error;
    if (!std::filesystem::exists(file, error) && !error) {
        onError(make<Error>("File not exists"));
        return;
    }
    try {
        reader_ = std::make_unique<FileReader>(file);
    } catch (const Error&) {
        onError(make<Error>("Error with open file"));
        return;
    }
    onComplete_ = std::move(onComplete);
    onError_ = std::move(onError);
    Loop::current().post(bind(this, &FileLoader::readPiece));
}

void FileLoader::destroy() {
    endSubscriptions();
    reader_ = nullptr;
    bytes_.clear();
    onComplete_ = nullptr;
    onError_ = nullptr;
}

void FileLoader::readPiece() {
    Ref<Error> error;
    try {
        if (reader_->read(bytes_)) {
            Loop::current().post(bind(this, &FileLoader::readPiece));
            return;
        }
    } catch (...) {
        error = currentError();
    }
    std::string bytes = std::move(bytes_);
    const auto onComplete = onComplete_;
    const auto onError = onError_;
    destroy();
    error ? onError(error) : onComplete(bytes);
}

} // namespace poker::foundation
