#include "view/shapes/OnStage.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/node/Node.h"

static CCSafeNotificationCenter* notices()
{
    return CCSafeNotificationCenter::sharedNotificationCenter();
}

void observeOnStage(Node* node, const std::string& notice, NoticeHandler handler)
{
    node->whileOnStage([=] { notices()->addObserver(node, handler, notice); },
                       [=] { notices()->removeObserver(node, notice); });
}

void tickOnStage(Node* node, TimerHandler handler, float interval)
{
    node->whileOnStage([=] { node->schedule(handler, interval); }, [=] { node->unschedule(handler); });
}

void touchesOnStage(Node* node, TouchDelegate* delegate, int priority, Swallow swallow)
{
    TouchDispatcher* dispatcher = TouchDispatcher::shared();
    node->whileOnStage([=] { dispatcher->addTargetedDelegate(delegate, priority, swallow == Swallow::yes); },
                       [=] { dispatcher->removeDelegate(delegate); });
}

void keysOnStage(Node* node, KeyDelegate* delegate)
{
    KeyDispatcher* dispatcher = KeyDispatcher::shared();
    node->whileOnStage([=] { dispatcher->addDelegate(delegate); },
                       [=] { dispatcher->removeDelegate(delegate); });
}
