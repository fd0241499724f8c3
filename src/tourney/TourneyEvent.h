#pragma once

#include "kernel/Event.h"

namespace poker::table {
struct KnockoutUserContract;
class TableModel;
} // namespace poker::table

namespace poker::tourney {

struct Deregistration;
struct Registration;

// Sit-and-go registration and knock-outs.
class TourneyEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<TourneyEvent, Registration> ON_SNG_REGISTER{"on_sng_register"};
    static constexpr EventName<TourneyEvent> ON_SNG_REGISTER_COMPLETE{"on_sng_register_complete"};
    static constexpr EventName<TourneyEvent, Ref<table::TableModel>> ON_SNG_REGISTER_ERROR{
        "on_sng_register_error"};
    static constexpr EventName<TourneyEvent, Deregistration> ON_SNG_DEREGISTER{"on_sng_deregister"};
    static constexpr EventName<TourneyEvent, int> ON_SNG_DEREGISTER_COMPLETE{"on_sng_deregister_complete"};
    static constexpr EventName<TourneyEvent> ON_SNG_DEREGISTER_ERROR{"on_sng_deregister_error"};
    static constexpr EventName<TourneyEvent, table::KnockoutUserContract> ON_KNOCKOUT_PLAYER{
        "on_knockout_player"};
};

} // namespace poker::tourney
