#include "view/popup/events/DailyRwdView.h"

#include "engine/base/Log.h"

DailyRwdView* DailyRwdView::create(int /*mode*/)
{
    PENDING();
    return createWith<DailyRwdView>(&DailyRwdView::init);
}

void DailyRwdView::setListNodeVisible(bool /*visible*/)
{
    PENDING();
}

Node* DailyRwdView::getGuideNode(const std::string& /*name*/)
{
    PENDING();
    return nullptr;
}
