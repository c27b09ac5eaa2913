/*
 * Makes plain cells, which have no index until a table sets one.
 */
#include "engine/control/TableViewCell.h"

TableViewCell* TableViewCell::create()
{
    return createWith<TableViewCell>(&TableViewCell::init);
}
