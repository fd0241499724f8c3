#pragma once

#include "controls/ImageContainer.h"
#include "kit/Rows.h"
#include "mvc/Mediator.h"
#include "tourney/popups/PopupTourneyInfo.h"

namespace poker::player {
class UserApplicationModel;
}
namespace poker::popup {
class IPromptManager;
}
namespace poker::video {
class CameraRequest;
class CameraService;
} // namespace poker::video

namespace poker::tourney {

class SnGTourneyGameService;

// What a row says of a tourney.
struct TourneyFact {
    std::string name; // its key
    std::string label;
    std::string iconTexture;
    Words info;
};

class TourneyInfoListItemRenderer final : public RowOf<TourneyInfoListItemRenderer, TourneyFact> {
    void initialize() override;
    void commitData() override;
    Ref<Label> title_;
    Ref<Image> icon_;
    Ref<Label> info_;
};

// The facts of a tourney, and the button with which the player registers or withdraws.
class TourneyInfoView final : public TourneyPage {
public:
    static constexpr const char* CAPTION = "tourney";
    static constexpr EventName<ControlEvent> BUTTON_REGISTER_DEREGISTER_TRIGGERED{
        "button_register_deregister_triggered"};

    TourneyInfoView();

    void setModel(const table::TourneyTableModel& tableModel);
    void setParticipants(int value, int count);
    // One of these two shows.
    void showButtonRegisterDeregister(bool isRegistered);
    void showTableStatusLabel(Words text);
    void setButtonRegisterDeregisterEnabled(bool isEnabled) { button_->setEnabled(isEnabled); }

private:
    void layoutContent() override;
    void setInfo(const std::string& name, Words info);

    Ref<Image> typeIcon_;
    Ref<Label> typeName_;
    Ref<Items<TourneyFact>> facts_;
    Ref<Button> button_;
    Ref<Label> status_;
};

class TourneyInfoViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void showParticipants();
    void showRegistration();
    void onAnswer();
    void onButton();
    void tryToRegister();
    void setWaiting(bool isWaiting);
    bool hasEnoughChips() const;

    Inject<TourneyInfoView> view;
    Inject<SnGTourneyGameService> registration;
    Inject<player::UserApplicationModel> user;
    Inject<video::CameraService> camera;
    Inject<video::CameraRequest> cameraRequest;
    Inject<popup::IPromptManager> prompts;
    Inject<foundation::ILocaleUtil> locale;
    Inject<popup::Window<popup::MarketOpening>> market;
    Ref<table::TourneyTableModel> tourney_;
    bool isWaiting_ = false; // for the server's answer
};

} // namespace poker::tourney
