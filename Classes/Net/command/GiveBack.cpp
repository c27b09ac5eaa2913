/*
 * Remembers which item a command has used up, and how many, so that its fail callback can put them
 * back when the server refuses. A separate function shows the hint that an item was used.
 */
#include "Net/command/GiveBack.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Net/NetResult.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"

namespace
{
class TakenItem : public RefObject
{
public:
    TakenItem(int itemId, int count) : m_itemId(itemId), m_count(count) {}
    void failed(RefObject* result)
    {
        // The cast gives null for a missing result or one of another type; then, as with codes
        // other than serverError, nothing is put back.
        auto* failure = dynamic_cast<NetResult*>(result);
        if (failure && failure->getErrorCode() == NetResult::serverError)
            ToolController::getInstance()->giveBack(m_itemId, m_count);
    }

private:
    const int m_itemId;
    const int m_count;
};
} // namespace

void tellUsed(int itemId)
{
    CCCommonUtils::flyHintWithDefault(CCCommonUtils::getIcon(std::to_string(itemId)), localText("104908"),
                                      localText("104909", {toolOf(itemId).getName()}));
}

ObjectCallback* giveBackWhenRefused(int itemId, int count)
{
    auto* item = new TakenItem(itemId, count);
    item->autorelease();
    return ObjectCallback::create(item, &TakenItem::failed);
}
