#pragma once

#include "game/PokerGameModel.h"

namespace poker::chat {
class ITableChat;
} // namespace poker::chat
namespace poker::connection {
class GameProvider;
class MediaProvider;
} // namespace poker::connection
namespace poker::player {
class UserService;
} // namespace poker::player
namespace poker::tourney {
class TourneyService;
} // namespace poker::tourney
namespace poker::video {
struct GamePlayerVideoBannedContract;
class IVideoBanNotice;
} // namespace poker::video

namespace poker::game {

// Connects an open table's model to the server's pushes, once its topic is subscribed.
class GameService final : public foundation::Model {
public:
    // At once: also cash tables hear of tourneys that are about to start.
    void addTourneyListeners(PokerGameModel& game);
    // When the hand is loaded.
    void addHandListeners(PokerGameModel& game);
    // When the players are loaded.
    void addPlayersListeners(PokerGameModel& game);
    void removeGameListeners(PokerGameModel& game);
    // Also ends the table's chat.
    void unSubscribeOnGameTopic(int gameTableId);

private:
    void onGamePlayerVideoBanned(const video::GamePlayerVideoBannedContract* contract);

    Inject<chat::ITableChat> chat;
    Inject<video::IVideoBanNotice> videoBans;
    Inject<connection::GameProvider, LATE> provider;
    Inject<connection::MediaProvider, LATE> media;
    Inject<player::UserService, LATE> users;
    Inject<tourney::TourneyService, LATE> tourneys;
};

} // namespace poker::game
