#pragma once

#include "foundation/commands/SequenceMacro.h"
#include "mvc/ILogger.h"

namespace poker::session {

// Everything that can be won, given and bought. Each part is needed.
class GetApplicationConfigCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;

private:
    template <class Service, class Result>
    void add(Result (Service::*load)());

    Inject<ILogger> logger;
};

} // namespace poker::session
