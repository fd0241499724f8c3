#pragma once

#include "assets/resources/CacheCommands.h"

// Textures are loaded, and let go of, in bundles.
namespace poker::assets {

// Hands what isn't loaded yet of a bundle to the asset manager. It never fails.
class LoadAssetsQueueCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    bool isWanted(const Resource& resource) const;
    void replaceDamaged();

    InjectValue<ResourcesBundle> bundle;
    Inject<ResourceService> resources;
    Inject<AssetUtil> assets;
    Inject<ILogger> logger;
};

// Brings a bundle's files up to date, and loads them.
class LoadBundleCommand : public foundation::SequenceMacro {
public:
    void prepare() override;

protected:
    virtual std::string bundleName() const = 0;
    virtual std::vector<ResourcePattern> patterns(const std::string& textureFolder) const = 0;

    InjectValue<Callback<double>, OPTIONAL> onProgress{"onProgressCallback"};
    Inject<ResourcesModel> model;
    Inject<AssetUtil> assets;
};

// Fonts and the pictures that every screen needs. It ends with the AssetsError of a file that can't be
// written; the other bundles load what they can.
class LoadMainBundleCommand final : public LoadBundleCommand {
public:
    void prepare() override {
        setAtomic(false);
        LoadBundleCommand::prepare();
    }

protected:
    std::string bundleName() const override { return "main"; }
    std::vector<ResourcePattern> patterns(const std::string& textureFolder) const override {
        return {{"font/"}, {textureFolder, {"miniGames", "lobby"}}};
    }
};

class LoadLobbyAssetsCommand final : public LoadBundleCommand {
protected:
    std::string bundleName() const override { return "lobby"; }
    std::vector<ResourcePattern> patterns(const std::string& textureFolder) const override {
        return {{textureFolder, {"miniGames", "main"}}};
    }
};

class LoadMiniGamesAssetsCommand final : public LoadBundleCommand {
protected:
    std::string bundleName() const override { return "miniGames"; }
    std::vector<ResourcePattern> patterns(const std::string& textureFolder) const override {
        return {{textureFolder + "miniGames"}};
    }
};

// Lets go of a bundle's textures, except those that the main bundle needs too.
class DisposeBundleCommand : public Command {
public:
    void execute() override;

protected:
    virtual std::string bundleName() const = 0;

private:
    Inject<ResourcesModel> model;
    Inject<AssetUtil> assets;
    Inject<ILogger> logger;
};

class DisposeLobbyAssets final : public DisposeBundleCommand {
    std::string bundleName() const override { return "lobby"; }
};
class DisposeMiniGamesAssetsCommand final : public DisposeBundleCommand {
    std::string bundleName() const override { return "miniGames"; }
};

} // namespace poker::assets
