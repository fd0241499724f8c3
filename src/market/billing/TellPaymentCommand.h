#pragma once

#include "foundation/commands/AsyncCommand.h"
#include "mvc/ILogger.h"

namespace poker {
class HttpCall;
class HttpClient;
} // namespace poker
namespace poker::foundation {
class ApplicationProperties;
}
namespace poker::player {
class ISignedInUser;
}

namespace poker::market {

// Nobody verifies what the simulated store sells: it tells the game server itself, once.
class TellPaymentCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    void end(bool isSuccessful);

    Inject<ILogger> logger;
    Inject<HttpClient> http;
    Inject<foundation::ApplicationProperties> properties;
    Inject<player::ISignedInUser> user;
    InjectValue<Text> productId{"productId"};
    Ref<HttpCall> call_;
};

} // namespace poker::market
