#pragma once

#include "controls/RemoteImage.h"
#include "controls/View.h"
#include "player/achievements/AchievementType.h"
#include "player/collections/CollectionModel.h"
#include "popup/PopupMediator.h"
#include "popup/frame/BasePopupView.h"

// One thing, seen from close by. Any touch closes the window.
namespace poker::assets {
class ResourceService;
}

namespace poker::profile {

class AchievementProgress;

class PopupAchievementItemView final : public popup::BasePopupView {
public:
    PopupAchievementItemView();
    Ref<player::AchievementsBundle> data;

    void setPicture(const std::string& url) { picture_->setUrl(url); }
    void setAchievement(const player::AchievementsBundle& bundle);

private:
    void setReward(const player::Currencies& reward);

    Ref<controls::RemoteImage> picture_;
    Ref<Label> description_;
    Ref<LayoutGroup> reward_;
    Ref<LayoutGroup> amounts_;
    Ref<AchievementProgress> progress_;
};

class PopupCollectionItemView final : public popup::BasePopupView {
public:
    PopupCollectionItemView();
    Ref<player::CollectionItemModel> data;

    void setPicture(const std::string& url) { picture_->setUrl(url); }
    void setAmount(unsigned amount) { amount_->setText("x" + std::to_string(amount)); }

private:
    Ref<controls::RemoteImage> picture_;
    Ref<Label> amount_;
};

// What the player has just photographed.
class PopupScreenshotView final : public popup::BasePopupView {
public:
    PopupScreenshotView();
    Bitmap data;

    void setTexture(const Ref<Texture>& texture) { picture_->setTexture(texture); }
    void onStop() override;

private:
    Ref<controls::ImageContainer> picture_;
};

class PopupAchievementItemViewMediator final : public popup::PopupMediator<PopupAchievementItemView> {
public:
    void initialize() override;

private:
    Inject<assets::ResourceService> resources;
};

class PopupCollectionItemViewMediator final : public popup::PopupMediator<PopupCollectionItemView> {
public:
    void initialize() override;

private:
    Inject<assets::ResourceService> resources;
};

class PopupScreenshotViewMediator final : public popup::PopupMediator<PopupScreenshotView> {
public:
    void initialize() override;
};

} // namespace poker::profile
