#pragma once

#include "mvc/LogManager.h"

namespace poker::foundation {

// The loggers of everything that the injector doesn't make.
//
//     Ref<ILogger> logger = ApplicationLogManager::getLogger<PurchaseVerification>();
class ApplicationLogManager final : public LogManager {
public:
    static const Ref<ApplicationLogManager>& instance();

    static Ref<ILogger> getLogger(std::string source) { return instance()->createLogger(std::move(source)); }
    template <class T>
    static Ref<ILogger> getLogger() {
        return getLogger(std::string(typeId<T>()->name()));
    }
};

} // namespace poker::foundation
