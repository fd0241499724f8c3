/*
 * Works out where a resource lies in the pack, in the cache or on the server, and whether its
 * cached copy can be used. The cache path in folder_ is empty until prepareResourcesDirectory()
 * has run; the space check, the validity check and getResFileByPath() depend on it. The static
 * methods don't, so readAhead() can run earlier.
 */
#include "assets/resources/ResourceService.h"

#include <algorithm>

#include "assets/ResourceManager.h"
#include "foundation/properties/ApplicationProperties.h"
#include "runtime/Files.h"
#include "runtime/Folders.h"
#include "runtime/ProgramFiles.h"

namespace poker::assets {

namespace {
std::filesystem::path cacheFolder() {
    return Folders::current().storage / "res";
}
} // namespace

std::string ResourceService::scaleFolder(const ResourceManager& assets) {
    // The cast drops the fraction: a factor of 2 gives "2x/", and 1.5 would give "1x/".
    return std::to_string(static_cast<int>(assets.scaleFactor())) + "x/";
}

void ResourceService::readAhead(ResourceManager& assets) {
    std::vector<std::filesystem::directory_entry> pictures;
    for (const char* kind : {"texture", "font"}) {
        // With an error code, a folder that doesn't exist yet gives an empty iteration instead of
        // an exception, as on a first start.
        std::error_code missing;
        for (const auto& entry :
             std::filesystem::directory_iterator(cacheFolder() / kind / scaleFolder(assets), missing)) {
            if (entry.path().extension() == ".png" && entry.path().stem() != "miniGames")
                pictures.push_back(entry);
        }
    }
    std::error_code gone;
    // Largest first. A file that vanishes meanwhile doesn't throw: its size reads as the greatest
    // possible value, so it sorts to the front.
    std::ranges::sort(pictures, std::greater(), [&](const auto& entry) { return entry.file_size(gone); });
    for (const auto& picture : pictures)
        assets.readAhead(picture.path().string());
}

void ResourceService::prepareResourcesDirectory() {
    folder_ = cacheFolder();
    makeFolder(folder_);
}

double ResourceService::resourcesPathSpaceAvailable() const {
    std::error_code error;
    const auto space = std::filesystem::space(folder_, error);
    // Unknown space counts as none, so the space check fails unless the list's total is 0.
    return error ? 0 : static_cast<double>(space.available);
}

bool ResourceService::isInvalidResourceFile(const Resource& resource) const {
    std::error_code error;
    const auto size = std::filesystem::file_size(getResFileByPath(resource.path), error);
    // A resource without a listed size holds NaN, which equals nothing, so it is copied each time.
    return error || static_cast<double>(size) != resource.size;
}

std::filesystem::path ResourceService::packFile(const Resource& resource) {
    return programFile("packs/" + resource.path);
}
std::filesystem::path ResourceService::configFile() {
    return programFile("packs/resConfig.json");
}
std::filesystem::path ResourceService::preloaderLocaleFile() {
    return programFile("packs/locale/Preloader_locale.xml");
}

std::string ResourceService::url(const char* folder, const std::string& name, const char* size) const {
    // No slash is added, so the assetAddress property has to end with one: getSmallGiftURL("rose")
    // appends "gifts/rose_050.png".
    return properties->getProperty("assetAddress").text() + folder + name + size + ".png";
}

} // namespace poker::assets
