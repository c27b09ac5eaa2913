#include "Ext/GUI/CCMultiColTableView.h"

#include "engine/base/Log.h"

CCMultiColTableView* CCMultiColTableView::create(CCMultiColTableViewDataSource* /*source*/,
                                                 const Size& /*viewSize*/, Node* /*container*/)
{
    PENDING();
    return nullptr;
}

TableViewCell* CCMultiColTableView::dequeueGrid()
{
    PENDING();
    return nullptr;
}

void CCMultiColTableView::setMultiColTableViewDelegate(CCMultiColTableViewDelegate* /*delegate*/)
{
    PENDING();
}

CCMultiColTableViewDelegate* CCMultiColTableView::getMultiColTableViewDelegate()
{
    PENDING();
    return nullptr;
}
