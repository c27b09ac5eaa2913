/*
 * Puts an icon for one flash pack on the display, with the number still left. init chooses the
 * pack once and keeps its id; after that every frame looks the pack up by this id and shows or
 * hides the parent accordingly. The number comes from GlobalData: a request goes out on entering
 * the stage and then on a tick of 60, and limitNumChange writes the label when the controller's
 * notification arrives.
 */
#include "view/popup/offers/PanicBuying.h"

#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/OfferCommands.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "model/GlobalData.h"
#include "view/popup/offers/PackOffer.h"
#include "view/popup/offers/PanicBuyingView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

PanicBuying* PanicBuying::create()
{
    return createWith<PanicBuying>(&PanicBuying::init);
}

bool PanicBuying::init()
{
    const GoldExchangeItem* best = nullptr;
    // The highest popup wins, and of equals the one met first, as the comparison is strict: popups
    // 0, 3, 5, 5 give the third pack. A popup of 0 or the image "close" keeps a pack off the
    // display.
    for (const GoldExchangeItem* pack : PanicBuyingView::packsOnSale())
        if (pack->popup != 0 && pack->popup_image != "close" && (!best || pack->popup > best->popup))
            best = pack;
    if (!best)
        return false;
    m_packId = best->id;
    useSheets(this, {8});
    CCBLoadFile("PanicBuyingIcon", this, this);
    // Called by hand so that the label has a text before the first notification; it needs the
    // label that the layout has just bound.
    limitNumChange(nullptr);
    schedule(&PanicBuying::onEnterFrame);
    observeOnStage(this, GoldExchangeController::limitNumChange, &PanicBuying::limitNumChange);
    tickOnStage(this, &PanicBuying::requestLimitNum, 60);
    return true;
}

void PanicBuying::onEnter()
{
    CCAniNode::onEnter();
    requestLimitNum(0);
}

void PanicBuying::requestLimitNum(float /*seconds*/)
{
    (new RequestLimitNumCommand)->sendAndRelease();
}

void PanicBuying::limitNumChange(RefObject* /*object*/)
{
    const int left = GlobalData::shared()->limitGiftCount;
    m_numLabel->setString(left == 0 ? localText("7000082") : localText("7000084", {CC_CMDITOA(left)}));
}

/** Its place on the display goes with the pack. */
void PanicBuying::onEnterFrame(float /*seconds*/)
{
    // Looked up anew each frame, since the pack may have left the list; a missing pack hides the
    // parent just as an ended one does.
    const GoldExchangeItem* pack = GoldExchangeController::findPack(m_packId);
    if (getParent())
        getParent()->setVisible(pack && secondsUntilEnd(*pack) > 0);
}

bool PanicBuying::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_numLabel);
}
