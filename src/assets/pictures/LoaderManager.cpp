#include "assets/pictures/LoaderManager.h"

#include <algorithm>

#include "display/Photo.h"
#include "kernel/Background.h"
#include "kernel/Loop.h"
#include "runtime/HttpClient.h"

namespace poker::assets {

namespace {

constexpr double REST_AFTER_CANCEL = 1000;
// No picture shows larger, not even on the largest screens.
constexpr int LONGEST_SIDE = 1024;

struct Reading {
    Photo photo;
    std::string error;
};
Reading read(const std::string& bytes) {
    try {
        return {readPhoto(bytes, LONGEST_SIDE), {}};
    } catch (const std::exception& error) {
        return {{}, std::string("Bitmap object is null: ") + error.what()};
    }
}

// Pictures that are made for one kind of GPU.
bool isCompressedTexture(std::string_view url) {
    url = url.substr(0, url.find('?'));
    url.remove_prefix(url.find_last_of("/\\") + 1);
    return url.ends_with(".atf") && url != ".atf";
}

} // namespace

LoaderManager::LoaderManager(Ref<HttpClient> http, int maxNumConnections)
    : http_(std::move(http)), maxNumConnections_(maxNumConnections) {}

void LoaderManager::start() {
    isActive_ = true;
    runNext();
}

void LoaderManager::setMaxNumConnections(int count) {
    maxNumConnections_ = count;
    runNext();
}

bool LoaderManager::hasItemByUrl(const std::string& url) const {
    return std::ranges::count(queue_, url) > 0 ||
           std::ranges::any_of(started_, [&](const Ref<Item>& item) { return item->url == url; });
}

void LoaderManager::load(const std::string& url, int priority) {
    if (hasItemByUrl(url)) throw Error("Image '" + url + "' already added");
    const auto count = static_cast<int>(queue_.size());
    const int place = priority < 0 ? std::max(0, count + priority) : std::min(priority, count);
    queue_.insert(queue_.begin() + place, url);
    runNext();
}

void LoaderManager::cancel(const std::string& url) {
    std::erase(queue_, url);
    const auto item = std::ranges::find_if(started_, [&](const Ref<Item>& one) { return one->url == url; });
    if (item == started_.end()) return;
    if ((*item)->call) {
        Loop::current().after(REST_AFTER_CANCEL, bind(this, [this] {
                                  --numConnections_;
                                  runNext();
                              }));
    }
    started_.erase(item);
}

void LoaderManager::runNext() {
    while (isActive_ && numConnections_ < maxNumConnections_ && !queue_.empty()) {
        const std::string url = std::move(queue_.back());
        queue_.pop_back();
        begin(url);
    }
}

void LoaderManager::begin(const std::string& url) {
    const auto item = make<Item>();
    item->url = url;
    started_.push_back(item);
    if (isCompressedTexture(url)) return fail(*item, make<Error>("ATF data is not valid"));
    ++numConnections_;
    // An item that is cancelled ends, and its callbacks with it.
    const auto onRead = bind(item.get(), [this, &item = *item](const std::shared_ptr<Reading>& reading) {
        if (!reading->error.empty()) return fail(item, make<Error>(reading->error));
        std::erase(started_, &item);
        if (listener_) listener_->onLoadComplete(item.url, reading->photo);
    });
    const auto onAnswer = bind(item.get(), [this, &item = *item, onRead](HttpResponse& response) {
        freeConnection(item);
        inBackground<std::shared_ptr<Reading>>(
            [bytes = std::move(response.body)] { return std::make_shared<Reading>(read(bytes)); }, onRead);
        runNext();
    });
    const auto onError = bind(item.get(), [this, &item = *item](const Ref<Error>& error) {
        freeConnection(item);
        fail(item, error);
        runNext();
    });
    item->call = http_->send({.url = url}, onAnswer, onError);
}

void LoaderManager::freeConnection(Item& item) {
    item.call = nullptr;
    --numConnections_;
}

void LoaderManager::fail(Item& item, const Ref<Error>& error) {
    std::erase(started_, &item);
    if (error->errorID() == 404 || error->errorID() == 410) errors_[item.url] = error;
    if (listener_) listener_->onLoadError(item.url, error);
}

} // namespace poker::assets
