/*
 * Shows one office with its title, holder and picture, and opens the popup for that office on a
 * tap. The two kinds of cell share this code and are created here with different layouts. A cell
 * redraws itself when an event names its office as cleared, reading the office object it already
 * holds.
 */
#include "view/popup/kingdom/KingdomOfficeCells.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/LocalController.h"
#include "engine/draw/Sprite.h"
#include "model/NameAndPortrait.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/kingdom/KingdomOffices.h"
#include "view/popup/kingdom/KingdomRemoveAppointView.h"
#include "view/shapes/OnStage.h"

// The touch area and the manage flag are stored before anything can use them, and the layout is
// loaded before setData fills its nodes.
bool KingdomOfficeCell::init(const char* layout, OfficeInfo* office, Node* touchArea, bool manage)
{
    m_touchArea = touchArea;
    m_manage = manage;
    loadLayout(this, layout);
    setData(office);
    observeOnStage(this, officeCleared, &KingdomOfficeCell::refresh);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool KingdomOfficeCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_cellBg, m_iconNode, m_nameTxt, m_officalsTxt, m_clickArea);
}

// A null office is allowed: refreshView then leaves the texts and picture as they were, and taps
// do nothing.
void KingdomOfficeCell::setData(OfficeInfo* office)
{
    m_office = office;
    refreshView();
}

void KingdomOfficeCell::refreshView()
{
    constexpr int longestName = 10;
    if (!m_office)
        return;
    const OfficeInfo& office = *m_office;
    m_officalsTxt->setString(office.name);
    const std::string holder = cutName(nameWithAlliance(office.holderAbbr, office.holderName), longestName);
    // An empty holderUid means vacant, and a fixed text takes the place of the holder's name.
    m_nameTxt->setString(office.holderUid.empty() ? localText("110077") : holder);
    showOfficePicture(m_iconNode, office, getUploadedSize());
}

void KingdomOfficeCell::refresh(RefObject* officeId)
{
    if (m_office && numberIn(officeId) == m_office->id)
        setData(m_office);
}

// A tap

bool KingdomOfficeCell::isOnCell(Touch* touch) const
{
    return isTouchInside(m_clickArea, touch) && isTouchInside(m_touchArea, touch);
}

bool KingdomOfficeCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Refusing the touch here means that no end of it arrives, so the cell is darkened only when
    // it will also be restored.
    if (!isOnCell(touch))
        return false;
    m_cellBg->setColor({128, 128, 128});
    return true;
}

void KingdomOfficeCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Restored before the checks, or a drag that ends elsewhere would leave the cell dark.
    m_cellBg->setColor({255, 255, 255});
    // The finger may move less than 30 each way: 29 still opens the popup, 30 does not.
    if (!m_office || !isOnCell(touch) || movedX(touch) >= 30 || movedY(touch) >= 30)
        return;
    playConfirm();
    openPopup(KingdomRemoveAppointView::create(m_office, m_manage));
}

// The two kinds

KingdomOfficalsCell* KingdomOfficalsCell::create(OfficeInfo* office, Node* touchArea, bool manage)
{
    return createWith<KingdomOfficalsCell>(&KingdomOfficalsCell::init, "KingdomOfficalsCell", office,
                                           touchArea, manage);
}

// Differs from the other kind's create only in the class and the layout name.
KingdomServantCell* KingdomServantCell::create(OfficeInfo* office, Node* touchArea, bool manage)
{
    return createWith<KingdomServantCell>(&KingdomServantCell::init, "KingdomServantCell", office, touchArea,
                                          manage);
}
