#pragma once

#include "kernel/Subject.h"
#include "kit/DataGrid.h"
#include "kit/Tap.h"

namespace poker {
class Label;
}
namespace poker::table {
class TableModel;
}

namespace poker::game {

class IconsGroup;

// One value of a table in the lists. It follows the table while it shows it.
class TablesDataGridCellRenderer final : public Styled<TablesDataGridCellRenderer, DataGridCell> {
public:
    // The player has chosen the table: by a tap on a device, by a double click in a browser. It bubbles.
    static constexpr EventName<ControlEvent, Ref<table::TableModel>> TABLE_CHANGE_TRIGGERED{
        "table_change_triggered"};

    // Throws an Error when there is no such field.
    explicit TablesDataGridCellRenderer(std::string_view dataField);

protected:
    void commitData() override;
    void draw() override;
    void onRemovedFromStage() override;

private:
    using Table = table::TableModel;
    struct Field {
        std::string_view name;
        void (TablesDataGridCellRenderer::*show)(const Table& table);
    };
    static const Field FIELDS[];
    static const Field& fieldOf(std::string_view name);

    void showName(const Table& table);
    void showType(const Table& table);
    void showBlinds(const Table& table);
    void showUsers(const Table& table);
    void showDeposit(const Table& table);
    void showAverageStack(const Table& table);
    void showTourneyType(const Table& table);
    void showTourneyStatus(const Table& table);
    void showText(Words text);
    IconsGroup& emptyIcons();

    const Field& field_;
    Ref<Table> table_;
    Subject updates_{this};
    Ref<Label> label_;
    Ref<IconsGroup> icons_;
    Ref<Tap> tap_;
};

} // namespace poker::game
