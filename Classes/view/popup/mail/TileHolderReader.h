#pragma once

#include "Ext/BoundLabel.h"
#include "view/popup/mail/MailReader.h"

class SystemLabel;

/** A report of a tile, with the player who holds it. */
class TileHolderReader : public ReportReader
{
public:
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

protected:
    bool initTileReport(MailInfo* mail);
    /** From "name", "pic", "picVer" and "uid". */
    void showHolder(const ValueDict* player, const std::string& level, float pictureWidth);
    virtual void goToTile() = 0;

    Bound<CCLabelQJ> m_titleText;
    BoundLabel m_occupyText;
    Bound<Node> m_moveNode;
    Bound<Node> m_armyBarBack;

private:
    void onBtnPosClick(RefObject* sender, unsigned event);

    Bound<SystemLabel> m_palyName;
    Bound<CCLabelQJ> m_playLv;
    Bound<Node> m_picHeadNode;
};
