#pragma once

#include "foundation/models/Watched.h"
#include "kernel/Number.h"
#include "player/user/UserPart.h"

namespace poker::player {

class UserApplicationModel;

// How many respects a player has got, and how many he may still give.
class UserRespectsModel final : public UserPart {
public:
    using UserPart::UserPart;

    // NaN until they are known; the second is known of the signed-in player alone.
    double amount() const { return amount_; }
    double availableAmount() const { return availableAmount_; }
    Signal<>& amountChangeSignal() { return amount_.changed; }
    Signal<>& availableAmountChangeSignal() { return availableAmount_.changed; }

    Promise<double> getRespects(bool fromCache = true);
    Promise<double> getAvailableRespects(bool fromCache = true);

    // Each throws an Error for what is no number or below 0.
    void update(double amount);
    void updateAvailableRespectsAmount(double amount);

private:
    Inject<UserApplicationModel, LATE> user;
    foundation::Watched<double> amount_{NaN};
    foundation::Watched<double> availableAmount_{NaN};
    Load<double> load_{foundation::Rejected::FORGOTTEN};
    Load<double> availableLoad_{foundation::Rejected::FORGOTTEN};
};

} // namespace poker::player
