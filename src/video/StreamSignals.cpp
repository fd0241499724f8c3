#include "video/StreamSignals.h"

namespace poker::video {

void StreamSignals::addSignals(StreamSignals& others) {
    removed.add(
        bind(&others, [&others](int index, const Text& name) { others.removed.dispatch(index, name); }));
    for (const auto signal : {&StreamSignals::start, &StreamSignals::play, &StreamSignals::stop})
        (this->*signal).add(bind(&others, [&others, signal](VideoStream& s) {
            (others.*signal).dispatch(s);
        }));
    error.add(bind(&others, [&others](VideoStream& stream, const foundation::DataError& reason) {
        others.error.dispatch(stream, reason);
    }));
    publishStreamActive.add(
        bind(&others, [&others](PublishStream& stream) { others.publishStreamActive.dispatch(stream); }));
}

} // namespace poker::video
