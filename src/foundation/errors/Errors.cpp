#include "foundation/errors/Errors.h"

namespace poker::foundation {

std::string DataError::text() const {
    return std::string(qualifiedNameOf(typeid(*this))) + "(errorID: " + std::to_string(errorID()) +
           ", message: " + (message().isNone() ? "null" : message()) + ", data: " + data_.json() + ")";
}

} // namespace poker::foundation
