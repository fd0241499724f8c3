#pragma once

#include "kit/DataGrid.h"

namespace poker::game {

// Yellow over the column that the list is sorted by.
class TablesDataGridHeaderRenderer final : public Styled<TablesDataGridHeaderRenderer, DataGridHeader> {
protected:
    void draw() override;
};

// What the lists tell of cash tables, or of those of tourneys, in the player's language.
std::vector<DataGridColumn> tableColumns(bool isTourney);

} // namespace poker::game
