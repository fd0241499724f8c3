#pragma once

#include <vector>

#include "kernel/Object.h"
#include "popup/IPromptManager.h"

namespace poker {

// Remembers what the player was told.
struct TestPrompts : Object, popup::IPromptManager {
    void showPrompt(const std::string& text, const std::string&) override { shown.push_back(text); }
    std::vector<std::string> shown;
};

} // namespace poker
