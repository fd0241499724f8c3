#pragma once

#include "assets/resources/Resource.h"
#include "foundation/commands/ExecuteLimitCommand.h"
#include "foundation/commands/SequenceMacro.h"
#include "mvc/ILogger.h"

namespace poker::foundation {
class FileLoader;
class FileSaver;
} // namespace poker::foundation

// The steps that bring the files of the packs into the cache. Each carries an AssetsError when it fails.
namespace poker::assets {

class AssetUtil;
class ResourceService;
class ResourcesModel;

class PrepareResourceDirectoryCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    Inject<ResourceService> resources;
    Inject<ILogger> logger;
};

// Reads the list of files, and keeps those that this device needs.
class GetResourceConfigCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    Inject<ResourcesModel> model;
    Inject<AssetUtil> assets;
    Inject<ILogger> logger;
};

class CheckSpaceAvailableCommand final : public foundation::AsyncCommand {
public:
    static constexpr double RESERVE_BYTES = 3'000'000;
    void execute() override;

private:
    Inject<ResourceService> resources;
    Inject<ResourcesModel> model;
    Inject<ILogger> logger;
};

// Copies one file into the cache; twice, if need be.
class CreateResourceFileCommand final : public foundation::ExecuteLimitCommand {
public:
    void execute() override;
    void executeInternal() override;

private:
    void save(std::string& bytes);
    void onSaved();
    void onError(const Ref<Error>& error);

    InjectValue<Resource> resource;
    Inject<ResourceService> resources;
    Inject<ILogger> logger;
    Ref<foundation::FileLoader> loader_;
    Ref<foundation::FileSaver> saver_;
};

// Copies what is missing or stale of a bundle.
class UpdateResourcesCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void execute() override;

private:
    InjectValue<ResourcesBundle> bundle;
    InjectValue<Callback<double>, OPTIONAL> onProgress{"onProgressCallback"};
    Inject<ResourceService> resources;
    Inject<ILogger> logger;
    double written_ = 0;
};

} // namespace poker::assets
