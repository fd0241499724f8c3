#pragma once

#include <string>
#include <string_view>

namespace poker::foundation {

// A text without what nobody may read in a log: passwords, keys, tokens, session ids. Log lines and saved
// logs pass through it by themselves; whoever puts a message body, a header table or an address into an
// error's text or on the screen calls it.
//
//     return make<OperationError>(5, headers, redacted(body));
//
// Fields are known by their names, in JSON, header tables and URL queries alike, also in a JSON text inside
// another. Their values become "***"; null and empty ones stay, for they tell something.
std::string redacted(std::string text);

// Takes this very value out as well, wherever it stands and whatever its field is called. Earlier values
// under the same name stay hidden, for an old session may still be quoted; an empty one ends them all. Values
// of less than 6 bytes are left to their fields' names: they would blot out ordinary words.
void hideInLogs(std::string_view name, std::string_view value);

} // namespace poker::foundation
