/*
 * Keeps the list of files this device needs and cuts named bundles out of it by pattern. The list
 * has to be set before the first bundle is asked for: a bundle is filtered once and kept, and a
 * later setResourceConfig() doesn't change it.
 */
#include "assets/resources/ResourcesModel.h"

#include <algorithm>

namespace poker::assets {

ResourcesBundle ResourcesModel::filterAssetsVector(const std::vector<Resource>& resources,
                                                   const std::vector<ResourcePattern>& patterns) {
    ResourcesBundle taken;
    // Exclusions count only within their own pattern, and a resource that fits two patterns is
    // taken twice. For {"texture/2x/", {"lobby"}}, "texture/2x/lobby.png" is left out and
    // "texture/2x/cards.png" is taken.
    for (const ResourcePattern& pattern : patterns) {
        for (const Resource& resource : resources) {
            const auto isInPath = [&](const std::string& text) {
                return resource.path.find(text) != std::string::npos;
            };
            if (!isInPath(pattern.path) || std::ranges::any_of(pattern.excludeFiles, isInPath)) continue;
            if (std::ranges::find(pattern.excludeTypes, resource.type) != pattern.excludeTypes.end())
                continue;
            taken.push_back(resource);
        }
    }
    return taken;
}

const Resource* ResourcesModel::getResourceConfigByPath(std::string_view path, bool useSubString) const {
    for (const Resource& resource : config_) {
        if (useSubString ? resource.path.find(path) != std::string::npos : resource.path == path)
            return &resource;
    }
    return nullptr;
}

double ResourcesModel::getResourcesTotalSize() const {
    double total = 0;
    // One missing size, which is NaN, makes the total NaN, and isSpaceAvailable() then says no.
    for (const Resource& resource : config_)
        total += resource.size;
    return total;
}

bool ResourcesModel::isSpaceAvailable(double totalSpace, double reserveBytes) const {
    const double total = getResourcesTotalSize();
    // Files of 10,000,000 bytes and a reserve of 3,000,000 need more than 13,000,000 free; exactly
    // that much is refused. An empty list passes whatever the space.
    return total == 0 || totalSpace - total - reserveBytes > 0;
}

const ResourcesBundle& ResourcesModel::getResourceBundle(const std::string& name,
                                                         const std::vector<ResourcePattern>& patterns) {
    // For a known name the patterns are ignored. References handed out earlier stay valid, since
    // adding to a std::map doesn't move its other elements.
    const auto [bundle, isNew] = bundles_.try_emplace(name);
    if (isNew) bundle->second = filterAssetsVector(config_, patterns);
    return bundle->second;
}

const ResourcesBundle* ResourcesModel::findResourceBundle(const std::string& name) const {
    const auto found = bundles_.find(name);
    return found == bundles_.end() ? nullptr : &found->second;
}

} // namespace poker::assets
