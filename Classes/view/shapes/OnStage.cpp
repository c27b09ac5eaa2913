/*
 * Ties observers, timers, touches and keys to a node's time on the stage. Each function gives
 * whileOnStage a pair of callbacks, the second of which undoes the first. They hold copies of
 * plain pointers, so a delegate must live as long as the node can still enter or leave. Only
 * notices carry something from one stay to the next, a count of posts.
 */
#include "view/shapes/OnStage.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/node/Node.h"

#include <memory>
#include <optional>
#include <utility>

static CCSafeNotificationCenter* notices()
{
    return CCSafeNotificationCenter::sharedNotificationCenter();
}

void observeOnStage(Node* node, const std::string& notice, NoticeHandler handler, Missed missed)
{
    // Both callbacks copy the pointer and so share one value. It is empty before the first exit,
    // and stays so with Missed::forget.
    const auto postsAtExit = std::make_shared<std::optional<unsigned>>();
    node->whileOnStage(
        [=]
        {
            notices()->addObserver(node, handler, notice);
            // Emptied as it is read, so an exit is caught up with once: a count of 5 then and 7
            // now calls the handler one time, not two.
            const std::optional<unsigned> before = std::exchange(*postsAtExit, std::nullopt);
            if (before && *before != notices()->countPosts(notice))
                handler(node, nullptr);
        },
        [=]
        {
            notices()->removeObserver(node, notice);
            if (missed == Missed::catchUp)
                *postsAtExit = notices()->countPosts(notice);
        });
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
