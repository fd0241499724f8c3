#pragma once

#include "kernel/Subject.h"
#include "kit/DataGrid.h"
#include "kit/Label.h"
#include "kit/ListControl.h"
#include "kit/ScrollContainer.h"
#include "kit/TouchState.h"
#include "mvc/Injector.h"

// The lists of all screens.
namespace poker::controls {

// Its bars float beside the rows and fade when scrolling stops.
class CustomList : public Styled<CustomList, ListControl> {
public:
    CustomList();

    void setScrollPaddingLeft(double padding) { setStyle(scrollPaddingLeft_, padding); }
    void setScrollPaddingRight(double padding) { setStyle(scrollPaddingRight_, padding); }
    void setScrollGap(double gap) { setStyle(scrollGap_, gap); }

    void scrollToBegin(double seconds = 0);

protected:
    void layOutScrollBars() override;

private:
    Style<double> scrollPaddingLeft_{0};
    Style<double> scrollPaddingRight_{0};
    Style<double> scrollGap_{0};
};

// Titles over the columns of a list: at its left edge, in the middle and at four fifths.
class HeaderList : public Styled<HeaderList, Control> {
public:
    using Factory = std::function<Ref<DisplayObject>(const Any& record)>;
    using Initializer = std::function<void(DisplayObject& header, const Any& record)>;

    void setDataProvider(Ref<ListCollection> data);
    // Without a factory a header is a label with the record's text.
    void setCustomItemFactory(Factory factory);
    void setItemInitializer(Initializer initializer);

protected:
    void draw() override;

private:
    void makeHeaders();

    Ref<ListCollection> data_;
    Subject items_{this};
    Factory factory_;
    Initializer initializer_;
};

// The grid of the table lists: a line between its headers, a gap between its rows.
class CustomDataGrid : public Styled<CustomDataGrid, DataGrid> {
public:
    CustomDataGrid() { setColumnGap(1); }
    void setGap(double gap) { setRowGap(gap); }
    void setHeightHeaderGroup(double height) { setHeaderHeight(height); }
};

// Its bar stands beside the content.
class CustomScrollContainer : public Styled<CustomScrollContainer, ScrollContainer> {
protected:
    void layOutScrollBars() override;
};

// Each row of the list gets a provider of its own.
template <class Provider>
void provideRows(ListControl& list, Injector& injector) {
    list.setItemRendererDataProviderFactory(
        [maker = Ref<Injector>(&injector)](auto) { return maker->create<Provider>(); });
}

// A cell of a grid with lines between the cells.
class ExtendedLayoutGroupListItemRenderer
    : public Styled<ExtendedLayoutGroupListItemRenderer, ListItemRenderer> {
public:
    void setBackgroundHoverSkin(Ref<DisplayObject> skin) { setStyle(hoverSkin_, std::move(skin), STATE); }
    void setBackgroundDownSkin(Ref<DisplayObject> skin) { setStyle(downSkin_, std::move(skin), STATE); }
    // So many cells share a row; the last one has no line at its right.
    void setMaxColumnCount(int count);
    void setLinePadding(double padding) { setStyle(linePadding_, padding); }
    void setLineThickness(double thickness) { setStyle(lineThickness_, thickness); }
    void setColor(std::uint32_t color) { setStyle(color_, color); }
    void setBottomLine(Ref<DisplayObject> line) { setStyle(bottomLine_, std::move(line)); }
    void setRightLine(Ref<DisplayObject> line) { setStyle(rightLine_, std::move(line)); }

protected:
    void draw() override;
    bool isPlaced(const DisplayObject& child) const override;

private:
    void placeLine(const Ref<DisplayObject>& line, const Rectangle& place);

    Style<Ref<DisplayObject>> hoverSkin_;
    Style<Ref<DisplayObject>> downSkin_;
    Style<double> linePadding_{0};
    Style<double> lineThickness_{1};
    Style<std::uint32_t> color_{0xFFFFFF};
    Style<Ref<DisplayObject>> bottomLine_;
    Style<Ref<DisplayObject>> rightLine_;
    Ref<DisplayObject> shownSkin_;
    int columns_ = 0;
    Ref<TouchState> touch_ = make<TouchState>(*this, bind(this, [this] { invalidate(STATE); }));
};

} // namespace poker::controls
