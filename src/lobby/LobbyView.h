#pragma once

#include "controls/View.h"
#include "mvc/Mediator.h"

namespace poker::player {
class UserApplicationModel;
}

namespace poker::lobby {

// Where the player chooses what to play.
class LobbyView final : public StageGroup {
public:
    LobbyView();
    void setPlayerName(const std::string& name) { name_->setText(name); }

private:
    Ref<Label> name_;
};

class LobbyViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    Inject<LobbyView> view;
    Inject<player::UserApplicationModel> user;
};

} // namespace poker::lobby
