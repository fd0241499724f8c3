#include <cmath>

#include "GameServer.h"
#include "Operations.h"
#include "kernel/Error.h"
#include "kernel/Loop.h"
#include "kernel/Number.h"

namespace poker::server {

namespace {

constexpr int MESSAGES = 5;
constexpr int VIP_DAYS = 10; // among a product's bonuses
constexpr int VIDEO_REWARD = 10'000;

// What is sold for money. An offer with "chips4" or "coins4" in its name is shown as a hit. For each price
// there are more chips than its coins are exchanged for.
struct Product {
    enum Type { DEFAULT, DOUBLE, SALE };
    std::string offer;
    int currency;
    double amount;
    double price;
    int vipDays = 0;
    int bonusCoins = 0;
    Type type = DEFAULT;
};

const std::vector<Product>& products() {
    static const std::vector<Product> all = [] {
        std::vector<Product> list{{"chips1", CHIPS, 60'000, 0.99},
                                  {"chips2", CHIPS, 250'000, 2.99},
                                  {"chips3", CHIPS, 500'000, 4.99},
                                  {"chips4", CHIPS, 1'250'000, 9.99, 1},
                                  {"chips5", CHIPS, 3'000'000, 19.99, 3},
                                  {"chips6", CHIPS, 10'000'000, 49.99, 7},
                                  {"coins1", COINS, 5, 0.99},
                                  {"coins2", COINS, 20, 2.99},
                                  {"coins3", COINS, 40, 4.99},
                                  {"coins4", COINS, 100, 9.99, 1},
                                  {"coins5", COINS, 250, 19.99, 3},
                                  {"coins6", COINS, 800, 49.99, 7}};
        const auto ordinary = list;
        for (Product product : ordinary) {
            product.offer += "_v2";
            product.amount *= 2;
            product.type = Product::DOUBLE;
            list.push_back(product);
        }
        list.push_back({"sale", CHIPS, 3'000'000, 9.99, 7, 50, Product::SALE});
        return list;
    }();
    return all;
}

double now() {
    return Loop::current().wallTime();
}

int idOf(const Product& product) {
    return static_cast<int>(&product - products().data()) + 1;
}

Json getAllGoods(const Call& call) {
    Json::Array goods;
    const double doublesEnd = call.server.world.doubleOffersEnd;
    for (const Product& product : products()) {
        if (product.type == Product::SALE || (product.type == Product::DOUBLE && doublesEnd <= now()))
            continue;
        Json::Array bonuses;
        if (product.vipDays)
            bonuses.push_back(Json::object({{"currencyId", VIP_DAYS}, {"amount", product.vipDays}}));
        goods.push_back(
            Json::object({{"id", idOf(product)},
                          {"offerId", product.offer},
                          {"actionType", static_cast<int>(product.type)},
                          {"currency", product.currency},
                          {"amount", product.amount},
                          {"bonusList", bonuses},
                          {"price", product.price},
                          {"endDateMilliseconds", product.type == Product::DOUBLE ? doublesEnd : 0}}));
    }
    return Json::object({{"goods", goods}});
}

Json getSaleGoodsNew(const Call& call) {
    Json::Array goods;
    const double end = call.server.world.saleEnd;
    for (const Product& product : products()) {
        if (product.type != Product::SALE || end <= now()) continue;
        goods.push_back(Json::object({{"id", idOf(product)},
                                      {"offerId", product.offer},
                                      {"actionType", static_cast<int>(product.type)},
                                      {"currency", product.currency},
                                      {"totalAmount", product.amount},
                                      {"bonusDaysVip", product.vipDays},
                                      {"bonusCurrency", COINS},
                                      {"bonusAmount", product.bonusCoins},
                                      {"price", product.price},
                                      {"endDateMilliseconds", end}}));
    }
    return Json::object({{"goods", goods}});
}

void charge(const Call& call, int currency, double price) {
    if (!(price > 0) || price != std::floor(price)) throw Error("no price: " + numberText(price));
    pay(call.server, signedIn(call), currency, -price);
}

// False for what isn't sold here.
bool deliver(GameServer& server, Player& player, const std::string& offer) {
    constexpr int CURRENCY_OBTAIN = 1;
    for (const Product& product : products()) {
        if (product.offer != offer) continue;
        player.spentMoney += product.price;
        pay(server, player, product.currency, product.amount);
        if (product.bonusCoins) pay(server, player, COINS, product.bonusCoins);
        extendVIP(server, player, product.vipDays);
        server.push(player, "BillingProvider", CURRENCY_OBTAIN, Json::object());
        return true;
    }
    return false;
}

// Each payment once, whoever asks.
Json verify(const Call& call, const std::string& payment, const std::string& offer) {
    Player& player = signedIn(call);
    const auto refuse = [](const char* code) { return Json::object({{"error_code", code}}); };
    if (payment.empty()) return refuse("INVALID_PAYMENT");
    if (call.server.world.payments.contains(payment)) return refuse("PAYMENT_ERROR");
    if (!deliver(call.server, player, offer)) return refuse("UNKNOWN_PRODUCT");
    call.server.world.payments.insert(payment);
    return Json::object({{"status", "OK"}});
}

Json verifyGooglePayment(const Call& call) {
    return verify(call, call.request.body["token"].text(), call.request.body["productId"].text());
}

// No store has signed these receipts: they are the product's name, a colon, and what tells payments apart.
Json verifyIosPayment(const Call& call) {
    const std::string receipt = call.request.body["receipt"].text();
    const std::string product = receipt.substr(0, receipt.find(':'));
    return verify(call, receipt, product.substr(product.rfind('.') + 1)); // after the application's id
}

Json exchangeCurrency(const Call& call) {
    const double amount = call.request.body["amount"].number();
    const int wanted = toInt32(call.request.body["currencyId"].number());
    constexpr double CHIPS_FOR_COIN = 100'000; // and back it brings less
    const bool isForCoins = wanted == COINS;
    if (!isForCoins && wanted != CHIPS && wanted != MESSAGES)
        throw Error("nothing is exchanged for currency " + std::to_string(wanted));
    const double bought =
        isForCoins ? std::floor(amount / CHIPS_FOR_COIN) : amount * (wanted == CHIPS ? 10'000 : 10);
    const double price = isForCoins ? bought * CHIPS_FOR_COIN : amount;
    charge(call, isForCoins ? CHIPS : COINS, price);
    pay(call.server, signedIn(call), wanted, bought);
    return Json::object({{"coinsSpent", isForCoins ? 0 : price},
                         {"currencies", Json::object({{std::to_string(wanted), bought}})}});
}

Json buyRespects(const Call& call) {
    constexpr int AVAILABLE_RESPECTS_UPDATE = 21;
    const double coins = call.request.body["amount"].number();
    charge(call, COINS, coins);
    Player& player = signedIn(call);
    player.availableRespects += toInt32(coins * 10);
    call.server.push(player, "PokerUserProvider", AVAILABLE_RESPECTS_UPDATE,
                     Json::object({{"amount", player.availableRespects}}));
    return Json::object({{"amount", player.availableRespects}});
}

Json becomeVIP(const Call& call) {
    const auto id = static_cast<std::size_t>(toUint32(call.request.body["offerId"].number()));
    if (id < 1 || id > VIP_OFFERS.size()) throw Error("no VIP offer " + std::to_string(id));
    const VIPOffer& offer = VIP_OFFERS[id - 1];
    const int currency = toInt32(call.request.body["currencyId"].number());
    if (currency != COINS && currency != CHIPS)
        throw Error("VIP isn't sold for currency " + std::to_string(currency));
    charge(call, currency, currency == COINS ? offer.coins : offer.chips());
    extendVIP(call.server, signedIn(call), offer.days);
    return Json::object({{"status", "OK"}});
}

} // namespace

HttpResponse takePayment(GameServer& server, const HttpRequest& request) {
    Player* player = server.world.playerByGlobalId(request.value("player"));
    if (!player) return {.status = 404, .body = "no such player\n"};
    const std::string payment = request.value("payment"); // its id; none: by hand
    if (server.world.payments.contains(payment)) return {.body = "done before\n"};
    const std::string product = request.value("product");
    if (product == "video") { // watched to its end
        pay(server, *player, CHIPS, VIDEO_REWARD);
        ++player->watchedVideos;
        player->lastVideo = Loop::current().wallTime();
    } else if (!deliver(server, *player, product)) {
        return {.status = 404, .body = "no such product\n"};
    }
    if (!payment.empty()) server.world.payments.insert(payment);
    return {.body = "done\n"};
}

const std::vector<OperationRow>& marketOperations() {
    static const std::vector<OperationRow> rows{
        {"billing_provider", "getAllGoods", getAllGoods},
        {"billing_provider", "getSaleGoodsNew", getSaleGoodsNew},
        {"billing_provider", "verifyGooglePayment", verifyGooglePayment},
        {"billing_provider", "verifyIosPayment", verifyIosPayment},
        {"poker_user_provider", "exchangeCurrency", exchangeCurrency},
        {"poker_user_provider", "buyRespects", buyRespects},
        {"poker_user_provider", "becomeVIP", becomeVIP},
    };
    return rows;
}

} // namespace poker::server
