#pragma once

#include <string>

namespace poker::popup {

// The kinds of notice; each is the name of its picture.
struct PromptIcon {
    static constexpr const char* INFO = "prompt_iconInfo";
    static constexpr const char* ERROR = "prompt_iconError";
    static constexpr const char* WARNING = "prompt_iconWarning";
    static constexpr const char* CONFIRM = "prompt_iconConfirm";
    static bool isValid(std::string_view type);
};

// Short notices at the edge of the screen.
class IPromptManager {
public:
    virtual ~IPromptManager() = default;
    virtual void showPrompt(const std::string& text, const std::string& icon) = 0;
};

} // namespace poker::popup
