#include "kernel/Error.h"

namespace poker {

std::string Error::text() const {
    return std::string(classNameOf(typeid(*this))) + ": " + (message_.isNone() ? "null" : message_);
}

Ref<Error> currentError() {
    try {
        throw;
    } catch (const Error& error) {
        return error.clone();
    } catch (const std::exception& error) {
        return make<Error>(error.what());
    } catch (...) {
        return make<Error>("a value that is no error was thrown");
    }
}

} // namespace poker
