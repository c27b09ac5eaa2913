/*
 * Declares the report row that setData fills from one mail, using labels and nodes that the layout
 * binds by name.
 */
#pragma once

#include "Ext/BoundLabel.h"
#include "view/popup/mail/TileReportCell.h"

class MailInfo;

/** What a dragon's action has brought or cost the player. */
class MailDragonCell : public TileReportCell
{
public:
    static MailDragonCell* create(MailInfo* mail);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(MailInfo* mail);
    void setData(MailInfo* mail);
    void showAction(const MailInfo& mail);
    /** The name of its kind. */
    std::string showDragon(const MailInfo& mail);
    void showAmount(const MailInfo& mail);

    /* Has no .png ending, which is added when the head is drawn; showDragon may replace what the
       mail gave. */
    std::string m_picture;
    Bound<CCLabelQJ> m_titleText;
    BoundLabel m_rewardTitleText;
    BoundLabel m_nameText;
    Bound<Node> m_totalNode;
    Bound<Node> m_headNode;
    Bound<Node> m_rewardNode;
    Bound<NineSprite> m_rewardBG;
    Bound<Node> m_armInfoNode;
};
