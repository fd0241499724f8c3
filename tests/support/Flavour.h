#pragma once

#include "foundation/platform/EnvironmentUtil.h"

namespace poker {

// Imitates another flavour of the program for as long as it lives.
//
//     const Flavour flavour(4, "production");
class Flavour {
public:
    explicit Flavour(int edition, std::string_view releaseStage = "dev") {
        foundation::EnvironmentUtil::setInstance(make<Answers>(edition, releaseStage));
    }
    ~Flavour() { foundation::EnvironmentUtil::setInstance(nullptr); }
    Flavour(const Flavour&) = delete;
    Flavour& operator=(const Flavour&) = delete;

private:
    struct Answers final : foundation::EnvironmentUtil {
        Answers(int code, std::string_view releaseStage) : edition(code), stage(releaseStage) {}
        int readGameVersionCode() const override { return edition; }
        bool readIsProductionEnvironment() const override { return stage == "production"; }
        bool readIsTestEnvironment() const override { return stage == "test"; }
        int edition;
        std::string stage;
    };
};

} // namespace poker
