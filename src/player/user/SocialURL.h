#pragma once

#include "player/user/records/UserContracts.h"

namespace poker::foundation {
class ApplicationProperties;
}

namespace poker::player {

// The address of a player's page in his network; none when there is too little to tell.
Text composeSocialURL(const SocialAttributesContract& profile,
                      const foundation::ApplicationProperties& properties);

} // namespace poker::player
