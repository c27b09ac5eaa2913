#pragma once

#include "engine/control/TableView.h"

/** For lists whose scrolling and taps mean nothing to their popup. */
class DefaultTableViewDelegate : public TableViewDelegate
{
public:
    void scrollViewDidScroll(ScrollView* /*view*/) override {}
    void scrollViewDidZoom(ScrollView* /*view*/) override {}
    void tableCellTouched(TableView* /*table*/, TableViewCell* /*cell*/) override {}
};
