/*
 * Wraps what a script draws for an event in a popup. Both views are made through createHost, which
 * runs the given LuaController method and gives null when there is nothing to show;
 * ActivityRwdView then also enlarges the result on HD screens.
 */
#include "view/popup/events/ActivityScriptedViews.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "controller/ActivityController.h"
#include "controller/LuaController.h"
#include "engine/director/Director.h"

namespace
{
using Draw = Node* (LuaController::*)(ActivityEventObj*);

template <class View>
View* createHost(ActivityEventObj* event, Draw draw, const Size& size)
{
    LuaController* scripts = LuaController::getInstance();
    if (!scripts->checkActLuaValid(event))
        return nullptr;
    // Kept from before the host is made and the script draws, so that a failed attempt can put it
    // back.
    const bool wasHD = CCCommonUtils::getIsHDViewPort();
    View* host = createWith<View>(&PopupBaseView::init);
    host->setContentSize(size);
    Node* panel = (scripts->*draw)(event);
    // A panel without children counts as a failure too.
    if (!panel || panel->getChildrenCount() == 0)
    {
        if (isHD())
            CCCommonUtils::setIsHDViewPort(wasHD); // or all that is on the screen would stay too large
        return nullptr;
    }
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
    auto* host = createHost<ActivityRwdView>(event, &LuaController::createActivityRwdView,
                                             Director::shared()->getWinSize());
    if (host && isHD())
    {
        // The script has drawn it for a telephone's window, but the panels below need an HD tablet's.
        host->setIsHDPanel(true);
        // Sized again, as createHost did it before the HD switch. The last child is the panel
        // added there; a scale of 2.4 turns a width of 640 into 1536.
        host->setContentSize(Director::shared()->getWinSize());
        host->getChildren().back()->setScale(2.4f);
    }
    return host;
}

ActivityRwdView* ActivityRwdView::createByActId(const std::string& id)
{
    ActivityEventObj* event = ActivityController::getInstance()->getActObj(id);
    return event ? create(event) : nullptr;
}
