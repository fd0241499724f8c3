#pragma once

#include <map>

#include "assets/resources/Resource.h"
#include "kernel/Object.h"

namespace poker::assets {

// The files that this device needs, and the bundles that they are loaded in.
class ResourcesModel : public Object {
public:
    // By pattern first, then in the list's order.
    static ResourcesBundle filterAssetsVector(const std::vector<Resource>& resources,
                                              const std::vector<ResourcePattern>& patterns);

    const std::vector<Resource>& config() const noexcept { return config_; }
    void setResourceConfig(std::vector<Resource> resources) { config_ = std::move(resources); }
    // The first one; by its whole path, or by a part of it.
    const Resource* getResourceConfigByPath(std::string_view path, bool useSubString) const;
    double getResourcesTotalSize() const;
    bool isSpaceAvailable(double totalSpace, double reserveBytes) const;

    // A bundle is chosen once.
    const ResourcesBundle& getResourceBundle(const std::string& name,
                                             const std::vector<ResourcePattern>& patterns);
    const ResourcesBundle* findResourceBundle(const std::string& name) const;

private:
    std::vector<Resource> config_;
    std::map<std::string, ResourcesBundle> bundles_;
};

} // namespace poker::assets
