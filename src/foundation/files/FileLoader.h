#pragma once

#include <filesystem>
#include <memory>

#include "kernel/Callback.h"
#include "kernel/Error.h"

namespace poker {
class FileReader;
}

namespace poker::foundation {

// Reads a whole file, a piece each turn, so that frames go on meanwhile.
class FileLoader final : public Object {
public:
    FileLoader();
    ~FileLoader() override;

    // The bytes may be moved out. A file that is missing or doesn't open is told before this returns.
    void load(const std::filesystem::path& file, Callback<std::string&> onComplete,
              Callback<const Ref<Error>&> onError);
    // Nobody is called any more.
    void destroy();

private:
    void readPiece();

    std::unique_ptr<FileReader> reader_;
    std::string bytes_;
    Callback<std::string&> onComplete_;
    Callback<const Ref<Error>&> onError_;
};

} // namespace poker::foundation
