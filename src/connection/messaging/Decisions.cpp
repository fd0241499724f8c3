#include "connection/messaging/Decisions.h"

namespace poker::connection {

void Decisions::tell(const Text& globalUserId, std::function<RequestBuilder()> request) {
    Ref<Decision>& decision = open_[globalUserId];
    if (!decision) decision = make<Decision>();
    decision->request = std::move(request);
    decision->refusals = 0;
    decision->isReplaced = decision->isOnItsWay;
    if (!decision->isOnItsWay) send(globalUserId, *decision);
}

void Decisions::tellAgain() {
    for (const auto& [globalUserId, decision] : std::map(open_))
        send(globalUserId, *decision);
}

void Decisions::send(const Text& globalUserId, Decision& decision) {
    constexpr double TIME_OUT = 10;
    decision.isOnItsWay = true;
    decision.isReplaced = false;
    decision.request()
        .addResultHandler<Json>(
            bind(&decision, [this, globalUserId, &decision] { onAnswer(globalUserId, decision, true); }))
        .addErrorHandler(bind(&decision,
                              [this, globalUserId, &decision](const OperationError& error) {
                                  if (!error.isConnectionError())
                                      return onAnswer(globalUserId, decision, false);
                                  decision.isOnItsWay = false; // until tellAgain()
                              }))
        .addTimeOutHandler(bind(&decision, [this, globalUserId, &decision] { send(globalUserId, decision); }))
        .timeOut(TIME_OUT)
        .execute();
}

void Decisions::onAnswer(const Text& globalUserId, Decision& decision, bool isAccepted) {
    constexpr int MOST_REFUSALS = 2;
    decision.isOnItsWay = false;
    const bool isFinal = isAccepted || ++decision.refusals == MOST_REFUSALS;
    if (decision.isReplaced || !isFinal) return send(globalUserId, decision);
    drop(globalUserId);
    if (!isAccepted) refused.dispatch(globalUserId);
}

} // namespace poker::connection
