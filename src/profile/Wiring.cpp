#include "foundation/Wiring.h"

#include "profile/AvatarMediator.h"
#include "profile/Styles.h"

namespace poker::profile {

void wire(foundation::Wiring& to) {
    to.views.map<Avatar>().toMediator<AvatarMediator>();
    to.looks.add(dressAmounts);
    to.looks.add(dressAvatars);
}

} // namespace poker::profile
