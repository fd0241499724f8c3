#pragma once

#include "kernel/Record.h"

namespace poker::foundation {

// What others write, as it may be shown: in one line. Blanks of all kinds and line breaks become single
// spaces; letters that can't be seen, or turn round what follows, go. What scripts and emojis need stays.
std::string oneLine(std::string_view text);

// Fields of records that hold what people write. Whatever the server sends, such a text is read as one line
// of limited length:
//
//     RECORD_FIELDS(UserBasicContract, globalUserId, personName("nickName", nickName))
inline constexpr std::size_t LONGEST_NAME = 100;    // networks have longer ones than the game
inline constexpr std::size_t LONGEST_MESSAGE = 300; // the game lets nobody write so much
template <std::size_t LONGEST>
struct WrittenText {};
void cutToLine(Text& text, std::size_t longest);

inline NamedField<WrittenText<LONGEST_NAME>> personName(std::string_view name, const Text& member) {
    return {name, reinterpret_cast<const WrittenText<LONGEST_NAME>&>(member)}; // only its place counts
}
inline NamedField<WrittenText<LONGEST_MESSAGE>> message(std::string_view name, const Text& member) {
    return {name, reinterpret_cast<const WrittenText<LONGEST_MESSAGE>&>(member)};
}

} // namespace poker::foundation

template <std::size_t LONGEST>
struct poker::detail::ValueInfoOf<poker::foundation::WrittenText<LONGEST>> {
    static constexpr ValueInfo info{
        .kind = ValueKind::TEXT,
        .clear = [](void* text) { foundation::cutToLine(*static_cast<Text*>(text), LONGEST); },
    };
};
