#pragma once

#include <filesystem>

#include "assets/resources/Resource.h"
#include "mvc/Injector.h"

namespace poker::foundation {
class ApplicationProperties;
}

namespace poker::assets {

class ResourceManager;

// Where pictures, fonts and texts are: in the program's own packs, copied from there into a cache on the
// device, and, for those that change often, on the asset server.
class ResourceService : public Object {
public:
    // The pictures that each start needs are decoded while the player still signs in, if an earlier start has
    // left them in the cache.
    static void readAhead(ResourceManager& assets);

    // The pictures and letters of each scale have a folder of their own: "2x/".
    static std::string scaleFolder(const ResourceManager& assets);

    // Makes the cache's folder; throws an Error when it can't.
    void prepareResourcesDirectory();
    const std::filesystem::path& resourcesPath() const noexcept { return folder_; }
    double resourcesPathSpaceAvailable() const;
    std::filesystem::path getResFileByPath(const Text& path) const { return folder_ / std::string(path); }
    // Missing, or of another length than the program's own.
    bool isInvalidResourceFile(const Resource& resource) const;
    // The program's own copy.
    static std::filesystem::path packFile(const Resource& resource);
    // The list of all files of the packs, as JSON.
    static std::filesystem::path configFile();
    // The texts that show before any file is cached: one element for each language.
    static std::filesystem::path preloaderLocaleFile();

    static std::string getLocaleFileNameByCode(const std::string& code) { return "Locale_" + code; }

    std::string getSmallAchievementURL(const std::string& name) const {
        return url("achievements/", name, "_150");
    }
    std::string getBigAchievementURL(const std::string& name) const {
        return url("achievements/", name, "_256");
    }
    std::string getSmallCollectionURL(const std::string& name) const {
        return url("collections/", name, "_150");
    }
    std::string getBigCollectionURL(const std::string& name) const {
        return url("collections/", name, "_256");
    }
    std::string getSmallGiftURL(const std::string& name) const { return url("gifts/", name, "_050"); }
    std::string getAverageGiftURL(const std::string& name) const { return url("gifts/", name, "_150"); }
    std::string getBigGiftURL(const std::string& name) const { return url("gifts/", name, "_300"); }

private:
    std::string url(const char* folder, const std::string& name, const char* size) const;

    Inject<foundation::ApplicationProperties> properties;
    std::filesystem::path folder_;
};

} // namespace poker::assets
