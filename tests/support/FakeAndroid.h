#pragma once

#include <map>
#include <vector>

#include "foundation/device/AndroidExtension.h"

namespace poker {

// An Android device that answers what the test says.
//
//     const auto device = make<FakeAndroid>();
//     device->answers["getAndroidID"] = "4f2a";
//     AndroidExtension::setDevice(device);
class FakeAndroid final : public Object, public foundation::IAndroidDevice {
public:
    Json call(const std::string& operation, const Text& argument) override {
        calls.push_back(argument.isNone() ? operation : operation + " " + argument);
        return answers[operation];
    }

    std::map<std::string, Json> answers;
    std::vector<std::string> calls;
};

} // namespace poker
