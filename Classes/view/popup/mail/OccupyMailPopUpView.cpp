/*
 * Shows the report of a camp: where it is, who holds the tile and which troops stand there. The
 * set-up moves the head section into the scrolled body and hides the parts that depend on the
 * mail's content. Once refreshView runs, it writes the place, then the holder, then the troops,
 * and measures the body again at the end. That order matters, as the troops' part may replace the
 * text on the place.
 */
#include "view/popup/mail/OccupyMailPopUpView.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/text/SystemLabel.h"
#include "view/popup/mail/DetectArmyCell.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/Sheets.h"

#include <cmath>

namespace
{
/** Tiles of which a text of their own tells all. */
const char* ownTextOf(int pointType)
{
    // Null stands for an ordinary tile, whose text names the coordinates and whose troops may be
    // listed.
    return pointType == 10 ? "105712" : pointType == 12 ? "105713" : nullptr;
}
} // namespace

OccupyMailPopUpView* OccupyMailPopUpView::create(MailInfo* mail)
{
    return createWith<OccupyMailPopUpView>(&OccupyMailPopUpView::init, mail);
}

bool OccupyMailPopUpView::init(MailInfo* mail)
{
    if (!initTileReport(mail))
        return false;
    setTitleName(mail->fromName);
    useSheets(this, {204});
    m_titleText->setString(localText("105536"));
    // This reference keeps the node alive between leaving its old parent and being placed in the
    // body.
    const CCSafeObject<Node> head = m_moveNode;
    head->removeFromParent(false);
    head->setAnchorPoint({0, 0});
    placeSection(head, static_cast<int>(head->getContentSize().height));
    m_playerNode->setVisible(false);
    m_failNode->setVisible(false);
    m_armyBarBack->setVisible(false);
    showBody(-m_layoutY);
    showOrFetch();
    return true;
}

bool OccupyMailPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return TileHolderReader::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_playerNode, m_failNode, m_failText, m_armsName, m_armsNun);
}

void OccupyMailPopUpView::refreshView()
{
    showOccupation();
    m_playerNode->setVisible(m_mail->occupyUser);
    if (m_mail->occupyUser)
        showHolder(m_mail->occupyUser, "Lv." + std::to_string(m_mail->occupyUser->getInt("lv")), 92);
    // A mail without troop data gets neither the list nor the notice of an empty one.
    if (m_mail->arms && !ownTextOf(m_mail->pointType))
        showTroops();
    // Troop rows may have been placed since init gave the height, so it is told anew.
    showBody(-m_layoutY);
}

void OccupyMailPopUpView::showOccupation()
{
    const Point tile = reportTile(m_mail, m_mail->occupyPointId);
    const char* ownText = ownTextOf(m_mail->pointType);
    // A text of its own wins over the treasure map's. Otherwise the coordinates are rounded to
    // whole numbers, so 11.9 reads as 12.
    m_occupyText->setString(
        ownText ? localText(ownText)
                : localText(m_mail->isTreasureMap ? "111506" : "105538",
                            {"", std::to_string(std::lround(tile.x)), std::to_string(std::lround(tile.y))}));
}

void OccupyMailPopUpView::showTroops()
{
    const std::vector<ValueDict*> troops = recordsOf(m_mail->arms);
    if (troops.empty())
    {
        // An empty list with a known holder adds nothing. Without one the notice appears, and the
        // text that showOccupation has just written is replaced.
        m_failNode->setVisible(!m_mail->occupyUser);
        if (m_mail->occupyUser)
            return;
        m_failText->setString(localText("114009"));
        m_occupyText->setString(localText("105588"));
        return;
    }
    m_armyBarBack->setVisible(true);
    m_armsName->setString(localText("108557"));
    m_armsNun->setString(localText("105558"));
    for (const ValueDict* troop : troops)
    {
        Node* row = DetectArmyCell::create(troop->getText("armyId"), troop->getInt("armyNum"), false, false);
        placeSection(row, static_cast<int>(row->getContentSize().height), 16);
    }
}

void OccupyMailPopUpView::goToTile()
{
    // Uses the same point as the text does, so the player lands on the tile that was named.
    goToReportTile(m_mail->occupyPointId, reportTile(m_mail, m_mail->occupyPointId));
}
