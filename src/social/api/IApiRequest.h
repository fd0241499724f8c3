#pragma once

#include "kernel/Json.h"
#include "kernel/Promise.h"

namespace poker::social {

// Reads a network's answers.
class IResponseDataParser {
public:
    virtual ~IResponseDataParser() = default;
    // What the answer holds. Throws when it says no, or can't be read: a CancelError when the player has
    // refused.
    virtual Json parse(const Json& answer) const = 0;
};

// A question to a social network. It is sent once.
class IApiRequest : public Object {
public:
    // Without one the answer stays as it came: the text of a web address, the value of a page.
    IApiRequest& setResponseDataParser(Ref<IResponseDataParser> value) {
        parser_ = std::move(value);
        return *this;
    }
    // For whoever doesn't want to hear how it ends.
    virtual void execute() = 0;
    virtual Promise<Json> executeWithPromise() = 0;

protected:
    void settle(const Json& answer) {
        try {
            outcome_->resolve(parser_ ? parser_->parse(answer) : answer);
        } catch (...) {
            outcome_->reject(currentError());
        }
    }

    Ref<Deferred<Json>> outcome_ = make<Deferred<Json>>();

private:
    Ref<IResponseDataParser> parser_;
};

} // namespace poker::social
