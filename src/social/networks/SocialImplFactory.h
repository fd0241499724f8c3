#pragma once

#include "mvc/Injector.h"
#include "social/ISocial.h"

namespace poker::social {

struct SocialImplFactory {
    // A way to sign in by its name, "VK" say, as this device does it. Throws an Error when it can't.
    static Ref<ISocial> getSocialInstanceByNetType(const std::string& netType, Injector& injector);
};

} // namespace poker::social
