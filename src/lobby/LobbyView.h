#pragma once

#include "kit/Label.h"
#include "mvc/Mediator.h"

namespace poker::player {
class UserApplicationModel;
}

namespace poker::lobby {

// Where the player chooses what to play.
class LobbyView final : public Control {
public:
    void setPlayerName(const std::string& name) { name_->setText(name); }

protected:
    void initialize() override;
    void draw() override;

private:
    Ref<DisplayObject> tiles_;
    Ref<DisplayObject> table_;
    Ref<Label> name_ = make<Label>();
};

class LobbyViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    Inject<LobbyView> view;
    Inject<player::UserApplicationModel> user;
};

} // namespace poker::lobby
