#include "Operations.h"

namespace poker::server {

const std::vector<OperationRow>& GameServer::operations() {
    static const std::vector<OperationRow> all = [] {
        std::vector<OperationRow> rows;
        for (const auto* feature : {
                 &accountOperations(),
                 &bonusOperations(),
                 &catalogueOperations(),
                 &chatOperations(),
                 &friendOperations(),
                 &giftOperations(),
                 &marketOperations(),
                 &mediaOperations(),
                 &playerOperations(),
                 &profileOperations(),
                 &pushOperations(),
                 &seatOperations(),
                 &tableOperations(),
                 &topOperations(),
                 &tourneyOperations(),
             })
            rows.insert(rows.end(), feature->begin(), feature->end());
        return rows;
    }();
    return all;
}

} // namespace poker::server
