#pragma once

#include "game/flow/TableFlow.h"
#include "table/EnterGameEvent.h"

namespace poker::foundation {
class ILocaleUtil;
}
namespace poker::popup {
class IPromptManager;
} // namespace poker::popup

namespace poker::game {

class Interruption;

// From anywhere to a table. One that can't be opened leaves the player where he is, or takes him to the lobby
// when there is no table any more.
class EnterGameCommand final : public TableFlow {
public:
    void prepare() override;
    void execute() override;

private:
    void onEnd(bool isSuccessful, const Any& data) override;

    Inject<table::EnterGameEvent> event;
    Inject<popup::IPromptManager> prompts;
    Inject<foundation::ILocaleUtil> locale;
    Inject<Interruption> interruption;
    Ref<PokerGameModel> game_;
    int from_ = 0;    // the table where he was; 0: the lobby
    int tableId_ = 0; // once it is found
};

} // namespace poker::game
