#include "mvc/Payload.h"

namespace poker {

PayloadScope::PayloadScope(Injector& injector, const std::vector<Payload>& payloads, Object* ownClass)
    : injector_(injector), outerOwnClass_(injector.offeredObject_) {
    for (const Payload& payload : payloads) {
        covered_.emplace_back(payload.key, injector.takeMapping(payload.key));
        injector.mapValue(payload.key, payload.value);
    }
    if (ownClass) injector.offeredObject_ = ownClass;
}

PayloadScope::~PayloadScope() {
    injector_.offeredObject_ = outerOwnClass_;
    for (auto covered = covered_.rbegin(); covered != covered_.rend(); ++covered) {
        injector_.putMapping(covered->first, covered->second);
    }
}

} // namespace poker
