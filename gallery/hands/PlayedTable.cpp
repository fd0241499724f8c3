/*
 * Plays a written hand on the game's own screen, against a server in the same process. The
 * constructor starts the server, wires the application, connects the two by a ServerLine, fills
 * the seats and opens the table after a delay. Then the server's messages drive everything:
 * onStage() sees each state of the table and, if somebody is on turn, queues move(), which reads
 * the next word of the script. For a guest it tells the dealer; for the person at the screen it
 * presses keys, and the client's requests go back through ServerLine.
 */
#include "hands/PlayedTable.h"

#include <algorithm>
#include <cstdio>
#include <functional>

#include "GalleryTheme.h"
#include "GameServer.h"
#include "MediaServer.h"
#include "application/Features.h"
#include "assets/pictures/IImageService.h"
#include "connection/ConnectionService.h"
#include "connection/messaging/IProviderClient.h"
#include "connection/providers/BillingProvider.h"
#include "connection/providers/ChatProvider.h"
#include "connection/providers/GameProvider.h"
#include "connection/providers/MediaProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "display/Photo.h"
#include "display/Touch.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/scrambling/Scrambling.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "game/PokerGameModel.h"
#include "game/flow/CreateGameCommand.h"
#include "game/flow/LeaveGameCommand.h"
#include "game/panel/ActionPanelViews.h"
#include "game/screen/GameView.h"
#include "game/view/IGameObjectDescriptor.h"
#include "operations/Operations.h"
#include "player/gifts/GiftsService.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserVIPModel.h"
#include "popup/CloseViewManager.h"
#include "popup/PopupManager.h"
#include "popup/PopupRootContainer.h"
#include "runtime/Files.h"
#include "runtime/ProgramFiles.h"
#include "support/Seen.h"
#include "support/TestPrompts.h"
#include "support/TestStage.h"
#include "tables/CashDealer.h"

namespace poker::gallery {

namespace {

constexpr int TABLE = 7001;
constexpr int FINGER = 77;
// Much longer than the 150 milliseconds that press() holds a key, so one touch has ended before
// the next begins.
constexpr double THINKING = 1.2; // seconds

std::string pictures() {
    return programFile("../server/pictures").string();
}

// From the files that the local server gives out.
struct ServedPictures final : Object, assets::IImageService {
    // Cuts the address after "/assets", seven characters, and keeps the slash: "/assets/a/b.png"
    // is read from "/a/b.png" in the pictures folder. An address without "/assets/" and a file
    // that cannot be read both end as an error. The listener is called before load() returns.
    void load(const Text& url, assets::ILoadImageListener& listener, const assets::ImageData& data,
              int) override {
        const std::string address(url);
        const auto path = address.find("/assets/");
        const auto file = path == std::string::npos ? Maybe<std::string>()
                                                    : readFile(pictures() + address.substr(path + 7));
        if (!file) return listener.onLoadImageError(make<Error>("no picture " + address), data);
        listener.onLoadImageComplete(Texture::fromBitmap(readPhoto(*file, 256).bitmap), data);
    }
    // Nothing is ever under way here, since load() has finished when it returns.
    void cancel(const Text&, const assets::ILoadImageListener&) override {}
    void releaseTexture(const Ref<Texture>&) override {}
};

struct ErrorOutput final : Object, ILogTarget {
    void log(std::string_view source, LogLevel, std::uint32_t, const Any& message,
             std::span<const Any> params) override {
        std::string line = std::string(source) + ": " + message.text();
        for (const Any& param : params)
            line += " | " + param.text();
        std::fprintf(stderr, "%s\n", line.c_str());
    }
};

} // namespace

// What a broker would carry. The server's operations are asked after the turn, as its answers would come
// then.
class ServerLine final : public Object, public connection::IProviderClient {
public:
    // answer() goes through these five providers by name, so one that is added here has to be
    // named there too.
    ServerLine(connection::ConnectionService& connection, server::GameServer& server, server::Player& me)
        : connection_(&connection), server_(server), me_(me) {
        connection.addProvider(make<connection::GameProvider>());
        connection.addProvider(make<connection::PokerUserProvider>());
        connection.addProvider(make<connection::ChatProvider>());
        connection.addProvider(make<connection::BillingProvider>());
        connection.addProvider(make<connection::MediaProvider>());
        connection.client = Ref<IProviderClient>(this);
    }

    // Reaches the client if it has subscribed to the topic; without a topic, always.
    void push(const std::string& topic, const std::string& provider, int key, const Json& body) {
        if (!topic.empty() && std::ranges::find(topics_, topic) == topics_.end()) return;
        // The topic is checked and the body turned into text now, but delivered in a later turn.
        // Changes to the body after this call do not reach the client, and unsubscribing in
        // between does not hold the message back.
        Loop::current().post(bind(this, [this, topic, provider, key, text = toJson(body)] {
            if (const auto heard = connection_->getProvider(provider))
                heard->onMessage({.headers = Json::object({{"method_name", key}})}, text, Text(topic));
        }));
    }

private:
    void send(const Ref<connection::Request>& request) override {
        Loop::current().post(bind(this, [this, request] { answer(*request); }));
    }
    // Runs the server operation whose method and destination both match, then hands the result to
    // the provider with that destination. If none matches, the client gets the status "error" and
    // an empty answer.
    void answer(const connection::Request& request) {
        const server::Request asked{.destination = request.destination(),
                                    .method = std::string(request.headers().getHeader("method_name").text()),
                                    .correlationId = request.correlationID(),
                                    .body = request.message()};
        Json answer;
        const char* status = "error";
        for (const server::OperationRow& operation : server::GameServer::operations()) {
            if (operation.method != asked.method || operation.destination != asked.destination) continue;
            Loop::current().guard([&] {
                answer = operation.run({server_, asked, &me_});
                // Set after run() has returned, so an operation that breaks off leaves "error"
                // standing.
                status = "ok";
            });
        }
        // The constructor added all five, so they are used without the check that push() makes.
        // The correlation id lets the client find the request that this answers.
        for (const char* name :
             {"GameProvider", "PokerUserProvider", "ChatProvider", "BillingProvider", "MediaProvider"}) {
            const auto provider = connection_->getProvider(name);
            if (provider->destination() != asked.destination) continue;
            provider->onMessage(
                {.headers = Json::object({{"status", status}}), .correlationId = asked.correlationId},
                toJson(answer), {});
        }
    }
    void subscribe(const Ref<connection::TopicOperation>& topic) override {
        // Noted and confirmed at once, so a message pushed right after this gets through.
        topics_.push_back(topic->destination());
        topic->onComplete();
    }
    void unSubscribe(const Ref<connection::TopicOperation>& topic) override {
        // Removes all entries of the topic, even if it was subscribed to twice.
        std::erase(topics_, topic->destination());
        topic->onComplete();
    }
    void close() override {}
    bool isConnected() const override { return true; }
    connection::SendHeaders sendHeaders() const override { return {}; }

    // Weak, because the connection is given a Ref to this line as its client; two Refs could keep
    // each other alive.
    Weak<connection::ConnectionService> connection_;
    // Plain references: the server and the player must outlive this line.
    server::GameServer& server_;
    server::Player& me_;
    std::vector<std::string> topics_;
};

// moves_ reads from hand_, so hand_ has to be declared before it in the class; the order written
// here does not decide that.
PlayedTable::PlayedTable(GpuStage& stage, RecordedHand hand)
    : stage_(stage), hand_(std::move(hand)), moves_(hand_.moves) {
    server::GameServer::Settings settings;
    settings.broker.port = settings.httpPort = 0;
    settings.picturesFolder = pictures();
    settings.tables.seed = 1;
    server_ = make<server::GameServer>(settings);
    // The order is fixed: connect() needs the context that wire() fills, and seatPlayers() needs
    // me_ and line_ from connect().
    wire();
    connect();
    seatPlayers();
    // The hand counts in seconds, the loop in milliseconds.
    Loop::current().after(hand_.comesAfter * 1000, bind(this, &PlayedTable::open));
}

// The screen goes first and the context last, because the game and the mediators of the views came
// out of the context. There is no game before open() and after close().
PlayedTable::~PlayedTable() {
    screen->removeFromParent();
    if (game) game->destroy();
    context_.destroy();
}

void PlayedTable::wire() {
    Injector& to = context_.injector();
    logs_->threshold = LogLevel::ERROR;
    logs_->addTarget(make<ErrorOutput>());
    // The bus and the loggers are mapped before the features, so that whatever is created while
    // they are wired can have them.
    to.map<foundation::IZOEventDispatcher>().toValue(bus_);
    to.map<ILogger>().toProvider([logs = logs_](Injector&, TypeId requester) {
        return logs->createLogger(std::string(requester ? requester->name() : "hands"));
    });
    application::wireFeatures(context_);
    to.map<Stage>("nativeStage").toValue(make<TestStage>());
    to.map<popup::CloseViewManager>().toValue(backKey());
    to.map<popup::IPromptManager>().toValue(make<TestPrompts>());
    to.map<foundation::ILocaleUtil>().toValue(foundation::LocaleUtil::getInstance());
    to.map<assets::IImageService>().toValue(make<ServedPictures>());
    const auto properties = to.get<foundation::ApplicationProperties>();
    // The part of an address that ServedPictures looks for.
    properties->setProperty("assetAddress", "/assets/");
    // Taken from the server's own constant, so that both sides work with one value.
    properties->setProperty("mediaSecret", foundation::scramble(server::MediaServer::SECRET));
    to.get<game::IGameObjectDescriptor>()->init();
    using Clock = foundation::CurrentDateTimeUtil;
    Clock::setLogFunction({});
    Clock::restart();
    // seatPlayers() reads the same clock for the VIP end and the gift dates, so the client and the
    // server agree on what has run out.
    Clock::setServerUTCDateTime(Loop::current().wallTime());
    // Before the views are made, so that they find the map already watching the stage.
    to.get<MediatorMap>()->follow(stage_);
    view = make<game::GameView>();
    screen->addChild(view);
    // Added after the game's view and so drawn above it; the popups get it as their root.
    const auto windows = make<popup::PopupRootContainer>();
    screen->addChild(windows);
    to.get<popup::PopupManager>()->setRoot(windows);
}

void PlayedTable::connect() {
    // The server's player and the client's user model must carry the same id, "me", or the client
    // would not know its own seat.
    me_ = Ref(&server_->world.playerBySocialId("hands", "me"));
    me_->globalUserId = me_->replyQueue = "me";
    line_ = make<ServerLine>(*context_.get<connection::ConnectionService>(), *server_, *me_);
    // Comes after line_ exists, since that is what carries requests to the server.
    context_.get<player::GiftsService>()->getGiftsConfig();
    const auto user = context_.get<player::UserApplicationModel>();
    user->setGlobalUserId("me");
    user->vip().isVIP.set(hand_.isVIP);
}

// Every seat is taken, by people with what they like to show.
void PlayedTable::seatPlayers() {
    // One name for each seat, so a hand can have nine seats at most. They are short, very long,
    // wide, or in other alphabets, to try the space that a name gets.
    constexpr const char* NAMES[] = {
        "Marta",    "Константин Константинович", "Lucky Henrik", "Çağla", "Gülşen Öztürkoğlu Şahinbaş",
        "Mehmet_K", "WWWWWWWWWWWWWWWWWWWWWWWWW", "*77",          "Zoë"};
    const server::Stakes stakes{hand_.isOmaha, hand_.smallBlind};
    dealer_ = &server_->tables->openTable({.id = TABLE,
                                           .name = "Barcelona",
                                           .stakes = stakes,
                                           .buyIn = server::CashTable::smallestBuyIn(stakes),
                                           .seats = hand_.seats,
                                           .isVideo = hand_.isVideo},
                                          hand_.cards);
    // The table may come with computer players. They leave first, so that each seat is free for
    // the people below.
    for (int i = 0; i < hand_.seats; ++i) {
        if (const Ref<server::Player> computer = dealer_->table().seat(i).player) dealer_->leave(*computer);
    }
    const double now = Loop::current().wallTime();
    constexpr double DAY = 24 * 3600'000;
    for (int i = 0; i < hand_.seats; ++i) {
        const std::string id = "guest" + std::to_string(i);
        // The person at the screen already has an id from connect(); the others become "guest0",
        // "guest1" and so on by seat.
        server::Player& player = i == hand_.me ? *me_ : server_->world.playerBySocialId("hands", id);
        if (i != hand_.me) player.globalUserId = id;
        player.social = Json::object({{"nickName", NAMES[i]}});
        player.face = i + 1;
        player.experience = 700 * i * i;
        // Seats 0, 3 and 6 are VIP, until a day from now.
        player.vipEnd = i % 3 == 0 ? now + DAY : 0;
        std::vector<player::UserGiftItemContract> gifts;
        // A seat has from none to three gifts: seat 3 has three, with ids 31, 32 and 33, and seat
        // 4 has none. Ten ids to a seat keep them from meeting.
        for (int gift = 0; gift < i % 4; ++gift) {
            gifts.push_back({.id = 10 * i + gift + 1,
                             .presentId = 1 + (5 * i + gift) % server::giftKinds(),
                             .senderId = "guest0",
                             .nickname = NAMES[0],
                             .creationDate = server::isoDate(now),
                             .displayTill = server::isoDate(now + DAY)});
        }
        player.gifts.presents = gifts;
        // Stacks are written in big blinds: 100 of them at a big blind of 50 are 5000 chips, and
        // the player owns ten times that. at() throws if the hand has fewer stacks than seats.
        const server::Chips stack = hand_.stacks.at(static_cast<std::size_t>(i)) * stakes.bigBlind();
        player.chips() = static_cast<double>(10 * stack);
        dealer_->reserve(i, player);
        dealer_->sitDown(player, stack);
    }
    // Set when all are seated, so the seating itself sends nothing through the line.
    server_->tables->toTopic =
        bind(this, [this](const std::string& topic, const std::string& provider, int key, const Json& body) {
            // The script is moved on before the client hears of the state, and even if copies()
            // returns 0 and the message is lost. A greater number repeats the message; without
            // copies it goes out once.
            if (topic == dealer_->topic() && !body["game"].isNone()) onStage(body["game"]);
            for (int i = copies ? copies() : 1; i > 0; --i)
                line_->push(topic, provider, key, body);
        });
    server_->tables->toPlayer = bind(
        this, [this](const server::Player& player, const std::string& provider, int key, const Json& body) {
            // The guests have no client. The empty topic takes the message past the check for
            // subscriptions.
            if (&player == me_.get()) line_->push("", provider, key, body);
        });
}

void PlayedTable::open() {
    const auto table = make<table::TableModel>();
    table->init(dealer_->contract());
    game = context_.injector().create<game::PokerGameModel>();
    game->initGame(table);
    context_.get<DirectCommandMap>()->run<game::CreateGameCommand>(game);
}

void PlayedTable::close() {
    // Leaves by the application's own command. Without a game the destructor then skips its
    // destroy().
    context_.get<DirectCommandMap>()->run<game::DestroyCurrentPokerGameCommand>(
        payload(true).withName("ignoreLeavePlace"));
    game = nullptr;
}

// Keeps one step waiting: a new one replaces the one before, so a fresh state of the table starts
// the thinking time again.
void PlayedTable::after(double seconds, void (PlayedTable::*step)()) {
    if (next_) next_->remove();
    next_ = Loop::current().after(seconds * 1000, bind(this, step));
}

void PlayedTable::onStage(const Json& state) {
    const bool isFirst = state["roundStart"].flag() && state["currentRound"].text() == "PRE_FLOP";
    // exchange() returns false at the first deal and true at the next, so the second hand that
    // begins ends the recording, and rested is silent from then on.
    if (isFirst && std::exchange(hasBegun_, true)) isOver_ = true;
    // The client has not got this state yet, so whoever listens sees the screen as it was before
    // the round changed.
    if (!isOver_ && (state["roundStart"].flag() || state["roundEnd"].flag())) rested.dispatch();
    // A negative index means that nobody is on turn, and nothing is queued.
    if (state["activeIndex"].number() >= 0) after(THINKING, &PlayedTable::move);
}

// Whoever is on turn does what is written.
void PlayedTable::move() {
    const server::Hand& hand = *dealer_->table().hand;
    const int turn = hand.turn();
    // The turn may have passed while this step was waiting.
    if (turn < 0) return;
    std::string wish;
    // When the script has run out, everybody calls.
    if (!(moves_ >> wish)) wish = "c";
    // An extra press that does not use up the turn: "+2" presses the third key, and the next word
    // is read after another pause. One digit is read.
    if (wish[0] == '+') {
        press(keyAt(static_cast<std::size_t>(wish[1] - '0')));
        return after(THINKING, &PlayedTable::move);
    }
    if (turn == hand_.me) return useKeys(wish);
    server::Player& player = *dealer_->table().seat(turn).player;
    // At the showdown "m" hides the cards and any other word shows them, also the "c" of a script
    // that has run out.
    if (hand.round() == server::Round::SHOWDOWN) return dealer_->showCards(player, wish != "m");
    // The dealer takes an amount of chips: -1 folds, "c" is what a call costs, "a" the whole
    // stack, and other words are read as a number, such as "600".
    dealer_->act(player, wish == "f"   ? -1
                         : wish == "c" ? hand.choice().call
                         : wish == "a" ? hand.stackOf(turn)
                                       : std::stoll(wish));
}

// The first key serves "f" and "s", the second "c" and "m". Any other word is a bet, which takes
// more than one press.
void PlayedTable::useKeys(const std::string& wish) {
    if (wish == "f" || wish == "s") return press(keyAt(0));
    if (wish == "c" || wish == "m") return press(keyAt(1));
    // Kept in a member because chooseBet() may run later from a timer, which passes no arguments.
    // The script is split at spaces, so "ALL" has to stand for the label "ALL IN".
    bet_ = wish == "ALL" ? "ALL IN" : wish;
    if (!foundation::SystemUtil::isAppRuntime()) return chooseBet();
    press(keyAt(2)); // the slider opens
    after(THINKING, &PlayedTable::chooseBet);
}
void PlayedTable::chooseBet() {
    // "^75" touches the slider at three quarters of its height, which is 0.25 from the top.
    // Without the sign, the button with that label is pressed.
    if (bet_[0] == '^') {
        press(firstSeen<Slider>(*view), 1 - std::stod(bet_.substr(1)) / 100);
    } else {
        press(seenButton(*view, std::string_view(bet_)));
    }
    after(THINKING, &PlayedTable::raise);
}
// Confirms the amount. Where the slider had to be opened, this is the second press of the same
// key.
void PlayedTable::raise() {
    press(keyAt(2));
}

// Of the row that the panel shows.
Ref<Button> PlayedTable::keyAt(std::size_t index) const {
    // Without a panel, or without a row long enough, the result is null, which press() ignores.
    const auto panel = firstSeen<game::BaseActionPanelView>(*view);
    if (!panel) return nullptr;
    for (const auto& row : seen<ButtonGroup>(*panel)) {
        // Groups nested deeper in the panel are passed over; the first direct row that has such a
        // key is taken.
        if (row->parent() == panel && index < row->numButtons()) return Ref(row->buttonAt(index));
    }
    return nullptr;
}

// With a finger that stays there for a moment.
void PlayedTable::press(const Ref<DisplayObject>& object, double height) {
    // A missing key sends no touch at all, so the turn stays where it is.
    if (!object) return;
    // Fires before the finger comes down, while the screen is still at rest.
    if (!isOver_) rested.dispatch();
    // A stage that already has touches keeps them; otherwise the new processor is held in touches_
    // and reached through the stage.
    if (!stage_.touches) touches_ = make<TouchProcessor>(stage_);
    const Rectangle place = object->boundsIn(stage_);
    // In the middle across, and down by the given share of the height: 0 is the top edge, 1 the
    // bottom. The release reads finger_ again and so happens at the same point.
    finger_ = {place.x + place.width / 2, place.y + place.height * height};
    stage_.touches->press(FINGER, finger_);
    Loop::current().after(150, bind(this, [this] { stage_.touches->release(FINGER, finger_); }));
}

} // namespace poker::gallery
