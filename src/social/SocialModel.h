#pragma once

#include <string>
#include <vector>

#include "mvc/Injector.h"

namespace poker::foundation {
class ApplicationProperties;
}

namespace poker::social {

// The ways of signing in that this device offers, in the order of their buttons. Worked out once.
class SocialModel : public Object {
public:
    SocialModel();
    const std::vector<std::string>& authTypes() const noexcept { return types_; }

private:
    Inject<foundation::ApplicationProperties> properties;
    std::vector<std::string> types_;
};

} // namespace poker::social
