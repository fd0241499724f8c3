#include "foundation/files/Application.h"

#include "foundation/errors/Errors.h"
#include "foundation/platform/SystemUtil.h"
#include "kernel/Json.h"
#include "kernel/Number.h"
#include "runtime/Capabilities.h"

namespace poker::foundation {

namespace {

constexpr const char* RUNTIME_PREFIX = "app.";

const Capabilities& applicationRuntime() {
    if (!SystemUtil::isAppRuntime()) throw EnvironmentError(EnvironmentError::ONLY_APP_RUNTIME);
    return Capabilities::current();
}

} // namespace

std::string Application::applicationID() {
    return applicationRuntime().applicationID;
}

std::string Application::applicationIDWithRuntimePrefix() {
    return RUNTIME_PREFIX + applicationID();
}

std::string Application::versionNumber() {
    return applicationRuntime().applicationVersion;
}

int Application::versionCode() {
    const std::string version = versionNumber();
    int code = 0;
    int weight = 1'000'000;
    for (std::size_t start = 0; start <= version.size(); weight /= 1000) {
        if (weight == 0) throw Error("Invalid versionNumber: " + version);
        const std::size_t end = std::min(version.find('.', start), version.size());
        code += weight * toInt32(Json(version.substr(start, end - start)).number());
        start = end + 1;
    }
    return code;
}

} // namespace poker::foundation
