#pragma once

namespace poker::foundation {

struct Android {
    // The names of the API levels.
    enum VERSION_CODES {
        BASE = 1,
        BASE_1_1,
        CUPCAKE,
        DONUT,
        ECLAIR,
        ECLAIR_0_1,
        ECLAIR_MR1,
        FROYO,
        GINGERBREAD,
        GINGERBREAD_MR1,
        HONEYCOMB,
        HONEYCOMB_MR1,
        HONEYCOMB_MR2,
        ICE_CREAM_SANDWICH,
        ICE_CREAM_SANDWICH_MR1,
        JELLY_BEAN,
        JELLY_BEAN_MR1,
        JELLY_BEAN_MR2,
        KITKAT,
        KITKAT_WATCH,
        LOLLIPOP,
        LOLLIPOP_MR1,
        M,
        N,
        N_MR1,
        O,
        O_MR1,
        CUR_DEVELOPMENT = 10000
    };
    struct Permission {
        static constexpr const char* GET_ACCOUNTS = "android.permission.GET_ACCOUNTS";
    };
};
static_assert(Android::KITKAT == 19 && Android::M == 23 && Android::O_MR1 == 27);

} // namespace poker::foundation
