#pragma once

#include "kernel/Record.h"

namespace poker::player {

// The signed-in player as his social network knows him, or his device. The server takes it whole.
struct UserSocialModel {
    Text userIdSocial;
    Text firstName = "";
    Text lastName = "";
    Text nickName = "";
    Text photoOriginal;
    Text photoBig;
    Text photoSmall;
    Text socialNetType;
    Text birthDate;
    int gender = 0; // 1 female, 2 male
    Text locale;
    Text link;
    Text email;
    Text userCurrency; // by ISO 4217; not every network tells it
    RECORD_FIELDS(UserSocialModel, userIdSocial, firstName, lastName, nickName, photoOriginal, photoBig,
                  photoSmall, socialNetType, birthDate, gender, locale, link, email, userCurrency)
};

} // namespace poker::player
