#include "runtime/ProgramFiles.h"

namespace poker {

std::filesystem::path programFile(std::string_view name) {
    static const std::filesystem::path assets = [] {
        std::error_code ignored;
        const auto program = std::filesystem::read_symlink("/proc/self/exe", ignored).parent_path();
        const auto beside = program / "assets";
        return std::filesystem::exists(beside, ignored) ? beside : program.parent_path() / "assets";
    }();
    return assets / name;
}

} // namespace poker
