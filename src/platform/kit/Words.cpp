#include "kit/Words.h"

#include "kit/Control.h"

namespace poker {

namespace {
std::uint32_t language = 1; // counts the changes
}

struct Words::Phrase final : Object {
    std::function<std::string()> say;
    std::string text;
    std::uint32_t language = 0;
};

Words Words::phrase(std::function<std::string()> say) {
    Words words;
    words.phrase_ = make<Phrase>();
    words.phrase_->say = std::move(say);
    return words;
}

const std::string& Words::text() const {
    if (!phrase_) return text_;
    if (phrase_->language != language) {
        phrase_->text = phrase_->say();
        phrase_->language = language;
    }
    return phrase_->text;
}

void Words::renew() {
    ++language;
    Control::redrawPhrases();
}

} // namespace poker
