#pragma once

#include "connection/messaging/Builders.h"
#include "connection/messaging/RequestCommand.h"
#include "foundation/models/LoadOnce.h"
#include "foundation/models/Model.h"
#include "foundation/promises/Promises.h"

namespace poker::connection {

// What to ask the server, how often, and what its answer is worth.
template <class T, class Answer = T>
struct Question {
    std::function<RequestBuilder()> ask;
    // Whether the answer is of use. Left out: every record is.
    std::function<bool(const Answer&)> isValid;
    // What is made of it, if not the answer itself. What it throws makes the answer useless.
    std::function<T(const Answer&)> take;
    double timeOut = 5;
    int tries = 3;
    // Otherwise a lost connection ends the load at once.
    bool triesWithoutConnection = false;
    // An answer without a body is final. Otherwise it is a failed try.
    bool endsWhenEmpty = false;
    // The program can't do without a catalogue: an answer that is of no use is an error, and no warning.
    bool isCatalogue = false;
    const char* failure = "Fail to load.";
};

// The same, whatever the data is.
struct Loading {
    std::function<RequestBuilder()> ask;
    ResultClass answerClass;
    // Settles the load, unless the answer is of no use.
    std::function<bool(const Any& answer)> take;
    std::function<void(const Ref<Error>&)> fail;
    double timeOut;
    int tries;
    bool triesWithoutConnection;
    bool endsWhenEmpty;
    bool isCatalogue;
    const char* failure;
};

// A model whose data the server has. Each load is shared by all who ask while it runs, and after it:
//
//     Promise<WallpostConfigContract> loadConfigs() {
//         return loadCatalogue(load_, {.ask = ask(&PokerUserProvider::getWallPostConfig)},
//                              bind(this, [this](const auto& answer) { configs_ = answer.posts; }));
//     }
class LoadingModel : public foundation::Model {
protected:
    template <class T>
    using Load = foundation::LoadOnce<T>;

    // A provider's operation with its arguments: ask(&PokerUserProvider::getUserAvatar, globalUserId).
    template <class P, class... Params, class... Values>
    std::function<RequestBuilder()> ask(RequestBuilder (P::*operation)(Params...), const Values&... values) {
        return [provider = injector->get<P>(), operation, values...] {
            return (provider.get()->*operation)(values...);
        };
    }

    // The model hears of the data before any caller does.
    template <class T, class Answer = T>
    Promise<T> load(Load<T>& shared, bool fromCache, Question<T, Answer> question,
                    typename Promise<T>::Handler onLoaded = {}) {
        const auto start = [&](const Ref<Deferred<T>>& deferred) {
            run({.ask = std::move(question.ask),
                 .answerClass = ResultClass::of<Answer>(),
                 .take =
                     [deferred, isValid = std::move(question.isValid),
                      take = std::move(question.take)](const Any& value) {
                         const auto* answer = value.find<Answer>();
                         if (!answer || (isValid && !isValid(*answer))) return false;
                         if constexpr (std::is_same_v<T, Answer>) {
                             deferred->resolve(*answer);
                         } else {
                             deferred->resolve(take(*answer));
                         }
                         return true;
                     },
                 .fail = [deferred](const Ref<Error>& error) { deferred->reject(error); },
                 .timeOut = question.timeOut,
                 .tries = question.tries,
                 .triesWithoutConnection = question.triesWithoutConnection,
                 .endsWhenEmpty = question.endsWhenEmpty,
                 .isCatalogue = question.isCatalogue,
                 .failure = question.failure});
        };
        return shared.load(fromCache, start, std::move(onLoaded), logFailure());
    }

    // What is the same for all players, and loaded once. The start asks for all catalogues together: each has
    // the time that the largest takes.
    template <class T, class Answer = T>
    Promise<T> loadCatalogue(Load<T>& shared, Question<T, Answer> question,
                             typename Promise<T>::Handler onLoaded = {}) {
        question.isCatalogue = true;
        question.timeOut = 10;
        return load<T, Answer>(shared, true, std::move(question), std::move(onLoaded));
    }

private:
    void run(Loading loading);
    Callback<const Ref<Error>&> logFailure();
};

} // namespace poker::connection
