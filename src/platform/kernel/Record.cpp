#include "kernel/Record.h"

namespace poker::detail {

namespace {

// The next entry of "id, named(\"smallBlinde\", minBlind), balance".
std::string_view nextName(std::string_view& names) {
    std::size_t end = 0;
    for (int depth = 0; end < names.size() && (depth > 0 || names[end] != ','); ++end)
        depth += names[end] == '(' ? 1 : names[end] == ')' ? -1 : 0;
    const std::string_view name = names.substr(0, end);
    names.remove_prefix(std::min(names.size(), names.find_first_not_of(", ", end)));
    return name;
}

std::size_t distance(const void* from, const void* to) {
    return static_cast<std::size_t>(static_cast<const char*>(to) - static_cast<const char*>(from));
}

} // namespace

void FieldLister::add(std::string_view names, std::span<const Entry> entries) {
    for (const Entry& entry : entries) {
        const std::string_view name = nextName(names);
        const std::size_t offset = distance(sample_, entry.place);
        if (!entry.base) {
            info_.fields.push_back({entry.wireName.empty() ? name : entry.wireName, offset, entry.type});
            continue;
        }
        for (FieldInfo field : entry.base->fields) {
            field.offset += offset;
            info_.fields.push_back(field);
        }
    }
}

} // namespace poker::detail
