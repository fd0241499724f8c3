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

// Asks until an answer is of use, and settles what waits for it.
template <class T, class Answer>
class LoadCommand final : public RequestCommand<Answer> {
public:
    LoadCommand(Ref<Object> owner, Ref<Deferred<T>> load, Question<T, Answer> question)
        : owner_(std::move(owner)), load_(std::move(load)), question_(std::move(question)) {}

    void execute() override { this->setLimit(question_.tries); }
    void executeInternal() override {
        question_.ask().addResponder(this->responder()).timeOut(question_.timeOut).execute();
    }
    void dispatchComplete(bool isSuccessful, const Any& data = {}) override {
        if (!isSuccessful) load_->reject(make<Error>(question_.failure));
        RequestCommand<Answer>::dispatchComplete(isSuccessful, data);
    }

private:
    void onResult(const Answer* answer) override {
        if (!answer || (question_.isValid && !question_.isValid(*answer))) {
            const Any shown = answer ? Any(*answer) : Any();
            question_.isCatalogue ? this->logger->error("contract is not valid: {0}", shown)
                                  : this->logger->warn("contract is not valid: {0}", shown);
            if (!answer && question_.endsWhenEmpty) return this->dispatchComplete(false);
            return this->dispatchFail();
        }
        if constexpr (std::is_same_v<T, Answer>) {
            load_->resolve(*answer);
        } else {
            load_->resolve(question_.take(*answer));
        }
        this->dispatchComplete(true);
    }
    void onError(const OperationError& error) override {
        if (!question_.triesWithoutConnection) return RequestCommand<Answer>::onError(error);
        this->logger->error("error: {0}", error.text());
        this->dispatchFail();
    }

    Ref<Object> owner_; // the question's functions belong to it
    Ref<Deferred<T>> load_;
    Question<T, Answer> question_;
};

// A model whose data the server has. Each load is shared by all who ask while it runs, and after it:
//
//     Promise<LevelsContract> getLevels() {
//         return loadCatalogue(levels_, {.ask = ask(&PokerUserProvider::getLevelsConfig), .timeOut = 10},
//                              bind(this, &LevelService::onLevels));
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
            Ref<LoadCommand<T, Answer>> command;
            {
                // The model's name stands in the log.
                const PayloadScope scope(*injector, {payload(logger.ref())});
                command = injector->create<LoadCommand<T, Answer>>(Ref<Object>(this), deferred,
                                                                   std::move(question));
            }
            try {
                command->run();
            } catch (...) {
                command->cancel(); // the question can't even be put
                throw;
            }
        };
        return shared.load(fromCache, start, std::move(onLoaded),
                           bind(this, [this](const Ref<Error>& error) { logger->error(error->text()); }));
    }

    // What is the same for all players, and loaded once.
    template <class T, class Answer = T>
    Promise<T> loadCatalogue(Load<T>& shared, Question<T, Answer> question,
                             typename Promise<T>::Handler onLoaded = {}) {
        question.isCatalogue = true;
        return load<T, Answer>(shared, true, std::move(question), std::move(onLoaded));
    }
};

} // namespace poker::connection
