#include "view/popup/events/ActivityScriptedViews.h"

#include "controller/ActivityController.h"
#include "controller/LuaController.h"
#include "engine/director/Director.h"

namespace
{
using Draw = Node* (LuaController::*)(ActivityEventObj*);

template <class View>
View* createHost(ActivityEventObj* event, Draw draw, const Size& size)
{
    View* host = createWith<View>(&PopupBaseView::init);
    LuaController* scripts = LuaController::getInstance();
    if (!host || !scripts->checkActLuaValid(event))
        return nullptr;
    host->setContentSize(size);
    Node* panel = (scripts->*draw)(event);
    if (!panel || panel->getChildrenCount() == 0)
        return nullptr;
    host->addChild(panel);
    return host;
}
} // namespace

ActivityDetailView* ActivityDetailView::create(ActivityEventObj* event)
{
    return createHost<ActivityDetailView>(event, &LuaController::createActivityView, {640, 852});
}

ActivityRwdView* ActivityRwdView::create(ActivityEventObj* event)
{
    return createHost<ActivityRwdView>(event, &LuaController::createActivityRwdView,
                                       Director::shared()->getWinSize());
}

ActivityRwdView* ActivityRwdView::createByActId(const std::string& id)
{
    ActivityEventObj* event = ActivityController::getInstance()->getActObj(id);
    return event ? create(event) : nullptr;
}
