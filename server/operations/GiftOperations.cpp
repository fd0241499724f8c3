#include <algorithm>

#include "Operations.h"
#include "Progress.h"
#include "kernel/Error.h"
#include "kernel/Loop.h"
#include "kernel/Number.h"

namespace poker::server {

namespace {

constexpr int REPUTATION_GAIN = 1; // for each gift

GiftPrice priceFor(const Player& giver, int presentId) {
    const GiftPrice price = giftPriceOf(presentId);
    if (price.isForVIP && !isVIP(giver))
        throw Error("gift " + std::to_string(presentId) + " is for VIP players");
    return price;
}

// As the receiver has it from now on, and hears of it.
player::UserGiftItemContract give(const Call& call, Player& giver, Player& receiver) {
    constexpr int GIFT_RECEIVED = 1;
    constexpr double SHOWN = 24 * 3600'000;
    const Json& body = call.request.body;
    const double now = Loop::current().wallTime();
    player::UserGiftItemContract gift{.presentId = toInt32(body["presentId"].number()),
                                      .visibility = toInt32(body["visibilityType"].number()),
                                      .senderId = giver.globalUserId,
                                      .nickname = giver.nickName(),
                                      .message = body["description"].text(),
                                      .creationDate = isoDate(now),
                                      .displayTill = isoDate(now + SHOWN)};
    addGift(receiver, gift);
    receiver.isKnown = true;
    if (&giver != &receiver) count(*call.server.tables, giver, "typeSurprise");
    if (!isComputer(receiver)) call.server.notify(receiver, "PokerUserProvider", GIFT_RECEIVED, asJson(gift));
    return gift;
}

Json sendPresent(const Call& call) {
    Player& giver = signedIn(call);
    Player& receiver = known(call, "targetUserId");
    const GiftPrice price = priceFor(giver, toInt32(call.request.body["presentId"].number()));
    pay(call.server, giver, price.currency, -price.amount);
    giver.reputation += REPUTATION_GAIN;
    const auto gift = give(call, giver, receiver);
    return asJson(player::GiftSendContract{.reputationGain = REPUTATION_GAIN,
                                           .id = gift.id,
                                           .creationDate = gift.creationDate,
                                           .displayTill = gift.displayTill});
}

// To everybody else at the table; each gift has its price.
Json sendSeveralPresent(const Call& call) {
    Player& giver = signedIn(call);
    const Table& table = dealerOf(call).table();
    const GiftPrice price = priceFor(giver, toInt32(call.request.body["presentId"].number()));
    std::vector<Ref<Player>> receivers;
    for (int seat = 0; seat < table.seatCount(); ++seat) {
        const Ref<Player> player = table.seat(seat).player;
        if (player && player.get() != &giver) receivers.push_back(player);
    }
    const double total = price.amount * static_cast<double>(receivers.size());
    if (giver.balances[price.currency] < total) return Json::object({{"error", "nomoney"}});
    if (total > 0) pay(call.server, giver, price.currency, -total);
    for (const Ref<Player>& receiver : receivers)
        give(call, giver, *receiver);
    return Json::object();
}

Json deletePresent(const Call& call) {
    auto& gifts = signedIn(call).gifts.presents;
    for (const Json& id : call.request.body["userPresentIds"].items())
        std::erase_if(gifts, [&](const auto& gift) { return gift.id == toInt32(id.number()); });
    return Json::object();
}

} // namespace

bool isShown(const player::UserGiftItemContract& gift) {
    return std::string(gift.displayTill) > isoDate(Loop::current().wallTime());
}

void addGift(Player& player, player::UserGiftItemContract& gift) {
    auto& gifts = player.gifts.presents;
    gift.id = 1;
    for (const auto& other : gifts)
        gift.id = std::max(gift.id, other.id + 1);
    gifts.insert(gifts.begin(), gift);
}

const std::vector<OperationRow>& giftOperations() {
    static const std::vector<OperationRow> rows{
        {"poker_user_provider", "sendPresent", sendPresent},
        {"poker_user_provider", "sendSeveralPresent", sendSeveralPresent},
        {"poker_user_provider", "deletePresent", deletePresent},
    };
    return rows;
}

} // namespace poker::server
