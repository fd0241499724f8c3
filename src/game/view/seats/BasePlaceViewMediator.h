#pragma once

#include "game/PokerGameModel.h"
#include "mvc/Mediator.h"

namespace poker::game {

// Follows one seat of a table, and whoever sits there. What subclasses listen to on the player goes through
// playerEvents_.
class BasePlaceViewMediator : public Mediator {
public:
    void initialize() override { addCreatePokerGameListener(); }

protected:
    // Which event announces the table; it is answered by onCreatePokerGameHandler.
    virtual void addCreatePokerGameListener() = 0;
    virtual int index() const = 0;

    void onCreatePokerGameHandler(const Ref<PokerGameModel>& game);
    virtual void initPokerGameModel() {}
    virtual void onPlaceReserved() { bindPlayer(); }
    virtual void onTakePlace() { bindPlayer(); }
    virtual void onFreePlace() { clearPlayer(); }
    virtual void updateDealer() {}
    // player_ is new.
    virtual void initPlayer() {}
    virtual void clearPlayer();

    Ref<PokerGameModel> game_;
    Ref<PlaceModel> place_;
    Ref<PokerPlayerModel> player_;
    Subject playerEvents_{this};

private:
    void initPlaceModel();
    void bindPlayer();
};

} // namespace poker::game
