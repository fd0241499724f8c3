#include "market/billing/TellPaymentCommand.h"

#include "foundation/properties/ApplicationProperties.h"
#include "player/user/ISignedInUser.h"
#include "runtime/HttpClient.h"

namespace poker::market {

void TellPaymentCommand::execute() {
    call_ = http->send({.url = properties->getProperty("simulatedStoreLink").text(),
                        .query = {{"player", user->globalUserId()}, {"product", productId}}},
                       bind(this, [this](HttpResponse&) { end(true); }),
                       bind(this, [this](const Ref<Error>& error) {
                           logger->error("The server doesn't know of the payment for {0}: {1}",
                                         productId.get(), error->text());
                           end(false);
                       }));
}

void TellPaymentCommand::end(bool isSuccessful) {
    call_ = nullptr;
    dispatchComplete(isSuccessful);
}

} // namespace poker::market
