#pragma once

#include <map>

#include "game/view/seats/BasePlaceViewMediator.h"
#include "game/view/seats/PlaceView.h"
#include "popup/Windows.h"

namespace poker::assets {
class ResourceService;
}
namespace poker::player {
struct UserGiftItemModel;
}

namespace poker::game {

class SeatGift;

// Shows what the player in a seat has been given, each gift once its picture is there. A tap opens it.
class PlayerGiftsMediator final : public BasePlaceViewMediator {
public:
    void initialize() override;
    void destroy() override { clearPlayer(); }

private:
    void addCreatePokerGameListener() override;
    int index() const override { return view->index(); }
    void initPlayer() override;
    void clearPlayer() override;

    void add(const Ref<player::UserGiftItemModel>& gift);
    void remove(int id);
    void removeAll();
    void open(int id);

    Inject<PlaceView> view;
    Inject<assets::ResourceService> resources;
    Inject<Injector> injector;
    Inject<popup::Window<popup::ReceivedGiftOpening>> receivedGift;
    std::map<int, Ref<SeatGift>> gifts_; // by their ids; also those that still load
};

} // namespace poker::game
