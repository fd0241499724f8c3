#pragma once

#include "foundation/commands/SequenceMacro.h"
#include "mvc/ILogger.h"

namespace poker::tourney {

class SnGTourneyGameService;
class SnGTourneyModel;
struct ValidateSnGTourneyModel;

// Brings the player's registration in line with the server's: it is rebuilt, or dropped when there is none.
// When nobody answers it is dropped, too, unless the player is withdrawing.
class ValidateRegisterSnGCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void execute() override;

private:
    void onEnd(bool isSuccessful);

    Inject<ILogger> logger;
    Inject<SnGTourneyGameService> registrations;
    Ref<ValidateSnGTourneyModel> found_;
    Ref<SnGTourneyModel> before_;
};

// The same when nothing else leads the player to his table, should the tourney have begun meanwhile.
class RenewRegistrationCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;

private:
    Inject<SnGTourneyGameService> registrations;
};

class RenewOnceAnsweredCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
};

} // namespace poker::tourney
