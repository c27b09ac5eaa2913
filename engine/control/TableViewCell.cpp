#include "engine/control/TableViewCell.h"

TableViewCell* TableViewCell::create()
{
    auto* cell = new TableViewCell();
    cell->autorelease();
    return cell;
}
