/*
 * Fills a report about a zone from the one dictionary holdInfo in the mail. Its "hold" entry,
 * compared as text with "true", picks both the title and the wording of the report, and any other
 * value gives the second wording. The base class supplies the layout, the holder's display and the
 * way to the map, for which goToTile gives the target.
 */
#include "view/popup/mail/HoldZoneMail.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/text/SystemLabel.h"
#include "view/popup/mail/ReportParts.h"

HoldZoneMail* HoldZoneMail::create(MailInfo* mail)
{
    return createWith<HoldZoneMail>(&HoldZoneMail::init, mail);
}

bool HoldZoneMail::init(MailInfo* mail)
{
    if (!initTileReport(mail))
        return false;
    m_armyBarBack->setVisible(false);
    showAtOnce();
    return true;
}

void HoldZoneMail::refreshView()
{
    const ValueDict* zone = m_mail->holdInfo;
    m_titleText->setString(localText(zone->getText("hold") == "true" ? "105788" : "105791"));
    m_occupyText->setString(report());
    // The text must be set first, because its height decides how far down the node goes. With a
    // height of 1000, a top bar of 100, a text of 120 and a node of 200, the result is 1000 - 100
    // - 120 - 100 - 40 = 640.
    m_moveNode->setPositionY(getContentSize().height - getTopBarHei() - m_occupyText->getSize().height -
                             m_moveNode->getContentSize().height / 2 - 40);
    showHolder(zone, localText("107005", {zone->getText("level")}), 80);
}

/** Two lines. */
std::string HoldZoneMail::report() const
{
    const ValueDict* zone = m_mail->holdInfo;
    const std::string x = std::to_string(zone->getInt("x"));
    const std::string y = std::to_string(zone->getInt("y"));
    const std::string name = plainLine(zone->getText("allianceName"), 30);
    // The brackets belong to the name, so a zone without an alliance shows no empty pair.
    const std::string alliance = name.empty() ? "" : "(" + name + ")";
    if (zone->getText("hold") == "true")
        return textWithNames("105789", {alliance, x, y}) + "\n" + textWithNames("105790", {alliance});
    return textWithNames("105793", {x, y, alliance, plainLine(zone->getText("name"), 30)}) + "\n" +
           localText("105794");
}

void HoldZoneMail::goToTile()
{
    // The map wants the tile both as an index and as a point; the index is worked out from the
    // same x and y that the report prints.
    const Point tile(m_mail->holdInfo->getInt("x"), m_mail->holdInfo->getInt("y"));
    goToReportTile(WorldController::getIndexByPoint(tile), tile);
}
