/*
 * Fills the device's cache from the program's packs, in steps that share ResourceService and
 * ResourcesModel. The folder has to be prepared first, because the space check and the writing of
 * files use the path that step sets. The list has to be read before the space check, which adds up
 * the sizes in the model. Copying then works on one bundle: files whose cached copy doesn't fit
 * become commands, and each of those loads the packed file and hands its bytes to a saver.
 */
#include "assets/resources/CacheCommands.h"

#include "assets/AssetUtil.h"
#include "assets/resources/ResourceService.h"
#include "assets/resources/ResourcesModel.h"
#include "foundation/errors/StartupErrors.h"
#include "foundation/files/FileLoader.h"
#include "foundation/files/FileSaver.h"
#include "runtime/Files.h"

namespace poker::assets {

using foundation::AssetsError;
using foundation::FileLoader;
using foundation::FileSaver;

void PrepareResourceDirectoryCommand::execute() {
    try {
        resources->prepareResourcesDirectory();
    } catch (const Error& error) {
        logger->error("prepare directory error: {0}", error.text());
        return dispatchComplete(false, make<AssetsError>(AssetsError::PREPARE_ASSETS_DIR));
    }
    logger->debug("using assetNativePath: {0}", resources->resourcesPath().string());
    dispatchComplete(true);
}

void GetResourceConfigCommand::execute() {
    std::vector<Resource> all;
    try {
        const Maybe<std::string> list = readFile(ResourceService::configFile());
        // Thrown inside the try, so that a missing list leaves by the same fatal log and
        // ASSETS_LOAD_ERROR as an Error raised while reading it.
        if (!list)
            throw Error("The program's pictures and texts are missing: " +
                        ResourceService::configFile().string());
        readJson(*list, all);
    } catch (const Error& error) {
        logger->fatal("Get res config fatal error: {0}", error.text());
        return dispatchComplete(false, make<AssetsError>(AssetsError::ASSETS_LOAD_ERROR));
    }
    const std::string scale = ResourceService::scaleFolder(*assets);
    // With scale folder "2x/" this keeps "font/2x/", "texture/2x/" and all languages.
    // Preloader_locale stays out because it has to show before the cache is filled, and is located
    // in the pack by preloaderLocaleFile().
    model->setResourceConfig(ResourcesModel::filterAssetsVector(
        all, {{"font/" + scale}, {"texture/" + scale}, {"locale/", {"Preloader_locale"}}}));
    dispatchComplete(true);
}

void CheckSpaceAvailableCommand::execute() {
    const double space = resources->resourcesPathSpaceAvailable();
    logger->debug("spaceAvailable: {0}", space);
    // The sum covers the whole list, including files that are cached already, so the check asks
    // for more than a small update would use.
    if (model->isSpaceAvailable(space, RESERVE_BYTES)) return dispatchComplete(true);
    logger->warn("check space available fail");
    dispatchComplete(false, make<AssetsError>(AssetsError::CHECK_SPACE_AVAILABLE));
}

void CreateResourceFileCommand::execute() {
    logger->debug("execute, {0}", resource->path);
    setLimit(2);
}

void CreateResourceFileCommand::executeInternal() {
    // A new loader for each run, so a second attempt takes over nothing from the failed one.
    loader_ = make<FileLoader>();
    loader_->load(ResourceService::packFile(resource), bind(this, &CreateResourceFileCommand::save),
                  bind(this, &CreateResourceFileCommand::onError));
}

void CreateResourceFileCommand::save(std::string& bytes) {
    saver_ = make<FileSaver>();
    // Both listeners are in place before save() starts, so neither outcome can be missed, however
    // early it comes.
    saver_->listen(FileSaver::COMPLETE, this, &CreateResourceFileCommand::onSaved);
    saver_->listen(FileSaver::ERROR, this, &CreateResourceFileCommand::onError);
    saver_->save(resources->getResFileByPath(resource->path), std::move(bytes));
}

void CreateResourceFileCommand::onSaved() {
    logger->debug("complete save file: {0}", resource->path);
    saver_ = nullptr;
    loader_ = nullptr;
    dispatchComplete(true);
}

// Serves the loader and the saver alike: a file that can't be read from the pack ends here too.
void CreateResourceFileCommand::onError(const Ref<Error>& error) {
    logger->error("error save file: {0}, error: {1}", resource->path, error->text());
    saver_ = nullptr;
    loader_ = nullptr;
    dispatchFail(make<AssetsError>(AssetsError::ASSETS_LOAD_ERROR));
}

void UpdateResourcesCommand::prepare() {
    setAtomic(false);
    for (const Resource& resource : bundle.get()) {
        // Files with a good copy get no command, so an up-to-date bundle queues nothing and
        // progress counts copies, not the bundle's files.
        if (!resources->isInvalidResourceFile(resource)) continue;
        logger->warn("invalid local resource {0}, isInvalidFile: {1}", resource.path, true);
        add<CreateResourceFileCommand>().withPayloads(resource).withCompleteHandler(
            bind(this, [this](bool isWritten) {
                if (isWritten) onProgress.get()(++written_ / static_cast<double>(commandsCount()));
            }));
    }
}

void UpdateResourcesCommand::execute() {
    logger->debug("execute, fileCount: {0}", commandsCount());
    registerCompleteCallback(
        bind(this, [this](bool isComplete) { logger->debug("complete: {0}", isComplete); }));
}

} // namespace poker::assets
