#include "assets/resources/BundleCommands.h"

#include <algorithm>

#include "assets/AssetUtil.h"
#include "assets/resources/ResourceService.h"
#include "assets/resources/ResourcesModel.h"
#include "foundation/platform/SystemUtil.h"

namespace poker::assets {

void LoadAssetsQueueCommand::execute() {
    AsyncCommand::execute();
    logger->debug("execute");
    for (const Resource& resource : bundle.get()) {
        if (resource.type != "texture" && resource.type != "font") continue;
        if (assets->hasTextureAtlas(resource.nameWithoutExt) || !foundation::SystemUtil::isAppRuntime())
            continue;
        const std::filesystem::path file = resources->getResFileByPath(resource.path);
        if (std::filesystem::exists(file)) {
            assets->enqueue(resource.resourceName(), file.string());
        } else {
            logger->error("resource doesn't exists: {0}", resource);
        }
    }
    assets->loadQueue(bind(this, [this] {
        logger->debug("complete load");
        dispatchComplete(true);
    }));
}

void LoadBundleCommand::prepare() {
    const std::string folder = "texture/" + std::to_string(static_cast<int>(assets->scaleFactor())) + "x/";
    const ResourcesBundle& bundle = model->getResourceBundle(bundleName(), patterns(folder));
    add<UpdateResourcesCommand>().withPayloads(bundle,
                                               payload(onProgress.get()).withName("onProgressCallback"));
    add<LoadAssetsQueueCommand>().withPayloads(bundle);
}

void DisposeBundleCommand::execute() {
    logger->debug("execute");
    const ResourcesBundle* bundle = model->findResourceBundle(bundleName());
    const ResourcesBundle* main = model->findResourceBundle("main");
    if (!bundle) return;
    for (const Resource& resource : *bundle) {
        const auto isSame = [&](const Resource& other) { return other.path == resource.path; };
        if (resource.type != "texture" || (main && std::ranges::any_of(*main, isSame))) continue;
        assets->removeTextureAtlas(resource.nameWithoutExt);
        assets->removeTexture(resource.nameWithoutExt);
    }
}

} // namespace poker::assets
