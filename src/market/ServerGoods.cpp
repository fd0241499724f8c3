#include "market/ServerGoods.h"

#include "connection/providers/BillingProvider.h"
#include "market/MarketProductModel.h"
#include "social/SocialService.h"

namespace poker::market {

namespace {

std::vector<MarketProductContract> actualGoods(const MarketProductsContract& answer) {
    std::vector<MarketProductContract> goods;
    std::copy_if(answer.goods.begin(), answer.goods.end(), std::back_inserter(goods), isActualProduct);
    return goods;
}

} // namespace

void GetGoodsCommand::executeInternal() {
    const std::string type = social->socialNetType();
    socialNetType_ = type == "LOCAL" ? "GUEST" : type;
    logger->debug("execute: {0}", socialNetType_);
    ask(socialNetType_).addResponder(responder()).execute();
}

void GetGoodsCommand::succeed(const std::vector<MarketProductContract>& goods) {
    logger->debug("result: {0}", static_cast<double>(goods.size()));
    goods_->resolve(goods);
    dispatchComplete(true);
}

void GetGoodsCommand::onError(const connection::OperationError& error) {
    logger->error("error: {0}, socialNetType: {1}", error.text(), socialNetType_);
    dispatchComplete(false, errorFor(error));
}

void GetGoodsCommand::onTimeOut() {
    logger->error("time out: {0}", socialNetType_);
    dispatchComplete(false, make<Error>(timeOutText()));
}

void GetGoodsCommand::dispatchComplete(bool isSuccessful, const Any& data) {
    if (!isSuccessful) {
        const Ref<Error> error = data.object<Error>();
        goods_->reject(error ? error : make<Error>("Invalid data"));
    }
    RequestCommand::dispatchComplete(isSuccessful, data);
}

connection::RequestBuilder GetProductsConfigFromServerCommand::ask(const Text& socialNetType) {
    return provider->getProductsConfig(socialNetType).timeOut(10);
}

void GetProductsConfigFromServerCommand::onResult(const MarketProductsContract* answer) {
    if (!answer || answer->goods.isNone()) {
        logger->error("Invalid data: {0}", answer ? Any(*answer) : Any());
        return dispatchComplete(false, make<Error>("Invalid data"));
    }
    auto goods = actualGoods(*answer);
    for (MarketProductContract& record : goods)
        record.product = player::CurrencyContract{record.currency, record.amount};
    succeed(goods);
}

Ref<Error> GetProductsConfigFromServerCommand::errorFor(const connection::OperationError&) const {
    return make<Error>("Get products error");
}

connection::RequestBuilder GetSaleProductsCommand::ask(const Text& socialNetType) {
    return provider->getSaleProductsConfig(socialNetType).timeOut(5);
}

void GetSaleProductsCommand::onResult(const MarketProductsContract* answer) {
    if (!answer || answer->goods.empty()) {
        logger->warn("list is empty");
        return succeed({});
    }
    auto goods = actualGoods(*answer);
    for (MarketProductContract& record : goods) {
        record.product = player::CurrencyContract{record.currency, record.totalAmount};
        if (record.bonusDaysVip > 0)
            record.bonusList = {{ProductCurrencyType::VIP, static_cast<double>(record.bonusDaysVip)}};
        if (record.bonusAmount > 0) record.bonusList.push_back({record.bonusCurrency, record.bonusAmount});
    }
    succeed(goods);
}

Ref<Error> GetSaleProductsCommand::errorFor(const connection::OperationError& error) const {
    return error.clone();
}

} // namespace poker::market
