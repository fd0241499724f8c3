#pragma once

#include "connection/messaging/OperationError.h"

namespace poker::connection {

// What becomes of a request, for its caller: one of the three is called. The answer is none when its body was
// empty.
//
//     users->getMobileVersion({bind(this, &C::onVersion), bind(this, &C::onError)}, 5);
template <class T = Json>
struct Responder {
    Callback<const T*> onResult;
    Callback<const OperationError&> onError;
    Callback<> onTimeOut;
};

} // namespace poker::connection
