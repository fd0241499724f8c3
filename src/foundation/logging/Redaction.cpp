#include "foundation/logging/Redaction.h"

#include <algorithm>
#include <array>
#include <map>
#include <vector>

#include "kernel/Json.h"

namespace poker::foundation {

namespace {

constexpr std::string_view MASK = "***";
constexpr std::size_t SHORTEST_HIDDEN_VALUE = 6;

// In lower case and without "_" and "-": "session_id", "sessionId" and "sessionID" are one name.
constexpr std::array<std::string_view, 18> SECRET_FIELDS{
    // the line to the game server and the sign-in
    "login", "password", "passcode", "magicid", "magicprop", "sessionid", "authkey", "sessionkey",
    // the social networks
    "token", "accesstoken", "sessionsecretkey", "secretkey", "tokenmobile",
    // the stores
    "purchasetoken", "orderid", "receipt", "receiptid", "signedrequest"};
constexpr std::size_t LONGEST_FIELD =
    std::max_element(SECRET_FIELDS.begin(), SECRET_FIELDS.end(),
                     [](auto a, auto b) { return a.size() < b.size(); }) -> size();

constexpr bool isNameCharacter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' || c == '-';
}

// Whether the name that ends before this position is a secret field's.
bool endsWithSecretField(std::string_view text) {
    std::size_t end = text.size();
    while (end > 0 && text[end - 1] == ' ')
        --end;
    if (end > 0 && text[end - 1] == '"') --end;
    while (end > 0 && text[end - 1] == '\\')
        --end;
    char name[LONGEST_FIELD]; // filled from its end
    std::size_t start = LONGEST_FIELD;
    for (; end > 0 && isNameCharacter(text[end - 1]); --end) {
        const char c = text[end - 1];
        if (c == '_' || c == '-') continue;
        if (start == 0) return false;
        name[--start] = c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
    }
    const std::string_view found(name + start, LONGEST_FIELD - start);
    return std::find(SECRET_FIELDS.begin(), SECRET_FIELDS.end(), found) != SECRET_FIELDS.end();
}

struct Range {
    std::size_t start;
    std::size_t end;
};

// What stands between the quote at this position, with the backslashes before it, and its partner.
Range quotedText(std::string_view text, std::size_t quote, std::size_t backslashes) {
    std::size_t run = 0;
    std::size_t at = quote + 1;
    for (; at < text.size() && text[at] != '\n'; ++at) {
        if (text[at] == '\\') {
            ++run;
            continue;
        }
        if (text[at] == '"') {
            if (run < backslashes) break; // the end of the text that this one is quoted in
            // Inside a quoted text, a backslash is written by as many characters as a quote.
            if ((run - backslashes) / (backslashes + 1) % 2 == 0) return {quote + 1, at - backslashes};
        }
        run = 0;
    }
    return {quote + 1, at - run};
}

// The value after a field's name and its separator.
Range valueAfter(std::string_view text, std::size_t at) {
    while (at < text.size() && text[at] == ' ')
        ++at;
    const std::size_t start = at;
    int depth = 0;
    for (std::size_t backslashes = 0; at < text.size() && text[at] != '\n'; ++at) {
        const char c = text[at];
        if (c == '\\') {
            ++backslashes;
            continue;
        }
        if (c == '"') {
            const Range quoted = quotedText(text, at, backslashes);
            if (depth == 0) return at - backslashes == start ? quoted : Range{start, at - backslashes};
            at = quoted.end + backslashes;
        } else if (c == '{' || c == '[') {
            ++depth;
        } else if (c == '}' || c == ']') {
            if (depth == 0) break;
            --depth;
        } else if (depth == 0 && (c == ',' || c == ';' || c == '&' || c == '#' || c == ' ')) {
            break;
        }
        backslashes = 0;
    }
    return {start, std::min(at, text.size())};
}

std::string withoutSecretFields(std::string text) {
    std::string result;
    std::size_t copied = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] != ':' && text[i] != '=') continue;
        if (!endsWithSecretField(std::string_view(text).substr(0, i))) continue;
        const Range value = valueAfter(text, i + 1);
        const auto found = std::string_view(text).substr(value.start, value.end - value.start);
        if (found.empty() || found == "null") continue;
        result.append(text, copied, value.start - copied).append(MASK);
        copied = value.end;
        i = value.end - 1;
    }
    if (copied == 0) return text;
    return result.append(text, copied);
}

std::string inUrl(std::string_view value) {
    constexpr std::string_view HEX = "0123456789ABCDEF";
    std::string text;
    for (const char c : value) {
        if (isNameCharacter(c) || c == '.' || c == '~') {
            text += c;
        } else {
            const auto byte = static_cast<unsigned char>(c);
            text.append({'%', HEX[byte >> 4], HEX[byte & 15]});
        }
    }
    return text;
}

// By name, each as it stands in plain text, in JSON and in a URL.
std::map<std::string, std::vector<std::string>, std::less<>>& hiddenValues() {
    static std::map<std::string, std::vector<std::string>, std::less<>> values;
    return values;
}

} // namespace

std::string redacted(std::string text) {
    for (const auto& [name, forms] : hiddenValues()) {
        for (const std::string& form : forms) {
            for (std::size_t at = 0; (at = text.find(form, at)) != std::string::npos; at += MASK.size())
                text.replace(at, form.size(), MASK);
        }
    }
    return withoutSecretFields(std::move(text));
}

void hideInLogs(std::string_view name, std::string_view value) {
    if (value.size() < SHORTEST_HIDDEN_VALUE) {
        const auto old = hiddenValues().find(name);
        if (old != hiddenValues().end()) hiddenValues().erase(old);
        return;
    }
    std::vector<std::string> forms{std::string(value)};
    const std::string json = toJson(Json(value));
    for (std::string form : {json.substr(1, json.size() - 2), inUrl(value)}) {
        if (form != value) forms.push_back(std::move(form));
    }
    hiddenValues()[std::string(name)] = std::move(forms);
}

} // namespace poker::foundation
