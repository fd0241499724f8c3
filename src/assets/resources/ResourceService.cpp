#include "assets/resources/ResourceService.h"

#include "foundation/properties/ApplicationProperties.h"
#include "runtime/Files.h"
#include "runtime/Folders.h"
#include "runtime/ProgramFiles.h"

namespace poker::assets {

void ResourceService::prepareResourcesDirectory() {
    folder_ = Folders::current().storage / "res";
    makeFolder(folder_);
}

double ResourceService::resourcesPathSpaceAvailable() const {
    std::error_code error;
    const auto space = std::filesystem::space(folder_, error);
    return error ? 0 : static_cast<double>(space.available);
}

bool ResourceService::isInvalidResourceFile(const Resource& resource) const {
    std::error_code error;
    const auto size = std::filesystem::file_size(getResFileByPath(resource.path), error);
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
    return properties->getProperty("assetAddress").text() + folder + name + size + ".png";
}

} // namespace poker::assets
