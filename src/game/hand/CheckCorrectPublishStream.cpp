#include "game/hand/CheckCorrectPublishStream.h"

#include "game/PlayerActionService.h"
#include "video/ITableVideoService.h"
#include "video/StreamSignals.h"

namespace poker::game {

void CheckCorrectPublishStream::execute() {
    const Ref<PokerPlayerModel> me = game->mePokerPlayer();
    if (!me) return;
    const auto own = video->getStreamByIndex(me->index()).as<video::PublishStream>();
    if (!own || own->isPlay() || !own->lastError()) return;
    logger->warn("free place");
    actions->freePlayer(game->table().id());
}

} // namespace poker::game
