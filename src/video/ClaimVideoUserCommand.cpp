#include "video/ClaimVideoUserCommand.h"

#include "display/Png.h"
#include "foundation/scrambling/Scrambling.h"
#include "kernel/Background.h"
#include "video/MediaService.h"

namespace poker::video {

void ClaimVideoUserCommand::execute() {
    inBackground<std::string>([picture = claim->picture] { return foundation::toBase64(toPng(picture)); },
                              bind(this, [this](const std::string& picture) {
                                  media->claimVideoUser(claim->globalUserId, claim->tableId, claim->reason,
                                                        picture);
                              }));
}

} // namespace poker::video
