#pragma once

#include "runtime/HostingPage.h"

namespace poker {

// A web page around the program that remembers what was called, as "function [arguments]".
class TestPage final : public HostingPage {
public:
    explicit TestPage(Parameters given = {}) { parameters = std::move(given); }
    Json call(std::string_view function, const std::vector<Json>& arguments) override {
        calls.push_back(std::string(function) + " " + toJson(Json(arguments)));
        return {};
    }
    std::vector<std::string> calls;
};

} // namespace poker
