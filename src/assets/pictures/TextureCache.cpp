#include "assets/pictures/TextureCache.h"

#include <algorithm>

namespace poker::assets {

void TextureCache::setMaxUnretainedTextures(std::size_t count) {
    maxUnretainedTextures_ = count;
    dropOldest();
}

void TextureCache::add(std::string key, Ref<Texture> texture) {
    entries_.push_back({std::move(key), std::move(texture), 1});
}

Ref<Texture> TextureCache::retain(const std::string& key) {
    const auto entry = std::ranges::find(entries_, key, &Entry::key);
    if (entry == entries_.end()) return nullptr;
    ++entry->holders;
    return entry->texture;
}

void TextureCache::release(const Ref<Texture>& texture) {
    const auto entry = std::ranges::find(entries_, texture, &Entry::texture);
    if (entry == entries_.end() || entry->holders == 0 || --entry->holders > 0) return;
    std::rotate(entry, entry + 1, entries_.end());
    dropOldest();
}

void TextureCache::dropOldest() {
    const auto isFree = [](const Entry& entry) { return entry.holders == 0; };
    auto count = static_cast<std::size_t>(std::ranges::count_if(entries_, isFree));
    for (; count > maxUnretainedTextures_; --count)
        entries_.erase(std::ranges::find_if(entries_, isFree));
}

} // namespace poker::assets
