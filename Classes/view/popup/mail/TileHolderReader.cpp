/*
 * Shows who holds a tile: name, level and portrait, on a layout shared by the derived readers.
 * initTileReport has to succeed before showHolder is called, since showHolder writes into nodes
 * bound by the layout. A click on the position is passed on to goToTile, which the derived reader
 * supplies.
 */
#include "view/popup/mail/TileHolderReader.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "view/popup/mail/ReportParts.h"

#include <algorithm>

bool TileHolderReader::initTileReport(MailInfo* mail)
{
    if (!initReader(mail, "OccupyMailCCB"))
        return false;
    layOutFrame();
    return true;
}

bool TileHolderReader::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return ReportReader::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_titleText, m_occupyText, m_moveNode, m_armyBarBack, m_palyName, m_playLv,
                        m_picHeadNode);
}

ControlHandler TileHolderReader::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    if (const ControlHandler common = ReportReader::onResolveCCBCCControlSelector(target, name))
        return common;
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtnPosClick", &TileHolderReader::onBtnPosClick);
}

void TileHolderReader::showHolder(const ValueDict* player, const std::string& level, float pictureWidth)
{
    m_palyName->setString(plainLine(player->getText("name")));
    m_playLv->setString(level);
    Sprite* portrait = createPortrait(player->getText("pic"));
    // Only ever makes the picture smaller: for a width of 90, a picture of 180 is halved, while
    // one of 60 would give 1.5 and is kept at 1. The inner max avoids a division by zero for a
    // picture without width.
    portrait->setScale(std::min(1.0f, pictureWidth / std::max(1.0f, portrait->getContentSize().width)));
    m_picHeadNode->addChild(portrait);
    addCustomPortrait(m_picHeadNode, player->getText("uid"), player->getInt("picVer"), 90);
}

void TileHolderReader::onBtnPosClick(RefObject* /*sender*/, unsigned /*event*/)
{
    goToTile();
}
