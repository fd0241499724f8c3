#pragma once

#include "mvc/Command.h"
#include "table/GameEvent.h"
#include "video/VideoClaim.h"

namespace poker::video {

class MediaService;

// Sends what the player has reported. He hears no more of it.
class ClaimVideoUserCommand final : public Command {
public:
    void execute() override;

private:
    InjectData<table::GameEvent::CLAIM_VIDEO_USER> claim;
    Inject<MediaService> media;
};

} // namespace poker::video
