/*
 * Gives report rows a time and a link to a tile. load binds the layout and registers for touches,
 * showTile writes the coordinates and remembers the point, and a tap on them goes to that point.
 */
#include "view/popup/mail/TileReportCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/WorldController.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/OnStage.h"

namespace
{
constexpr float longestTap = 10;
} // namespace

void TileReportCell::load(const char* layout)
{
    const Node* root = CCBLoadFile(layout, this, this);
    // The layout's own size is used only on HD screens and if it was loaded; otherwise the row is
    // 640 by 130.
    setContentSize(root && isHD() ? root->getContentSize() : Size(640, 130));
    touchesOnStage(this, 2, Swallow::no);
}

bool TileReportCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_posTxt, m_timeText, m_posBG, m_underlineSpr);
}

void TileReportCell::showTile(int pointId)
{
    m_pointId = pointId;
    m_posTxt->setString(coordinatesText("105521", WorldController::getPointByIndex(pointId)));
    // Measured after the text is set, so that the underline and the area open to touches are as
    // wide as the coordinates shown.
    const float width = m_posTxt->getShownSize().width;
    m_posBG->setContentSize({width, m_posBG->getContentSize().height});
    m_underlineSpr->setContentSize({width, m_underlineSpr->getContentSize().height});
}

void TileReportCell::showTime(long seconds)
{
    m_timeText->setString(CCCommonUtils::timeStampToDate(seconds));
}

bool TileReportCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Rows go on below what frames their list.
    return m_isLink && isTouchInside(m_posBG, touch) && isTouchUnclipped(this, touch);
}

// The place is not tested again, as ccTouchBegan accepted only touches on the coordinates; a
// movement of exactly 10 is still a tap.
void TileReportCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (movedY(touch) <= longestTap) // else the list was scrolled
        goToReportTile(m_pointId, WorldController::getPointByIndex(m_pointId));
}
