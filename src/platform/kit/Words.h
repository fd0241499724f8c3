#pragma once

#include <concepts>
#include <functional>
#include <string>

#include "kernel/Object.h"

namespace poker {

// What a control says: a text as it is, or a phrase that is said anew when the language changes.
class Words {
public:
    Words() = default;
    template <class S>
        requires(std::convertible_to<S, std::string> && !std::same_as<std::remove_cvref_t<S>, Words>)
    Words(S&& text) : text_(std::forward<S>(text)) {}
    static Words phrase(std::function<std::string()> say);

    const std::string& text() const;
    operator const std::string&() const { return text(); }
    bool empty() const { return text().empty(); }
    bool isPhrase() const noexcept { return static_cast<bool>(phrase_); }
    friend bool operator==(const Words& a, const Words& b) {
        return a.phrase_ == b.phrase_ && a.text_ == b.text_;
    }

    // The phrases have changed: whoever shows some draws itself anew.
    static void renew();

private:
    struct Phrase;

    std::string text_;
    Ref<Phrase> phrase_;
};

} // namespace poker
