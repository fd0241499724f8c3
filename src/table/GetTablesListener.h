#pragma once

#include "kernel/Error.h"

namespace poker::table {

struct TableContract;

// Who asked for tables like the current one.
class GetTablesListener {
public:
    virtual ~GetTablesListener() = default;
    // Never an empty list.
    virtual void onTablesComplete(const List<TableContract>& tables) = 0;
    virtual void onTablesError(const Ref<Error>& error) = 0;
};

} // namespace poker::table
